/*
 * Swaps the worn gems for a sect preset by comparing the values of the two sets. AskForPreset only
 * words the question; once the player agrees, PastGem works out the values anew and settles the
 * difference through PayShortfall or PayOutSurplus. Only after that trade are the new gems set and
 * the game saved.
 */
#include "equipment/GemPresets.h"
#include "engine/Numbers.h"
#include "equipment/Price.h"
#include "model/LoadConfig.h"
#include "model/MovedCounts.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/Sects.h"
#include "model/World.h"
#include <cmath>

namespace {
constexpr int Source = -1;
constexpr int FirstLevel = 5, LastLevel = 10;

constexpr auto ChangeGem = "九级体力宝石";
constexpr double WorthOfChange = 2'300'000; // a little more than it is worth: the difference is the fee
// The lower bound lies above WorthOfChange, so an accepted surplus always buys at least one gem.
constexpr double LeastSurplus = 2'500'000, MostSurplus = 9e9;

double WornValue() {
    return CalculationPrice(GemsOf(*Player::current));
}

double PresetValue(int level) {
    return CalculationPrice(SectGems(Player::current->art, level));
}

// Each returns what to tell the player; "" when the trade was refused.
std::string PayShortfall(double shortfall) {
    if (!Paying({{Currency::GemPoints, shortfall}}).Settle(Source))
        return "";
    return "宝石积分消耗" + ConvertNum2(shortfall) + "\n积分转换时不收取转换费用";
}

std::string PayOutSurplus(double surplus) {
    const Item* change = LoadConfig::instance->FindItem(ChangeGem);
    if (!change || surplus < LeastSurplus || surplus >= MostSurplus) {
        Game().ShowTip("不在服务范围内");
        return "";
    }
    // Only whole gems are given: a surplus of 7,000,000 brings 3, as 7 / 2.3 is 3.04. The
    // remainder goes into the fee.
    double gems = std::trunc(surplus / WorthOfChange);
    Trade trade;
    trade.Give(*change, gems);
    // From here on `gems` is only for the message. The fee named there is the surplus less the
    // price of this many gems.
    gems = AddedCount(*Player::current, ChangeGem, gems);
    if (!trade.Settle(Source))
        return "";
    return "溢出" + ConvertNum2(surplus) + "宝石价值，其中" + ConvertNum2(surplus - change->YBprice() * gems) +
           "为转换费用，其余已经转化为" + Listed({{ChangeGem, gems}}, "");
}
}

std::vector<GemPreset> GetCode() {
    Art sect = Player::current->art;
    std::vector<GemPreset> presets;
    for (int level = FirstLevel; sect != Art::NONE && level <= LastLevel; level++)
        presets.push_back({SectName(sect) + "-常规" + numbers::Text(level) + "级宝石", level});
    return presets;
}

GemSet GemsOf(const BasePlayer& role) {
    GemSet gems{};
    // Holes are numbered through all slots: the quotient is the slot, the remainder the hole
    // within it. An empty hole stays null. The set only points at gems, so it must not outlive
    // them.
    for (int hole = 0; hole < AllHoles; hole++)
        if (const Item& gem = role.HoleList(hole / HolesPerSlot)[hole % HolesPerSlot]; !gem.nickName.empty())
            gems[hole] = &gem;
    return gems;
}

double CalculationPrice(const GemSet& gems) {
    double value = 0;
    for (const Item* gem : gems)
        value += gem ? gem->YBprice() : 0;
    return value;
}

void AskForPreset(int level, const std::function<void()>& whenApplied) {
    const std::string rule = "此功能需要自身的宝石价值高于目标宝石价值才可以进行转化\n当前宝石方案";
    double worn = WornValue(), wanted = PresetValue(level);
    // Captures by value, because the answer may come after this call has ended.
    auto apply = [level, whenApplied] {
        if (PastGem(level))
            whenApplied();
    };
    if (worn >= wanted)
        return Game().Confirm(rule + "已经溢出" + ConvertNum2(worn - wanted) +
                                  "宝石价值\n溢出的宝石价值将会自动转化为9级体力宝石放在背包内。建议把包里的宝石回收/"
                                  "分解后得到宝石积分再进行一键镶嵌，不然会产生手续费\n"
                                  "<color=red>宝石积分不能超过20亿</color>",
                              apply);
    Price price{{Currency::GemPoints, wanted - worn}};
    if (CanPay(price))
        Game().Confirm(rule + "需要消耗宝石积分" + ConvertNum2(wanted - worn) + Footnote(price), apply);
    else
        Game().ShowTip(rule + "需要" + ConvertNum2(worn) + "/" + ConvertNum2(wanted) + "宝石价值" + Footnote(price));
}

bool PastGem(int level) {
    double surplus = WornValue() - PresetValue(level);
    // The worn gems must be valued before InlaySectGems replaces them. An empty result means
    // refusal, and then the worn gems stay as they are. Equal values count as a surplus of 0,
    // which is below the least one accepted.
    std::string result = surplus < 0 ? PayShortfall(-surplus) : PayOutSurplus(surplus);
    if (result.empty())
        return false;
    InlaySectGems(*Player::current, level);
    Game().UpdateTopUI(true, true);
    Game().ShowTip(result);
    Game().SaveGame(false);
    return true;
}
