/*
 * Shows the gems of a role as columns of text and lets the player act on their own.
 * ViewGemAndHeart builds the plain view; picking a preset leads to RegisterTitle, which adds the
 * preset's gems next to the worn ones. The state between the two is `previewed`: while it is set,
 * the main button applies that preset, otherwise it takes all gems out. Both actions end in
 * ShowOwn, which clears the preview.
 */
#include "equipment/GemView.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "equipment/GemPresets.h"
#include "equipment/Inlay.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/Tags.h"
#include "model/World.h"
#include <algorithm>

namespace {
// Indexed by slot, so the order must be that of the role's equipmentlist.
constexpr const char* SlotNames[SlotsWithHoles] = {"戒指", "护符", "武器", "项链", "裤子", "衣服",
                                                   "头盔", "鞋子", "时装", "坐骑", "法宝", "暗器"};
// The gem columns use the same numbering from 0 up, so with more than five holes per slot they
// would overwrite these texts.
constexpr auto SlotsText = "Text2 (5)", OwnerText = "Text2 (6)", SkillsText = "Text2 (7)";
constexpr auto Help = "当身上的宝石价值超过目标价值时，会<color=red>收取一定费用</color>，剩余部分会"
                      "<color=red>转化</color>成9级体力宝石放在背包内。建议把包里的宝石回收/"
                      "分解后得到宝石积分再进行一键镶嵌，不然会产生手续费\n<color=red>宝石积分不能超过20亿</color>";

const Registered<GemView> registered{"GemView"};

std::string Column(int number) {
    return "Text2 (" + numbers::Text(number) + ")";
}

// The type of the piece worn in that slot, cut to the two characters that fit: another player's piece may say anything.
std::string KindIn(const Player& role, int slot) {
    const auto& piece = role.equipmentlist[slot];
    std::string kind = piece ? Untagged(piece->type) : "";
    if (kind.empty())
        return SlotNames[slot];
    // The size is in bytes, and a Chinese character takes several, so it marks where the second
    // character begins.
    std::string first = FirstCharacter(kind);
    return first + FirstCharacter(kind.substr(first.size()));
}

// Shows the gems in a column for each hole and a line for each slot.
void ShowGems(Object& columns, int firstColumn, const GemSet& gems) {
    for (int hole = 0; hole < HolesPerSlot; hole++) {
        std::string names;
        for (int slot = 0; slot < SlotsWithHoles; slot++) {
            if (const Item* gem = gems[slot * HolesPerSlot + hole])
                names += GetQualityColor(false, gem->quality, Replace(Untagged(gem->nickName), "宝石", "石"));
            // Added for an empty hole too; otherwise the gems below would move up beside the wrong
            // slot.
            names += "\n";
        }
        columns.At(Column(firstColumn + hole)).SetText(names);
    }
}
}

void GemView::Created() {
    instance = this;
    OnClick("Introduce", [] { Game().ShowTip(Help); });
    OnClick("Sure", [this] { Act(); });
    At("OneKeyGem").Get<Dropdown>()->onChange.Add([this](int entry) { RegisterTitle(entry); });
}

void GemView::Destroyed() {
    // Another view may have taken over `instance` since, and it must stay registered.
    if (instance == this)
        instance = nullptr;
}

void GemView::ViewGemAndHeart(const Player& role, bool own) {
    if (role.level < FirstLevel)
        return Game().ShowTip("大于31级才可以查看");
    for (const char* control : {"Introduce", "Sure", "OneKeyGem"})
        Show(control, own);
    // This is also the way back from a preview. If the level stayed set, the button would say that
    // it takes gems out but apply the preset.
    previewed.reset();
    OneKeyGem();
    ShowOwner(role);
    ShowGems(node, 0, GemsOf(role));
    // A null pointer counts as false, so the text appears only if no hole has a gem.
    Show("Empty", std::ranges::none_of(GemsOf(role), std::identity()));
    SetText("Empty",
            own ? "还没有镶嵌宝石\n点开身上的装备可以镶嵌\n宝石积分够了可以一键镶嵌" : "这位道友还没有镶嵌宝石");
    Hide("Show");
    Show(SkillsText);
    SetText("OneKeyGem/Label", "");
    SetText("Price", "宝石价值:" + ConvertNum2(CalculationPrice(GemsOf(role))) + "元宝");
    SetText("Sure", "一键摘除");
    Layouter::SetStyles(At("Sure"), ""); // taking gems out isn't the view's main action
    node.Show();
}

void GemView::ShowOwn() {
    ViewGemAndHeart(*Player::current, true);
}

// Names are stripped of tags before they are shown. Missing or unnamed skills are skipped, and the
// rest are joined with "+".
void GemView::ShowOwner(const Player& role) {
    SetText(OwnerText, Untagged(role.nickName + "[" + role.artstr + "]"));
    std::string skills;
    for (const auto& skill : role.skill)
        if (skill && !skill->nickName.empty())
            skills += (skills.empty() ? "" : "+") + skill->nickName;
    SetText(SkillsText, Untagged(skills));
    std::string slots;
    for (int slot = 0; slot < SlotsWithHoles; slot++)
        slots += KindIn(role, slot) + ":\n";
    SetText(SlotsText, slots);
}

void GemView::OneKeyGem() {
    // Entry 0 is the heading, the presets follow from entry 1, and the dashes come last.
    // RegisterTitle depends on this layout.
    std::vector<std::string> entries{"一键镶嵌"};
    for (const GemPreset& preset : GetCode())
        entries.push_back(preset.name);
    entries.emplace_back("-----");
    Dropdown& presets = *At("OneKeyGem").Get<Dropdown>();
    presets.SetOptions(std::move(entries));
    presets.SetQuietly(0);
}

void GemView::RegisterTitle(int entry) {
    auto presets = GetCode();
    if (entry < 1)
        return ShowOwn();
    // The dashes were chosen: with six presets they are entry 7. Nothing changes, not even a
    // preview that is already shown.
    if (entry > std::ssize(presets))
        return;
    const Player& role = *Player::current;
    // Entry 1 is the first preset, of level 5. GetCode must give the same presets as when the list
    // was filled.
    previewed = presets[entry - 1].level;
    GemSet gems = SectGems(role.art, *previewed);
    ShowGems(At("Show"), 1, gems);
    Show("Show");
    Hide("Empty");
    Hide(SkillsText);
    SetText("OneKeyGem/Label", "宝石预览");
    SetText("Price", "已装备宝石价值" + ConvertNum2(CalculationPrice(GemsOf(role))) + "   目标宝石价值" +
                         ConvertNum2(CalculationPrice(gems)));
    SetText("Sure", "确定");
    Layouter::SetStyles(At("Sure"), "action");
}

void GemView::Act() {
    // The callback runs only once the preset is applied, so after a refusal the preview stays.
    if (previewed)
        return AskForPreset(*previewed, [this] { ShowOwn(); });
    if (!TakeOutAllGems())
        return;
    Game().ShowTip("宝石已经全部放回至背包");
    ShowOwn();
}
