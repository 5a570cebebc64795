/*
 * Keeps an item's guarded values in step with their digests, clears gems for points and refreshes
 * items from the catalogue.
 */
#include "model/Item.h"
#include "engine/Numbers.h"
#include "engine/RecordCode.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"

LARGE_RECORD_CODE(Item)

void Item::SetId(const std::string& newId) {
    id = newId;
    // The digest covers the introduction too, as it stands at this call.
    idCode5 = EncryptionCode::GetMD5(id + introduce);
}

void Item::RecoveryGem() const {
    constexpr int clearing = 55;
    int all = numbers::ToInt(Count()), removed = Knapsack::MovedCount(all);
    // Points are paid only after the bag accepts the change.
    if (!Player::current->bag.AddItem(*this, false, all, clearing))
        return;
    // A float product would lose digits above 16,777,216: 3 times 9,999,999 is 29,999,997, which a
    // float can't hold.
    double gain = static_cast<double>(YBprice()) * removed;
    Game().ShowRollTip("清理" + GetQualityColor(*this) + "共" + numbers::Text(removed) + "件获得宝石积分" +
                       ConvertNum2(gain));
    LogSetting& log = *Player::current->log;
    log.SetGemstoneScore(log.GemstoneScore() + gain);
}

void Item::SynChronization() {
    const Item* known = LoadConfig::instance->FindItemById(id);
    if (!known)
        return;
    introduce = known->introduce;
    use = known->use;
    nickName = known->nickName;
    quality = known->quality;
    sale = known->sale;
    // The price goes through its setter because `ybCode` must match it. Count and lock belong to
    // the stack and aren't touched.
    SetYBprice(known->YBprice());
    typeIntroduce = known->typeIntroduce;
    bigtype = known->bigtype;
    madeType = known->madeType;
}
