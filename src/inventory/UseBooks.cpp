/*
 * Teaches the role skills, heart methods and immortal skills from books. AddBooks enters an effect
 * for each book name, and the object at the end registers them. The effects share one order: test
 * whether the book can be learned, pay, and only then change the role, so a refusal costs no book.
 */
#include "engine/Strings.h"
#include "inventory/ItemUse.h"
#include "model/ActiveSkills.h"
#include "model/ImmortalSkills.h"
#include "model/QualityColor.h"
#include "model/Sects.h"
#include "model/World.h"
#include <algorithm>

namespace {
constexpr std::string_view SkillBook = "技能·", HeartManual = "心法·";
constexpr auto Punishment = "技能·天罚", HigherPunishment = "技能·真·天罚", Ease = "技能·驾轻就熟";

// Which skills a heart method's four slots can hold.
struct Slot {
    int heart, skill;
    std::vector<const char*> books;
};
// Both numbers count from 1. Books in one entry share a slot, and the one learned later replaces
// the other: {2, 1} holds either 破坏 or 不败佛指. The effects keep references to these entries, so the
// table has to outlive them.
const Slot Slots[] = {
    {1, 3, {"即死魔法"}},         {1, 4, {"乾坤一掷"}}, {2, 1, {"破坏", "不败佛指"}},   {2, 2, {"碰瓷", "摧心魔咒"}},
    {2, 3, {"飞雪龙闪", "偷窃"}}, {2, 4, {"圣火圣隐"}}, {3, 1, {"醉仙神剑"}},           {3, 2, {"断浪龙印"}},
    {3, 3, {"金光乍现"}},         {3, 4, {"春木之歌"}}, {4, 1, {"鬼雾水刃"}},           {4, 2, {"火蛇之舞"}},
    {4, 3, {"土流大河"}},         {4, 4, {"上苍之怒"}}, {5, 1, {"摩诃无量"}},           {5, 2, {"驾轻就熟"}},
    {5, 3, {"化骨绵掌"}},         {5, 4, {"天火燃穹"}}, {6, 1, {"炎龙无双"}},           {6, 2, {"复活青炎"}},
    {7, 1, {"北冥神功"}},         {7, 2, {"耀阳蚀森"}}, {7, 4, {"越战越勇"}},           {8, 1, {"天罚", "真·天罚"}},
    {8, 2, {"化功大法"}},         {8, 3, {"斗转星移"}}, {8, 4, {"棒打狗头", "技能32"}}, {9, 1, {"不死之身"}},
    {9, 2, {"易筋锻骨"}},         {9, 3, {"冰凝霜华"}},
};

constexpr const char* Manuals[] = {"天机卷", "玄心卷", "秋水卷", "逍遥卷",  "离殇卷",
                                   "大雅卷", "七星卷", "阴阳卷", "战神图录"};

constexpr const char* ImmortalBooks[] = {"仙法·治疗术",   "仙法·天罚",  "仙法·麻痹",  "仙法·咸鱼跃击", "仙法·乾坤一掷",
                                         "仙法·越战越勇", "仙法·乾坤2", "仙法·乾坤3", "仙法·真天罚",   "仙法·圣疗术"};

// Why the role can't learn the skill in that slot, or "".
std::string RefusalOf(const Player& role, const Skill& slot, const Item& book, const std::string& skill) {
    constexpr int anySect = -1;
    // Both of these books go into slot {8, 1}. The plain one is refused as soon as the slot is in
    // use, so it can't replace the higher one; the higher one needs the slot to be in use already.
    if (book.nickName == Punishment && slot.use)
        return "已经学会了天罚";
    if (book.nickName == HigherPunishment && !slot.use)
        return "需要先学会天罚";
    // Here targetCount is compared with the number of the role's sect; -1 admits every sect.
    if (slot.targetCount != anySect && slot.targetCount != static_cast<int>(role.art))
        return "无法学习其他门派的技能";
    if (IsKeptFrom(role.art, skill))
        return skill + "只有慕容和少林弟子能用";
    return slot.use && slot.nickName == skill ? "无需重复学习" : "";
}

void StudySkill(ItemUse& use, Skill& slot) {
    const Item& book = *use.item;
    std::string skill = Replace(book.nickName, SkillBook, "");
    std::string refusal = RefusalOf(use.role, slot, book, skill);
    if (!refusal.empty())
        return Game().ShowRollTip(refusal);
    if (!use.Pay(1))
        return;
    // From here on the book is paid for. The slot is filled completely before the active skills
    // are refreshed from the role.
    slot.use = true;
    slot.nickName = skill;
    slot.introduce = book.introduce;
    slot.main = Contains(skill, "真·");
    RefreshActiveSkills(use.role);
    Game().ShowRollTip("恭喜你学会了" + book.nickName);
    if (book.nickName == Ease)
        use.role.SetArtivalMax();
}

void StudyHeart(ItemUse& use, Heart& heart) {
    // The call with true decides whether to pay at all; the one with false follows only after the
    // payment.
    if (!use.role.LearnHeart(heart, true) || !use.Pay(1))
        return;
    use.role.LearnHeart(heart, false);
    use.Say("学会了" + use.item->nickName);
}

void StudyImmortalSkill(ItemUse& use) {
    if (KnowsImmortalSkill(use.role, use.item->nickName))
        return Game().ShowRollTip("无需重复学习");
    auto& known = use.role.mo->skillList;
    auto forerunner = ForerunnerOf(use.item->nickName);
    // An empty forerunner equals no name, so old then stays at the end and nothing is replaced.
    auto old = std::ranges::find_if(known, [&](const auto& skill) { return forerunner == skill->nickName; });
    if (forerunner && old == known.end())
        return Game().ShowTip("需要先学习 " + std::string(*forerunner));
    if (!use.Pay(1))
        return;
    // The new skill takes the place of its forerunner. The iterator was found before the payment,
    // so Pay must not change this list.
    if (old != known.end())
        known.erase(old);
    auto skill = std::make_shared<Skill>();
    skill->nickName = use.item->nickName;
    skill->use = true;
    known.push_back(std::move(skill));
    Game().ShowRollTip("恭喜你学会了" + GetQualityColor(*use.item));
}

void AddBooks(ItemEffects& effects) {
    for (const Slot& slot : Slots)
        for (const char* book : slot.books)
            effects[std::string(SkillBook) + book] = [&slot](ItemUse& use) {
                // HeartAt takes the number as it stands, while Skills() is indexed from 0: {2, 3}
                // means Skills()[2] of heart 2.
                StudySkill(use, *use.role.HeartAt(slot.heart).Skills()[static_cast<std::size_t>(slot.skill) - 1]);
            };
    // A manual's place in the list is its heart number, 天机卷 being 1 and 战神图录 9, so the order must
    // be kept.
    for (int heart = 1; heart <= static_cast<int>(std::size(Manuals)); heart++)
        effects[std::string(HeartManual) + Manuals[heart - 1]] = [heart](ItemUse& use) {
            StudyHeart(use, use.role.HeartAt(heart));
        };
    for (const char* book : ImmortalBooks)
        effects[book] = StudyImmortalSkill;
}

const RegisteredEffects registered{AddBooks};
}
