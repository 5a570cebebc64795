/*
 * Turns a role's values into labelled rows of text for the pages that describe it. Small helpers
 * each build a group of rows, and the public functions join them with Append, so the order of the
 * calls is the order on the screen. A helper with nothing to tell returns no rows, which leaves no
 * gap. IsInImmortalRealm decides which of the fighting values are listed. StatusDetails builds on
 * StatusSummary, so a row added to the summary also appears in the details.
 */
#include "screens/RoleFacts.h"
#include "engine/Numbers.h"
#include "engine/Sprites.h"
#include "guild/GangJoin.h"
#include "model/BlackMarket.h"
#include "model/Calendar.h"
#include "model/Factors.h"
#include "model/GangBonus.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"
#include "pets/PetLevels.h"
#include "pets/Refining.h"
#include "progression/Realms.h"
#include "shop/PaidCards.h"
#include "shop/Vip.h"
#include <algorithm>

namespace {
// WholeUpTo compares with these. The limit itself is still written out in full; only a larger
// value goes through ConvertNum2.
constexpr float HighestWholePower = 1e14f, HighestWholeValue = 1e8f; // larger values are shown with a unit

void Append(Facts& facts, const Facts& more) {
    facts.insert(facts.end(), more.begin(), more.end());
}

// Any soarState other than 1 counts as outside. The role's `mo` is read without a check, so it
// must be set.
bool IsInImmortalRealm(const Player& role) {
    return role.mo->soarState == 1;
}

std::string WholeUpTo(float longest, float value) {
    return value > longest ? ConvertNum2(value) : numbers::WholeText(value);
}

std::string Percent(float percent) {
    return numbers::Fixed(percent, 2) + "%";
}

// ---- the status

// The best of a year's keepsakes that the role has. `grades` begins with the best.
std::string Keepsake(const std::string& year, std::initializer_list<std::pair<int, const char*>> grades) {
    // The first grade with a count wins and lower ones are not mentioned: with HN3 = 0, HN2 = 1
    // and HN1 = 4 the tiger year shows 传说. The lists below must therefore stay in falling order.
    for (auto [count, grade] : grades)
        if (count >= 1)
            return year + "专属[" + grade + "]";
    return "未获得" + year + "专属";
}

TwoColumns RealmSummary(const MMOrpg& mo) {
    // `each` is the percentage that one level of the line adds: level 12 at 0.2 gives 2.40%. A
    // role whose LT is too short to have the line shows 0.
    auto refined = [&](std::size_t line, float each) {
        return Percent(line < mo.LT.size() ? each * static_cast<float>(mo.LT[line].lv) : 0);
    };
    return {{{"无视防御", refined(EnemyLife, 0.2f)},
             {"最终伤害", refined(FinalDamage, 0.5f)},
             {"减免伤害", refined(DamageTaken, 0.2f)},
             {"专属", Keepsake("虎年", {{mo.HN3, "史诗"}, {mo.HN2, "传说"}, {mo.HN1, "稀有"}})}},
            {{"狗粮", numbers::Text(FoodStock(mo))},
             {"专属", Keepsake("兔年", {{mo.TN7, "超脱"},
                                        {mo.TN6, "神话"},
                                        {mo.TN5, "唯一"},
                                        {mo.TN4, "史诗"},
                                        {mo.TN3, "传说"},
                                        {mo.TN2, "稀有"},
                                        {mo.TN1, "普通"}})}}};
}

// Outside the immortal realm two more rows follow at the end, the final damage and the critical
// damage, both as multiples.
Facts LeftDetails(const Player& role) {
    Facts facts{{"昵称", role.nickName},
                {"等级", numbers::WholeText(role.level) + RealmTitle(role)},
                {"战力", WholeUpTo(HighestWholePower, role.ce2)},
                {"攻击", WholeUpTo(HighestWholeValue, role.attack2)},
                {"防御", WholeUpTo(HighestWholeValue, role.defence2)},
                {"生命", WholeUpTo(HighestWholeValue, role.maxHp2)},
                {"力量", ConvertNum2(role.strongPoint)},
                {"体力", ConvertNum2(role.healthPoint)},
                {"所有属性", ConvertNum2(role.allPoint + 10 * role.AnswerScore2)}};
    if (!IsInImmortalRealm(role))
        Append(facts,
               {{"最终伤害", numbers::Text(role.finalHit) + "倍"}, {"暴伤", numbers::Text(role.critTime) + "倍"}});
    return facts;
}

// Built in steps because the rows that depend on the realm sit between the fixed ones. There are
// four rows in the immortal realm and ten outside it.
Facts RightDetails(const Player& role) {
    Facts facts{{"帮会", role.gangnickname.empty() ? "无" : role.gangnickname}};
    if (!IsInImmortalRealm(role))
        Append(facts, {{"命中", ConvertNum2(role.hitRate)},
                       {"闪避", ConvertNum2(role.dodge)},
                       {"暴击", ConvertNum2(role.crit)},
                       {"暴抗", ConvertNum2(role.critRisistance)}});
    Append(facts, {{"身法", ConvertNum2(role.bodyPoint)},
                   {"耐力", ConvertNum2(role.staminaPoint)},
                   {"门派", role.artstr + (role.artAttribute.empty() ? "" : "[" + role.artAttribute + "]")}});
    if (!IsInImmortalRealm(role))
        Append(facts, {{"减免伤害", Percent(100 * role.reduceHit)}, {"吸收", numbers::Text(role.hpAbsorb)}});
    return facts;
}

// ---- the bonuses

std::string GuildShare(float factor) {
    // The factor holds 1 for the normal gain, and in a test version another 1 for the test bonus.
    // What is left is the guild's share: 1.25 normally, or 2.25 in a test version, both leave
    // 0.25.
    bool test = Game().TestVersion();
    return InPercent(factor - (test ? 2.f : 1.f)) + "[帮会加成]" + (test ? "100%[测试加成]" : "");
}

Facts Portraits(const Player& role) {
    // Each "+" in iconlist counts as one unlocked portrait. The total is the number of sprites in
    // the boys' and girls' folders together.
    auto owned = std::ranges::count(role.log->iconlist, '+');
    if (owned == 0)
        return {};
    std::size_t all = Sprites::Names("icon/Boy").size() + Sprites::Names("icon/Girl").size();
    return {{"解锁头像", std::to_string(owned) + "/" + std::to_string(all)}};
}

Facts AllPoints(const Player& role) {
    constexpr std::int64_t HighestFloor = 666'003'332;
    Facts facts;
    if (double jade = role.bag.Count("古兰玉"); jade > 1)
        facts.push_back({"古兰玉加成", "全属性+" + numbers::Text(3 * jade)});
    // A floor outside 1 to HighestFloor gets no row. Each floor is worth 100: floor 50 shows
    // 全属性+5000, subject to how ConvertNum2 writes it.
    if (auto floor = static_cast<double>(role.Sky3()); floor >= 1 && floor <= HighestFloor)
        facts.push_back({"通天塔加成", "全属性+" + ConvertNum2(100 * floor) + "(" + ConvertNum2(floor) + "层)"});
    // Listed even at level 0, unlike the two above.
    facts.push_back({"无尽深渊加成", "全属性+" + numbers::Text(10 * role.AnswerScore2) + "(" +
                                         numbers::Text(role.AnswerScore2) + "层)"});
    return facts;
}

Facts GuildPost(const Player& role) {
    const GangBonus* guild = role.gang.empty() ? nullptr : Game().Gang();
    // The master's fixed row comes before any lookup of a post, so a master is never listed with
    // one.
    if (guild && guild->master)
        return {{"<color=orange>" + guild->gangNickname + "</color>帮主", "全属性+10%"}};
    // Looked up only when there is a guild, so a post found here means that `guild` can be used
    // below.
    const Post* post = guild ? GangJoin::Instance->posts.Of(role.id) : nullptr;
    if (!post)
        return {};
    return {{"帮派职务", InColor(post->color, guild->gangNickname) + std::string(post->name) + ":" + post->Bonus()}};
}
}

