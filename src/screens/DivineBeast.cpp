/*
 * Shows what the divine beast gives a role, as two separate lists: BeastFacts works its figures
 * out from the essence and the level's band, while ActualBeastFacts asks BeastGift. Shown fills
 * both whenever the page opens, and may first show a tip for high scores.
 */
#include "screens/DivineBeast.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/BeastBands.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"

namespace {
constexpr auto Essence = "神兽精华";
constexpr double PatronScore = 1'000'000;
constexpr auto PatronNews = "实际充值累计达到200万以上时\n可联系群主领取强力道具\n200万之后每100万可领取一次，"
                            "游戏内获取的Vip积分不计算在内，如活动、幻境、签到获取的都不算";

class BeastHelp : public Component {
public:
    void Start() override { SetText("Text", std::string(Trim(Resources::Text("QiLinHelp")))); }
};

const Registered<DivineBeast> registered{"DivineBeast"};
const Registered<BeastHelp> help{"BeastHelp"};
}

Facts BeastFacts(const Player& role) {
    // Each essence adds a thousandth: 500 of them make the factor 1.5, so a band value of 200 is
    // claimed as 300. Without essence the factor is 1.
    float growth = 1 + 0.001f * static_cast<float>(numbers::ToInt(role.bag.Count(Essence)));
    const BeastBand& band = BeastBandAt(role.level);
    return {{"当前有vip积分为", ConvertNum2(role.Vipscore2())}, {"全属性", "+" + ConvertNum2(role.CalALLpoint())},
            {"攻击", "+" + ConvertNum2(growth * band.attack)},  {"攻击", "+" + numbers::Text(role.GetP()) + "%"},
            {"防御", "+" + ConvertNum2(growth * band.attack)},  {"血量", "+" + ConvertNum2(growth * band.hp)}};
}

Facts ActualBeastFacts(const Player& role) {
    auto essence = role.bag.FindItem(Essence);
    // Without a stack there is nothing to count, so a default band stands in for the gift.
    BeastBand gift = essence ? BeastGift(role.level, numbers::ToFloat(essence->Count())) : BeastBand{};
    return {{"攻击", "+" + ConvertNum2(gift.attack)},
            {"防御", "+" + ConvertNum2(gift.defence)},
            {"血量", "+" + ConvertNum2(gift.hp)}};
}

void DivineBeast::Shown() {
    Player& role = *Player::current;
    // vTip holds the showings that are left: each one takes 1 off, and at 0 the tip stays away.
    if (role.Vipscore2() > PatronScore && role.mo->vTip >= 1) {
        role.mo->vTip--;
        Game().ShowTip(PatronNews);
    }
    double essence = role.bag.Count(Essence);
    SetText("Essence", essence >= 1 ? "神兽精华 " + ConvertNum2(essence) : "背包里有了神兽精华，它才会醒来");
    ShowFacts(At("Text"), BeastFacts(role));
    ShowFacts(At("Counted"), ActualBeastFacts(role));
}
