#include "screens/RolePanel.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "inventory/ItemDetail.h"
#include "inventory/ItemSlot.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/Pages.h"
#include "shell/Panel.h"
#include "shop/GiftCodeEntry.h"
#include <algorithm>
#include <array>

namespace {
// What the keepsakes of two years are worth.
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

constexpr int Slots = 12;
constexpr double LongestWhole = 1e8;

const Registered<RolePanel> registered{"RolePanel"};

std::string Whole(double value) {
    return value > LongestWhole ? ConvertNum2(value) : numbers::Fixed(value, 0);
}

std::string Percent(double share) {
    return numbers::Fixed(share * 100, 2) + "%";
}

std::string Times(float factor) {
    return numbers::Text(factor) + "倍";
}
}

void RolePanel::Enter() {
    OnCanvas("Top/DetailInfo").OnClick([this] {
        Game().SelectDownFuction("Role");
        UpdatePlayerInformation(true);
    });
    WirePages(Bar(), [this](const std::string& page) { SelectNode(page); });
    OnClick("State/BGClick/HunianButton", [] { Game().ShowTipALL(TigerYear); });
    OnClick("State/BGClick/TunianButton", [] { Game().ShowTipALL(RabbitYear); });
    for (int slot = 0; slot < Slots; slot++)
        OnClick("State/EquipmentItem" + numbers::Text(slot), [this, slot] { ShowPiece(slot); });
    OnClick("State/Details", [this] { UpdatePlayerInformation(true); });
    OnClick("State/BGClick/CDK", [] {
        GiftCodeEntry::CDK();
        GiftCodeEntry::WCDK();
    });
    OnClick("State/BGClick/CopyID", [] {
        Application::SetClipboard(Player::current->id);
        Game().ShowRollTip("ID已经复制到剪切板");
    });
}

void RolePanel::SelectNode(const std::string& wanted) {
    Hide("State/BGClick");
    ShowOneOf(node, Bar(), wanted);
    if (wanted == "State")
        UpdatePlayerInformation(false);
}

void RolePanel::Fill(const std::string& path, const Lines& lines) {
    Object& list = At(path);
    int count = static_cast<int>(lines.size());
    while (list.ChildCount() < count)
        list.CreateFrom("Role/NumberRow");
    for (int i = 0; i < list.ChildCount(); i++) {
        Object& row = list.Child(i);
        row.Show(i < count);
        if (i >= count)
            continue;
        row.At("Name").SetText(lines[i].first);
        row.At("Value").SetText(lines[i].second);
    }
}

void RolePanel::UpdatePlayerInformation(bool details) {
    const Player& role = *Player::current;
    Fill("State/NormalPlayerInfo_Left", {{"攻击", Whole(role.attack2)},
                                         {"防御", Whole(role.defence2)},
                                         {"生命", Whole(role.maxHp2)},
                                         {"力量", ConvertNum2(role.strongPoint)},
                                         {"身法", ConvertNum2(role.bodyPoint)},
                                         {"最终伤害", Times(role.finalHit)}});
    Fill("State/NormalPlayerInfo_Right", {{"命中", ConvertNum2(role.hitRate)},
                                          {"闪避", ConvertNum2(role.dodge)},
                                          {"暴击", ConvertNum2(role.crit)},
                                          {"体力", ConvertNum2(role.healthPoint)},
                                          {"耐力", ConvertNum2(role.staminaPoint)},
                                          {"减免伤害", Percent(role.reduceHit)}});
    SetText("State/Energy", "精力 " + ConvertNum2(role.Energy()) + "/" + ConvertNum2(role.Maxenergy()));
    for (int slot = 0; slot < Slots; slot++)
        ShowSlot(role, slot);
    if (!details)
        return;
    Fill("State/BGClick/Left", {{"战力", Whole(role.ce2)},
                                {"所有属性", ConvertNum2(role.allPoint + 10 * role.AnswerScore2)},
                                {"暴抗", ConvertNum2(role.critRisistance)},
                                {"暴伤", Times(role.critTime)},
                                {"吸收", numbers::Text(role.hpAbsorb)},
                                {"增加暴击", Percent(role.lxc)},
                                {"增加命中", Percent(role.smh)},
                                {"升级经验", ConvertNum2(role.maxExp)},
                                {"经验上限", role.getME()}});
    Fill("State/BGClick/Right", {{"精力恢复", numbers::Fixed(role.Excessenergy(), 2) + "点/s"},
                                 {"灵石", numbers::Text(role.LingShi())},
                                 {"魔币", ConvertNum2(role.kkb())},
                                 {"魔核", ConvertNum2(role.Killbosscount())},
                                 {"魂魄", ConvertNum2(role.Killcount())},
                                 {"宝石积分", ConvertNum2(role.log->GemstoneScore())},
                                 {"门派", role.artstr},
                                 {"帮会", role.gangnickname},
                                 {"角色ID", role.id}});
    Show("State/BGClick");
}

void RolePanel::ShowSlot(const Player& role, int slot) {
    Object& tile = At("State/EquipmentItem" + numbers::Text(slot));
    const auto& piece = role.equipmentlist[static_cast<std::size_t>(slot)];
    if (piece && piece->use)
        ShowInSlot(tile, *piece);
    else
        ShowEmptySlot(tile, slot);
}

void RolePanel::ShowPiece(int slot) {
    const auto& piece = Player::current->equipmentlist[static_cast<std::size_t>(slot)];
    if (piece && piece->use)
        ItemDetail::instance->ShowEquipment(piece, ItemState::OnBody);
    else
        Game().ShowTip("当前部位还没有装备");
}