std::string RealmTitle(const Player& role) {
    auto bracketed = [](int stage) { return "[" + std::string(realms::NameOf(stage)) + "]"; };
    // Asked first, because the last level of a stage has its own wording and takes the stage from
    // the level. At other levels the stage comes from `rb`, and one beyond LastStage is shown as
    // stage 0.
    if (auto ending = realms::StageEndingAt(numbers::ToInt(role.level)))
        return bracketed(*ending) + "(可突破)";
    int stage = static_cast<int>(role.rb);
    return bracketed(stage <= realms::LastStage ? stage : 0);
}

TwoColumns StatusSummary(const Player& role) {
    TwoColumns summary{{{"精力", ConvertNum2(role.Energy()) + "/" + ConvertNum2(role.Maxenergy())},
                        {"魔核", ConvertNum2(role.Killbosscount())},
                        {"魔币", ConvertNum2(role.kkb())},
                        {"灵石", numbers::Text(role.LingShi())}},
                       {{"精力恢复", numbers::Fixed(role.Excessenergy(), 2) + "点/s"},
                        {"魂魄", ConvertNum2(role.Killcount())},
                        {"宝石积分", ConvertNum2(role.log->GemstoneScore())},
                        {"升级经验", ConvertNum2(role.maxExp)},
                        {"经验上限", role.getME()},
                        {"元宝", numbers::WholeText(role.yB())}}};
    // The immortal realm adds rows to both columns. Outside it two rows go to the left and none to
    // the right.
    TwoColumns more =
        IsInImmortalRealm(role)
            ? RealmSummary(*role.mo)
            : TwoColumns{{{"增加暴击", Percent(100 * role.lxc)}, {"增加命中", Percent(100 * role.smh)}}, {}};
    Append(summary.left, more.left);
    Append(summary.right, more.right);
    return summary;
}

