/*
 * Shows the role's two rows of five skill slots and lets the player refill them. A click on a slot
 * opens the list for its row. In the first row an entry opens the skill window, whose button then
 * equips the skill; in the second row a click on the entry equips it at once. The rules and the
 * change itself are left to the `skills` functions, and after a success the panel closes its
 * windows and draws the slots again.
 */
#include "progression/SkillPanel.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/LoadConfig.h"
#include "model/Sects.h"
#include "progression/Hearts.h"
#include "progression/Looks.h"
#include "progression/Skills.h"
#include "shell/ItemCell.h"
#include "shell/Panel.h"

namespace {
constexpr auto HeartList = "SkillList", ExtraList = "SkillList (1)";
// Four skills for each of nine hearts make 36. The list needs a child for each, from Entry1 to
// Entry36.
constexpr int Entries = 36, ExtraEntries = 9;
constexpr int ActiveColour = 4, ExtraColour = 7;

const Registered<SkillPanel> registered{"SkillPanel"};

Object& SkillWindow() {
    return OnCanvas("Role/ShowSkill");
}

// The names count from 1 through both rows: slot 0 is Skill1, and the first slot of the second
// row, passed as 5, is Skill6.
std::string SlotOf(int slot) {
    return "Skill" + numbers::Text(slot + 1);
}

// The character that stands for the skill in its cell: 真 for "仙法·真天罚".
std::string MarkOf(const Skill& skill) {
    return FirstCharacter(Split(skill.nickName, "·").back());
}

std::string LevelOf(const Skill& skill) {
    return numbers::Text(skill.Level()) + "级";
}

// The sect is checked first, so another sect's skill shows its owner even if it is learned. A
// passive skill shows 被动 in place of its level.
std::string StateOf(Player& role, int entry) {
    const Skill& skill = skills::Entry(role, entry);
    if (auto sect = skills::SectOf(entry); sect && *sect != role.art)
        return SectName(*sect) + "专属";
    if (!skill.use)
        return "未学会";
    return GreenOrRed(skills::IsPassive(skill) ? "被动" : LevelOf(skill), true);
}

// The description of a skill of the immortal realm. It has none of its own, so its book's is shown.
std::string TextOf(const Skill& extra) {
    const Item* book = LoadConfig::instance->FindItem(extra.nickName);
    return book ? book->introduce : "一剑刺出，五个技能栏可以全放它。";
}

void ShowSlot(Object& card, const Skill* skill, int colour) {
    if (skill)
        DrawCell(card.At("Cell"), {.mark = MarkOf(*skill), .quality = colour});
    else
        DrawEmptyCell(card.At("Cell"), "空");
    card.At("Text").SetText(skill ? skill->nickName : "空");
}
}

void SkillPanel::Start() {
    // Both handlers get a slot from 0 to 4, counted within their own row.
    for (int slot = 0; slot < skills::Slots; slot++) {
        OnClick(SlotOf(slot), [this, slot] { OpenSkillList(slot); });
        OnClick(SlotOf(skills::Slots + slot), [this, slot] { OpenSkillList2(slot); });
    }
}

void SkillPanel::Hidden() {
    CloseWindows();
}

// The skill window is looked up on the canvas and not under this panel, so it needs a call of its
// own.
void SkillPanel::CloseWindows() {
    Hide(HeartList);
    Hide(ExtraList);
    HideSkill();
}

void SkillPanel::UpdateSkill() {
    const Player& role = *Player::current;
    const auto& extras = role.mo->alreadySkill;
    for (int slot = 0; slot < skills::Slots; slot++) {
        auto index = static_cast<std::size_t>(slot);
        const Skill* active = role.skill[index].get();
        Object& card = At(SlotOf(slot));
        ShowSlot(card, active, ActiveColour);
        // Has to follow ShowSlot, which writes the bare name into the same text.
        if (active)
            card.At("Text").SetText(active->nickName + LevelOf(*active));
        card.At("Introduce").SetText(active ? active->introduce : "");
        // The second row may hold fewer skills than it has slots. The remaining slots are drawn
        // empty.
        ShowSlot(At(SlotOf(skills::Slots + slot)), index < extras.size() ? extras[index].get() : nullptr, ExtraColour);
    }
}

void SkillPanel::ShowSkill(const Skill& skill) {
    Object& window = SkillWindow();
    DrawCell(window.At("Cell"), {.mark = MarkOf(skill), .quality = skill.use ? ActiveColour : 0});
    window.At("Name").SetText(skill.nickName);
    std::string last =
        skill.nickName == "乾坤一掷" ? "，最高" + numbers::Text(hearts::HighestThrowSkillLevel) + "级" : "";
    window.At("State").SetText(skill.use ? LevelOf(skill) + "，心法每升10级它升1级" + last : "未学会，用技能书学习");
    window.At("Introduce").SetText(skill.introduce);
    // Hidden at first because the window also serves callers that have no slot to fill. OfferSkill
    // shows the button again afterwards.
    window.At("Selection").Hide();
    window.Show();
}

void SkillPanel::HideSkill() {
    SkillWindow().Hide();
}

void SkillPanel::OpenSkillList(int slot) {
    Player& role = *Player::current;
    Object& list = At(HeartList);
    list.At("Title").SetText("第" + numbers::Text(slot + 1) + "式用哪个技能");
    for (int entry = 0; entry < Entries; entry++) {
        Object& button = list.At("Entry" + numbers::Text(entry + 1));
        button.At("Text").SetText(skills::Entry(role, entry).nickName);
        button.At("State").SetText(StateOf(role, entry));
        // An unlearned skill of the role's own sect can be opened, too. SelectSkill refuses it
        // later.
        button.SetInteractable(skills::IsOffered(role, entry));
        // Set anew at each opening, so that the handler carries the slot for which the list was
        // opened.
        button.SetOnClick([this, slot, entry] { OfferSkill(slot, entry); });
    }
    list.Show();
}

void SkillPanel::OfferSkill(int slot, int entry) {
    const Skill& skill = skills::Entry(*Player::current, entry);
    ShowSkill(skill);
    Object& equip = SkillWindow().At("Selection");
    equip.Show();
    // MayEquip also tells the player its reasons, so they appear as the window opens and not on
    // the click.
    equip.SetInteractable(skills::MayEquip(*Player::current, skill));
    // Looks the entry up again on the click, so the skill is taken as it stands then. After a
    // refusal the windows stay open.
    equip.SetOnClick([this, slot, entry] {
        if (!skills::SelectSkill(*Player::current, slot, skills::Entry(*Player::current, entry)))
            return;
        CloseWindows();
        UpdateSkill();
    });
}

void SkillPanel::OpenSkillList2(int slot) {
    const auto& owned = Player::current->mo->skillList;
    Object& list = At(ExtraList);
    for (int entry = 0; entry < ExtraEntries; entry++) {
        Object& button = list.At("Skill5 (" + numbers::Text(entry) + ")");
        // Only the first nine owned skills have a button. Buttons without a skill are hidden.
        auto skill = entry < std::ssize(owned) ? owned[static_cast<std::size_t>(entry)] : nullptr;
        button.Show(skill != nullptr);
        if (!skill)
            continue;
        button.At("Text").SetText("Lv." + numbers::Text(skill->Level()) + " " + skill->nickName);
        button.At("Introduce").SetText(TextOf(*skill));
        button.SetOnClick([this, slot, skill] {
            if (!skills::SelectExtraSkill(*Player::current, slot, *skill))
                return;
            CloseWindows();
            UpdateSkill();
        });
    }
    list.Show();
}
