#include "shop/Purchase.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "inventory/KnapsackPanel.h"
#include "model/Batch.h"
#include "model/Calendar.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/Rewards.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"
#include "server/LoginRole.h"
#include "shop/PayProduct.h"
#include "shop/ScoreCards.h"
#include <algorithm>

namespace {
constexpr int GrantSource = 2;
constexpr auto ScoreCard = "6001362", GoldCard = "6001350", DiamondCard = "6001351", TycoonPack = "6001496";

using Lines = std::vector<std::string>;

GrantList ListOf(std::string_view goods) {
    return ReadGrantList(goods).value();
}

Rewards ItemsOf(const GrantList& list) {
    Rewards items;
    for (const auto& [id, count] : list)
        if (auto item = GetItem(id, ById))
            items.push_back({item->nickName, count});
    return items;
}

// ---- before anything is given

// Replaces each product by its goods.
GrantList Unfolded(const GrantList& list) {
    GrantList all;
    for (const Granted& pair : list) {
        const PayProduct* product = ProductOfGift(pair.id);
        GrantList inside = product ? ListOf(product->goods) : GrantList{pair};
        all.insert(all.end(), inside.begin(), inside.end());
    }
    return all;
}

// Whether the role may have the goods, and the bag has room for them. If not, tells the player why.
bool CanTake(const Player& role, std::string_view goods) {
    if (RefusesOncePerRolePack(role, goods))
        return false;
    GrantList all = Unfolded(ListOf(goods));
    auto stacks = std::ssize(role.bag.itemList) +
                  std::ranges::count_if(all, [&](const Granted& pair) { return !role.bag.FindItemById(pair.id); });
    if (int missing = static_cast<int>(stacks) - numbers::ToInt(role.log->maxItemBagCount); missing > 0) {
        Game().ShowRollTip("使用该cdk还需要" + numbers::Text(missing) + "个背包空间");
        return false;
    }
    return !Game().Refuses(GiftOf(ItemsOf(all)).Refusal());
}

// ---- giving; CanTake has agreed

// Uses all score cards in the bag, not only the new ones, except those that would cost the role a VIP gift.
void UseScoreCards(Player& role) {
    constexpr int Points = 100;
    auto cards = role.bag.FindItemById(ScoreCard);
    if (!cards)
        return;
    int before = numbers::ToInt(cards->Count()), usable = UsableUnasked(*cards);
    if (usable < before)
        Game().ShowRollTip(WhyCardsStay());
    if (usable > 0 && KnapsackPanel::instance->UseItem(*cards, usable))
        numbers::AddSaturating(role.log->vs, Points * (before - cards->Count()));
}

// Cards count from the moment they arrive.
void UseAtOnce(Player& role, const Item& item) {
    if (item.Id() == GoldCard || item.Id() == DiamondCard)
        KnapsackPanel::instance->UseItem(item, 1);
    else if (item.Id() == ScoreCard)
        UseScoreCards(role);
}

void Complete(Player& role, const PayProduct& product);

// Gives the goods to the role, and returns a line for each pair.
Lines Deliver(Player& role, const std::string& code, std::string_view goods, Receiver receiver) {
    GrantList list = ListOf(goods);
    GiftOf(ItemsOf(list)).Settle(GrantSource);
    role.reward2.push_back(code);
    if (const PayProduct* pack = OncePerRolePackOf(goods))
        (*role.log).*pack->once = true;
    if (const Granted* packs = FindIn(list, TycoonPack, &Granted::id); packs && receiver == Receiver::TheRole)
        role.log->mcc2 -= packs->count;

    Lines told;
    for (const auto& [id, count] : list)
        if (auto item = GetItem(id, ById)) {
            UseAtOnce(role, *item);
            told.push_back("得到" + GetQualityColor(*item) + "*" + numbers::Text(count));
        } else if (const PayProduct* product = ProductOfGift(id)) {
            Complete(role, *product);
            told.push_back("<color=red>" + product->giftText + "</color>");
        } else
            told.push_back("<color=red>指定物品不存在</color>");
    return told;
}

// The log keeps every line; the dialog has room for those of the largest product.
void Tell(const Lines& lines) {
    constexpr std::size_t AToast = 6, ADialog = 24;
    auto part = [&](std::size_t first, std::size_t count) {
        return Joined(std::span(lines).subspan(first, std::min(count, lines.size() - first)), "\n", std::identity());
    };
    for (std::size_t first = 0; first < lines.size(); first += AToast)
        Game().ShowRollTip(part(first, AToast));
    Game().ShowTip(part(0, ADialog) + (lines.size() > ADialog ? "\n……" : ""));
}

// A code for a purchase. The number of codes used makes it one that the role has never had.
std::string PurchaseCode(const Player& role, const PayProduct& product) {
    std::string code = EncryptionCode::StrToNum(ServerTime().Seconds()) + "RID" + role.id + "FEN" +
                       numbers::Text(product.yuan * 100) + "N" + std::to_string(role.reward2.size());
    return code.replace(0, 3, "PAY");
}

// The score cards of a purchase for the partner: all that it puts into the role's bag. They stay there.
Trade ScoreCardsOf(const PayProduct& product) {
    return GiftOf(ItemsOf(ListOf(product.goods)));
}

void PayPartner(Player& role, const PayProduct& product) {
    ScoreCardsOf(product).Settle(GrantSource);
    PlayerCopy& partner = role.pc;
    partner.lingshi += static_cast<float>(product.kCoins);
    partner.log.alllingshi += static_cast<float>(product.kCoins);
    partner.log.allRMB += product.yuan;
    if (product.card)
        partner.log.*product.card += product.days;
    Game().ShowTip(product.tip);
}

void Complete(Player& role, const PayProduct& product) {
    role.mo->Crmb += product.yuan;
    role.mo->Armb += product.yuan;
    if (product.kCoins > 0)
        return PayPartner(role, product);
    if (product.monthly)
        ((*role.mo).*product.monthly)++;
    role.xo->vip = std::max(role.xo->vip, product.tier);
    Lines told = Deliver(role, PurchaseCode(role, product), product.goods, Receiver::TheRole);
    if (product.tip.empty())
        Tell(told);
    else
        Game().ShowTipALL(product.tip);
}

// Saves once after `give` has run. Using a card saves, too, and no save may hold half a grant.
void InOneSave(Player& role, const std::function<void()>& give) {
    int paidBefore = role.mo->Armb;
    {
        ScopedSwitch unsaved(World::save, false);
        give();
    }
    role.UpdateVIP();
    Game().UpdateTopUI(true, true);
    Game().SaveGame(role.mo->Armb != paidBefore);
}
}

