/*
 * Works out what a breakthrough costs and carries it out. The table of realms drives it: a realm's
 * position is the stage that is left for it, and its level is the last one of that stage. Transfer
 * finds the realm by the role's level and then either eats a pill, which skips trials and price,
 * or runs the trials and after them the payment. Only when one of these ways succeeds does Rise
 * raise the stage and give the rewards. Needs gathers the same trials and price without taking
 * anything.
 */
#include "progression/Realms.h"
#include "engine/Numbers.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/QualityColor.h"
#include "model/Trade.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>

namespace realms {
namespace {

constexpr int PaidForRealm = 101, PillEaten = 174, NoSuchRealm = 26;
// Stage 16 leads to 霸圣, the last realm with materials of its own. From stage 17 on the materials
// are OutOfReach.
constexpr int LastStageWithADoor = 16;

struct Material {
    std::string_view name;
    int count;
};
using Materials = std::array<Material, 3>;

// The realms must stand in the order of their stages, as NameOf and StageEndingAt turn stages into
// positions and back.
struct Realm {
    int level; // at which it is entered
    std::string_view name;
    float kills, bosses;
    Materials materials;
};

// All three places have to be filled: a place left out would become a material without a name, and
// PriceOf would ask for it.
constexpr Materials Goldstone{{{"精金石", 1}, {"精金石", 1}, {"精金石", 1}}};
constexpr Materials OutOfReach{{{"龙纹黑金", 9'999'999}, {"鸿蒙紫气", 9'999'999}, {"皇级宝石精华", 9'999'999}}};
constexpr float Countless = 68'888'887'296.f;

// The realms by stage, from stage 1 on.
constexpr Realm Realms[] = {
    {59, "筑基", 10'000, 5, Goldstone},
    {89, "结丹", 75'000, 10, Goldstone},
    {119, "元婴", 1'200'000, 2'888, Goldstone},
    {149, "化神", 2'700'000, 5'200, {{{"小魔石", 1000}, {"天罚残页", 1000}, {"玄星石", 10}}}},
    {179, "炼虚", 1e7, 14'888, {{{"小魔石", 255}, {"天罚残页", 1}, {"玄星石", 255}}}},
    {209, "合体", 1e7, 23'000, {{{"小魔石", 1}, {"天罚残页", 1}, {"玄星石", 1}}}},
    {239, "大乘", 1e7, 28'800, {{{"BOSS刷新卡", 10}, {"副本重置卡", 10}, {"秘境刷新卡", 10}}}},
    {255, "渡劫", 1e7, 180'000, {{{"龙纹黑金", 33}, {"玄星石", 66}, {"神级宝石精华", 1}}}},
    {299, "地仙", 1e7, 680'000, {{{"龙纹黑金", 49}, {"玄星石", 49}, {"皇级宝石精华", 7}}}},
    {349, "天仙", 1e7, 2'330'000, {{{"龙珠盲盒", 10}, {"六星龙珠", 2}, {"帝级宝石精华", 7}}}},
    {399, "金仙", 1e7, 6'660'000, {{{"龙珠盲盒", 7}, {"七星龙珠", 7}, {"真级宝石精华", 7}}}},
    {449, "玄仙", 1e7, 8'880'000, {{{"龙珠盲盒", 7}, {"七星龙珠", 100}, {"蛮级宝石精华", 5}}}},
    {499, "仙王", 1e7, 9'990'000, {{{"龙纹黑金", 10}, {"六星龙珠", 66}, {"蛮级宝石精华", 10}}}},
    {549, "仙帝", 1e7, 1.2e7, {{{"龙纹黑金", 10}, {"传帮玉玺", 10}, {"蛮级宝石精华", 10}}}},
    {599, "超圣", 1e7, 2e7, {{{"龙纹黑金", 12}, {"传帮玉玺", 100}, {"霸级宝石精华", 3}}}},
    {649, "绝圣", 1e7, 3e7, {{{"龙纹黑金", 20}, {"传帮玉玺", 255}, {"霸级宝石精华", 6}}}},
    {699, "霸圣", 1e7, 5e7, {{{"神器の碎片", 10'000}, {"燚焱炎火", 100}, {"天晶石", 100}}}},
    {749, "帝圣", 1e7, Countless, OutOfReach},
    {799, "神圣", 1e7, Countless, OutOfReach},
    {849, "神帝", 1e7, Countless, OutOfReach},
    {899, "至尊", 1e7, Countless, OutOfReach},
    {949, "主宰", 1e7, Countless, OutOfReach},
    {999, "天道", 1e7, Countless, OutOfReach},
};

// The pills by the stage that each is made for. A pill serves every earlier stage, too.
constexpr std::string_view Pills[] = {"筑基丹", "昊元丹", "培婴丹", "化神丹", "造化丹", "虚灵丹"};

// The names of the breakthroughs, and the hearts that they teach, by the stage that is left.
constexpr const char* Turns[] = {"一转", "二转", "三转", "四转", "五转", "六转", "七转"};
// Leaving stage 0 teaches heart 2 and leaving stage 1 teaches heart 4. Later stages teach none.
constexpr int HeartsTaught[] = {2, 4};

int StageOf(const Player& role) {
    return static_cast<int>(role.rb);
}

// Finds only the exact last level of a stage: 59 gives 筑基, while 58 and 60 give null.
const Realm* RealmAt(int level) {
    const Realm* realm = std::ranges::find(Realms, level, &Realm::level);
    return realm == std::end(Realms) ? nullptr : realm;
}

// The kills that the realm requires. Floors climbed elsewhere reduce them: first those of the dojo, later those of
// secret realms.
float KillsFor(const Player& role, const Realm& realm) {
    constexpr float aFloor = 10'000;
    switch (realm.level) {
    case 119:
        // Stage 2 has a trial of 45 dojo floors, so only floors beyond those count: 85 floors
        // leave 1,200,000 - 400,000 = 800,000 kills. Below 45 floors the number rises above that
        // of the table.
        return realm.kills - aFloor * (role.EndlessScore2 - 45);
    case 149:
        // At most 120 floors count, so at least 1,500,000 of the 2,700,000 kills remain.
        return realm.kills - aFloor * std::min(role.AnswerScore2, 120.f);
    case 179:
    case 209:
    case 239:
        // With the full 500 floors the 10,000,000 kills fall to 5,000,000.
        return realm.kills - aFloor * std::min(role.AnswerScore2, 500.f);
    default:
        return realm.kills;
    }
}

// The kills and materials that the realm requires. Kills aren't spent. A material that the table names several times is
// asked for once.
std::vector<Need> PriceOf(const Player& role, const Realm& realm) {
    std::vector<Need> needs{{"魂魄", role.Killcount(), KillsFor(role, realm)},
                            {"魔核", role.Killbosscount(), realm.bosses}};
    // Comparing with the last need is enough because repeats stand side by side in the table.
    // Repeats further apart would be asked for twice.
    for (auto [name, count] : realm.materials)
        if (needs.back().name != name)
            needs.push_back({std::string(name), role.bag.Count(name), static_cast<double>(count)});
    return needs;
}

void TellPrice(const Player& role, const Realm& realm) {
    auto held = [&](const Material& material) { return role.bag.FindItem(material.name).get(); };
    // A coloured name is made from an item in the bag. If a single material is missing, all of
    // them are shown by their plain names.
    bool allHeld = std::ranges::all_of(realm.materials, held);
    auto bosses = [=](double count) { return allHeld ? numbers::Fixed(count, 0) : ConvertNum3(count); };

    std::string text = "突破至" + std::string(realm.name) + "需要获得";
    text += "\n魂魄:" + ConvertNum3(role.Killcount()) + "/" + ConvertNum3(KillsFor(role, realm));
    text += "\n魔核:" + bosses(role.Killbosscount()) + "/" + bosses(realm.bosses);
    for (const Material& material : realm.materials)
        text += "\n" + (allHeld ? GetQualityColor(*held(material)) : std::string(material.name)) + ":" +
                numbers::Fixed(role.bag.Count(material.name), 0) + "/" + numbers::Text(material.count);
    if (allHeld)
        Game().ShowTip(text);
    else
        Game().ShowTipALL(text);
}

bool Pay(const Player& role, const Realm& realm) {
    // Everything is checked before the trade begins, so a shortage of one thing costs the role
    // nothing.
    if (!std::ranges::all_of(PriceOf(role, realm), &Need::IsMet)) {
        TellPrice(role, realm);
        return false;
    }
    // The role needs only one of a material that is named three times, but pays up to three if it has more.
    std::map<std::string_view, double> asked;
    // Three entries of one stone add up to 3. A bag with 2 stones then gives both, a bag with 5
    // gives 3.
    for (auto [name, count] : realm.materials)
        asked[name] += count;
    Trade trade;
    for (auto [name, count] : asked)
        trade.Take(name, std::min(count, role.bag.Count(name)));
    return trade.Settle(PaidForRealm);
}

bool Eat(const Item& pill) {
    Trade trade;
    trade.Take(pill.nickName, 1);
    return trade.Settle(PillEaten);
}

// Takes nothing itself, so the pill or the price must be settled before. The stage rises before
// the experience is added, because a role's level stops at the cap of its stage. A role at level
// 59 gets the amount in the table's row for level 60.
void Rise(Player& role, const std::string& opening) {
    World& world = Game();
    // Kept because the hearts and turns below go by the stage that is left, while `rb` already
    // holds the new one.
    auto left = static_cast<std::size_t>(role.rb);
    role.rb = static_cast<Rebirth>(left + 1);
    role.Cmax();
    world.Stamp(SealKind::Breakthrough);
    world.ShowTipALL(opening + "恭喜你突破成功");
    if (left < std::size(HeartsTaught)) {
        Heart& heart = role.HeartAt(HeartsTaught[left]);
        heart.use = true;
        world.ShowRollTip("突破成功，学会" + std::string(Turns[left]) + "心法" + heart.nickName);
    }
    world.ShowRollTip(left < std::size(Turns) ? "突破成功，获得" + std::string(Turns[left]) + "属性加成"
                                              : "突破成功，可继续升级");
    // From the table: a stored `maxExp` may be that of the level before.
    if (const LevelUp* next = LoadConfig::instance->Level(numbers::ToInt(role.level) + 1))
        role.AddExp(std::ceil(next->level), PaidForRealm);
    world.UpdateTopUI(true, true);
}

}

std::string_view NameOf(int stage) {
    // A role's own realm stands one place before its next: stage 1 is Realms[0], 筑基. Stages beyond
    // the table keep its last name.
    return stage < 1 ? "炼气" : Realms[std::min<std::ptrdiff_t>(stage, std::ssize(Realms)) - 1].name;
}

std::optional<int> StageEndingAt(int level) {
    // Stops the build when the table grows or shrinks without LastStage.
    static_assert(std::size(Realms) == LastStage);
    const Realm* next = RealmAt(level);
    // The position is the stage itself: level 59 gives 0, level 299 gives 8.
    return next ? std::optional(static_cast<int>(next - Realms)) : std::nullopt;
}

void MendStage(Player& role) {
    // In the table stage 7 ends at level 255 and stage 8 at 299.
    if (role.rb == Rebirth::Seven && role.level == 299)
        role.rb = Rebirth::Eight;
}

bool HasNext(const Player& role) {
    return StageOf(role) >= 0 && StageOf(role) <= LastStageWithADoor;
}

bool IsAtTheDoor(const Player& role) {
    return HasNext(role) && role.level == static_cast<float>(role.LevelCap());
}

std::vector<Need> Needs(const Player& role) {
    std::vector<Need> needs = Trials(role);
    // Goes by the cap, not by the level as Transfer does, so the needs are known before the role
    // reaches the door.
    if (const Realm* realm = RealmAt(role.LevelCap()))
        std::ranges::move(PriceOf(role, *realm), std::back_inserter(needs));
    return needs;
}

std::shared_ptr<Item> PillOf(const Player& role) {
    int now = std::max(StageOf(role), 0);
    // Goes upwards from the role's own stage, so the pill for the earliest stage is found first.
    // At stage 2 a locked 培婴丹 is taken, but a locked 化神丹 is passed over. From stage 6 on no pill
    // serves.
    for (int stage = now; stage < std::ssize(Pills); stage++)
        if (auto pill = role.bag.FindItem(Pills[stage]); pill && (stage == now || !pill->lockItem))
            return pill;
    return nullptr;
}

bool Transfer(Player& role) {
    const Realm* realm = RealmAt(numbers::ToInt(role.level));
    if (!realm) {
        Game().QuestionLog(NoSuchRealm, "暂未开放，敬请期待！");
        return false;
    }
    auto pill = PillOf(role);
    // The trials come before the payment, so a role that fails one loses nothing and isn't told
    // the price as well.
    if (pill ? !Eat(*pill) : !PassesTrials(role) || !Pay(role, *realm))
        return false;
    // `pill` still holds the item, so its name can be read after it was eaten.
    Rise(role, pill ? "服用" + GetQualityColor(*pill) + "成功\n突破再无阻碍\n" : "");
    return true;
}

}
