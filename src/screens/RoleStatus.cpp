/*
 * Shows the role's status page: attributes, worn equipment, and a sheet of details laid over it.
 * The sheet can be opened from any tab: OpenDetails notes the tab and page the player was on, and
 * CloseDetails returns there. UpdatePlayerInformation redraws the page, and the sheet too while it
 * is open. The rows come from RoleFacts; this class decides where they go and how they are styled.
 */
#include "screens/RoleStatus.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "equipment/WornPieces.h"
#include "inventory/ItemDetail.h"
#include "inventory/ItemSlot.h"
#include "model/Batch.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"
#include "screens/RoleFacts.h"
#include "server/LoginRole.h"
#include "shell/Pages.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"
#include "shop/GiftCodeEntry.h"
#include <cmath>

namespace {
// Texts that explain what the keepsakes of two years are worth.
constexpr auto TigerYear =
    "虎年专属分为三个等级，各等级不叠加，只取最高"
    "<color=blue>虎年专属[稀有]增加角色攻防血1%，全属性2%，仙界伤害减免2%，仙界最终伤害10%"
    "，仙界战斗时，第一回合必定闪避"
    "</color><color=yellow>虎年专属[传说]增加角色攻防血3%，全属性5%，仙界伤害减免5%，仙界最终伤害20%，仙界战斗时，"
    "前三回合必定闪避</color><color=red>虎年专属[史诗]增加角色攻防血6%，全属性10%，仙界伤害减免10%，仙界最终伤害35%，"
    "仙界战斗时，前五回合必定闪避</color>";
constexpr auto RabbitYear =
    "兔年专属分为七个等级，各等级不叠加，只取最高兔年专属[普通]增加角色攻防血10%，[稀有]增加角色攻防血15%，"
    "[传说]增加角色攻防血20%，[史诗]增加角色攻防血25%，[唯一]增加角色攻防血30%，[神话]增加角色攻防血37%，"
    "[超脱]增加角色攻防血45%";

// The tiles are named EquipmentItem0 to EquipmentItem11, and the same number is given to WornIn.
constexpr int Slots = 12;
constexpr auto OwnTab = "Role";

const Registered<RoleStatus> registered{"RoleStatus"};

void CopyID() {
    Application::SetClipboard(Player::current->id);
    Game().ShowRollTip("ID已经复制到剪切板");
}
}

void RoleStatus::Enter() {
    OnCanvas("Top/DetailInfo").OnClick([this] { OpenDetails(); });
    OnClick("Details", [this] { OpenDetails(); });
    for (int slot = 0; slot < Slots; slot++)
        OnClick("EquipmentItem" + numbers::Text(slot), [this, slot] { ShowEquipment(slot); });
    OnClick("BGClick/Return", [this] { CloseDetails(); });
    OnClick("BGClick/HunianButton", [] { Game().ShowTipALL(TigerYear); });
    OnClick("BGClick/TunianButton", [] { Game().ShowTipALL(RabbitYear); });
    OnClick("BGClick/CopyID", CopyID);
    OnClick("BGClick/AttHelp", [] { ZederAvar::instance->OpenUrlQLMK(); });
    OnClick("BGClick/CDK", [] {
        GiftCodeEntry::CDK();
        GiftCodeEntry::WCDK();
    });
}

void RoleStatus::OpenDetails() {
    // Opening twice would overwrite the place to return to, which CloseDetails still needs.
    if (At("BGClick").IsVisible())
        return;
    // Noted before LookAtTab changes the tab.
    cameFrom = UIManager::instance->nows;
    // A fight hides the list whose button is still marked.
    pageBefore = OnCanvas("Fight/BGClick").IsVisible() ? nullptr : ChosenTab(OnCanvas(cameFrom).Get<TabPage>()->Bar());
    UIManager::instance->LookAtTab(OwnTab);
    // This draws nothing while the page is hidden, so the tab must have been switched first. The
    // sheet is not shown yet, hence the `true`.
    UpdatePlayerInformation(true);
}

void RoleStatus::CloseDetails() {
    Hide("BGClick");
    // The tab opens with its first page, then with the one from before. What they say then, they have said already.
    ScopedSwitch muted(World::noshowtip, true);
    // Each exchange takes the noted place and resets it, so closing again leads nowhere. The tab
    // goes first, since the page's button belongs to it. When the sheet was opened from the role's
    // own tab, only the page is pressed.
    if (std::string tab = std::exchange(cameFrom, OwnTab); tab != OwnTab)
        UIManager::instance->LookAtTab(tab);
    if (Button* page = std::exchange(pageBefore, nullptr))
        page->Press();
}

void RoleStatus::UpdatePlayerInformation(bool details) {
    if (!node.IsVisible() || !Player::current)
        return;
    const Player& role = *Player::current;
    // Fractions are cut off, not rounded: 12345.9 is passed on as 12345.
    auto brief = [](float value) { return ConvertNum2(std::floor(value)); };
    ShowFacts(At("Strength"),
              {{"攻击", brief(role.attack2)}, {"防御", brief(role.defence2)}, {"生命", brief(role.maxHp2)}});
    TwoColumns summary = StatusSummary(role);
    ShowFacts(At("NormalPlayerInfo_Left"), summary.left);
    ShowFacts(At("NormalPlayerInfo_Right"), summary.right);
    // From maxLV on, a second line is added below the level and realm.
    std::string last = role.level < Player::maxLV ? "" : std::string("\n") + Player::NobodyWentFurther;
    SetText("Realm", numbers::WholeText(role.level) + "级 " + RealmTitle(role) + last);
    for (int slot = 0; slot < Slots; slot++)
        ShowSlot(slot);
    // A refresh keeps an open sheet up to date but does not open a closed one.
    if (details || At("BGClick").IsShown())
        ShowDetails(role);
}

void RoleStatus::ShowDetails(const Player& role) {
    TwoColumns details = StatusDetails(role);
    ShowFacts(At("BGClick/Left"), details.left);
    ShowFacts(At("BGClick/Right"), details.right);
    // The two years' keepsakes are listed only for a role in the immortal realm, so the buttons
    // that explain them follow the same condition.
    bool soars = role.mo->soarState == 1;
    Layouter::SetStyles(At("BGClick/BG"), soars ? "panel-gold" : "sheet");
    Show("BGClick/HunianButton", soars);
    Show("BGClick/TunianButton", soars);
    Show("BGClick/AttHelp", !ZederAvar::SisterGameUrl().empty());
    SetText("BGClick/ver", LoginRole::GetVersion() + "　ID " + role.id);
    Show("BGClick");
}

void RoleStatus::ShowSlot(int slot) {
    Object& tile = At("EquipmentItem" + numbers::Text(slot));
    auto piece = WornIn(slot);
    if (piece)
        ShowInSlot(tile, *piece);
    else
        ShowEmptySlot(tile, slot);
    // An empty slot is never godly. The style is set on each refresh, so the mark goes when such a
    // piece is taken off or replaced.
    bool godly = piece && Contains(piece->nickName, "の");
    Layouter::SetStyles(tile.At("Name"), godly ? "small center on-land" : "small center");
}

void RoleStatus::ShowEquipment(int slot) {
    // Looked up at the press, so it is the piece worn now and not the one from when the button was
    // wired.
    if (auto piece = WornIn(slot))
        ItemDetail::instance->ShowEquipment(piece, ItemState::OnBody);
    else
        Game().ShowTip("当前部位还没有装备");
}