bool BtnPayClick(std::string_view productId) {
    const PayProduct* product = GetProductById(productId);
    if (!product || !Player::current)
        return false;
    if (product->kCoins > 0 ? Game().Refuses(ScoreCardsOf(*product).Refusal())
                            : !CanTake(*Player::current, product->goods))
        return false;
    Player& role = *Player::current;
    LoginRole::instance->RefreshTime();
    InOneSave(role, [&] { Complete(role, *product); });
    return true;
}

std::optional<GrantList> ReadGrantList(std::string_view goods) {
    GrantList list;
    for (std::string_view pair : Split(goods, "+")) {
        auto parts = Split(pair, "-");
        if (parts.size() != 2)
            return std::nullopt;
        list.push_back({std::string(parts[0]), numbers::ParseInt(parts[1])});
        if (list.back().count < 1 && GetItem(parts[0], ById))
            return std::nullopt;
    }
    return list;
}

bool RefusesOncePerRolePack(const Player& role, std::string_view goods) {
    const PayProduct* pack = OncePerRolePackOf(goods);
    bool had = pack && (*role.log).*pack->once;
    if (had)
        Game().ShowTip("已经购买过此礼包，不能再次购买\n请联系客服换成其他礼包");
    return had;
}

bool Grant(Player& role, const std::string& code, std::string_view goods, Receiver receiver) {
    if (!CanTake(role, goods))
        return false;
    InOneSave(role, [&] { Tell(Deliver(role, code, goods, receiver)); });
    return true;
}