TwoColumns StatusDetails(const Player& role) {
    TwoColumns details{LeftDetails(role), RightDetails(role)}, summary = StatusSummary(role);
    Append(details.left, summary.left);
    Append(details.right, summary.right);
    return details;
}

Facts CardFacts(const Player& role) {
    // Measured by the server's time, not by the device's clock.
    return {{GoldCard.name, TimeLeft(role, GoldCard, ServerTime())},
            {DiamondCard.name, TimeLeft(role, DiamondCard, ServerTime())},
            {"累计签到", numbers::Text(role.GetSignt()) + "次"}};
}

Facts BonusFacts(const Player& role) {
    // Each VIP level adds 3 percent, so level 4 reads "12%[vip加成]". The same text serves the gold
    // and the experience row.
    std::string vip = GetVIPInfo(role), vipShare = numbers::Text(3 * role.Vip()) + "%[vip加成]";
    // With a maximum energy of 200 the limit is 600. The row below caps the day's energy at it, so
    // the first number never exceeds the second.
    float mostFoodEnergy = 3 * role.Maxenergy(); // food stops dropping after this much energy a day
    // Drops the label before the colon, as the row has its own. Without a colon npos + 1 is 0 and
    // the whole text stays.
    Facts facts{{"VIP", vip.substr(vip.find(':') + 1)}, {"注册时间", role.log->birthtime}};
    Append(facts, Portraits(role));
    Append(facts, {{"经验加成", GuildShare(role.speExp)},
                   {"金币加成", GuildShare(role.speGold)},
                   {"精力掉落",
                    ConvertNum2(std::min(role.Alreadyenergy(), mostFoodEnergy)) + "/" + ConvertNum2(mostFoodEnergy)}});
    Append(facts, AllPoints(role));
    // These two labels already stand above with the guild's share; here they give the VIP share,
    // which is a separate row.
    Append(facts, {{"金币加成", vipShare},
                   {"经验加成", vipShare},
                   {"黑市重置次数", numbers::Text(BlackMarketRefill(role))},
                   {"精力上限",
                    ConvertNum2(role.Energy()) + "/" + ConvertNum2(role.Maxenergy()) + "/" + ConvertNum2(role.eMax)}});
    Append(facts, GuildPost(role));
    return facts;
}
