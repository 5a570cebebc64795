/*
 * Fills one window with the worn pieces for three kinds of work: reforging, god sets and suits.
 * Each kind starts by checking the role, calls Open to reset the window and then hands
 * ShowWornRows a function that builds the row of a slot. A row's action asks for confirmation
 * before it changes anything, and afterwards the rows are drawn again or the window closes. What a
 * row shows may be outdated by the time of the click, so the actions repeat their checks.
 */
#include "equipment/WornList.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "equipment/Reforging.h"
#include "inventory/ItemDetail.h"
#include "model/Gates.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "progression/Looks.h"
#include "shell/Panel.h"
#include "shell/TypedNumber.h"

namespace {
constexpr const char* SuitButtons[] = {"Attack", "Defence", "Transfer"};
constexpr int FilterToggle = 21;
constexpr int ReforgingLevel = 55;
constexpr auto OrdinaryStays = "\n<color=red>这个部位穿的不是神装：新神装会放入背包，只有宝石留在部位上</color>";

const Registered<WornList> registered{"WornList"};

Object& ReforgeSettings() {
    return OnCanvas("Other/Set/Viewport/Content/ReMakeEquipment");
}

int ReforgeTries() {
    return std::clamp(TypedCount(ReforgeSettings().At("InputField").Get<InputField>()->Get()), 1, MostReforgeTries);
}

std::optional<std::vector<Affix>> WantedAffixes() {
    auto on = [](int toggle) {
        return ReforgeSettings().At("RemakeToggle (" + numbers::Text(toggle) + ")").Get<Toggle>()->IsOn();
    };
    // No value means the filter is off, which differs from an empty list, where it is on but no
    // affix is chosen.
    if (!on(FilterToggle))
        return std::nullopt;
    std::vector<Affix> wanted;
    for (const ReforgeCriterion& criterion : ReforgeCriteria)
        if (on(criterion.toggle))
            wanted.push_back(criterion.affix);
    return wanted;
}

std::string AffixesOf(const Equipment& piece) {
    std::string affixes;
    // The criterion holds a pointer to a member, through which the piece's own value is read; only
    // affixes above 0 are listed.
    for (const ReforgeCriterion& criterion : ReforgeCriteria)
        if (piece.*criterion.affix > 0)
            affixes += criterion.label + std::string(" ");
    return affixes;
}
}

void WornList::Start() {
    OnClick("Attack", [this] {
        ChooseKind(SuitKind::Attack);
        Game().ShowTip("攻击套装侧重攻击");
    });
    OnClick("Defence", [this] {
        ChooseKind(SuitKind::Defence);
        Game().ShowTip("防御套装侧重防御");
    });
    OnClick("Transfer", [this] {
        Game().Confirm("是否转换套装类型，可把攻击转换为防御，防御转换为攻击", [this] {
            // The rows must be built again afterwards, because their labels name the kind of suit.
            TransferSuits();
            MakeSuit();
        });
    });
}

void WornList::Open(const char* title, const std::string& hint) {
    SetText("Title", title);
    SetText("Hint", hint);
    // Clears what MakeSuit may have left visible. MakeSuit therefore has to show these buttons
    // after calling Open, not before.
    for (const char* button : SuitButtons)
        Hide(button);
    ItemDetail::instance->Close();
    node.Show();
}

// ---- reforging

void WornList::ReMake() {
    if (Player::current->level < ReforgingLevel)
        return Game().ShowRollTip("55级以上开启重铸");
    Open("重铸", HeldOfNeeded({{ReforgeStone, static_cast<double>(ReforgeTries())}}) +
                     "\n已经上锁的装备无法重铸\n<color=#00ff00>洞府>设置可以开启快速重铸模式</color>");
    ShowWornRows(node, [this](int slot) { return ReforgeRow(slot); });
}

WornRow WornList::ReforgeRow(int slot) {
    Piece piece = WornIn(slot);
    if (!piece)
        return {};
    std::string refusal = ReforgeRefusal(*piece);
    // God pieces and locked ones get a row without an action, with the refusal as its text.
    if (piece->IsGod() || piece->lockItem)
        return {piece, refusal, GetQualityColor(*piece)};
    return {piece, GetQualityColor(*piece) + piece->NewName(), refusal.empty() ? AffixesOf(*piece) : refusal,
            [this, piece] { AskToReforge(piece); }};
}

void WornList::AskToReforge(const Piece& piece) {
    if (std::string refusal = ReforgeRefusal(*piece); !refusal.empty())
        return Game().ShowRollTip(refusal);
    // Read once, so the number in the question is the number of tries made. The wanted affixes are
    // read only on confirmation.
    int tries = ReforgeTries();
    Game().Confirm(ReforgeQuestion(*piece, tries), [this, piece, tries] {
        // An empty result leaves the window open; a new piece replaces it with the preview.
        if (Piece made = Reforge(piece, {tries, WantedAffixes()})) {
            node.Hide();
            ItemDetail::instance->Preview(made);
        }
    });
}

// ---- god sets

void WornList::MakeGod() {
    const GodSet& set = NextGodSet();
    if (!MayBuyGodSet(set))
        return;
    Open("兑换神装", "穿齐一套八件，才能兑换下一套\n玄星石靠棉布、签到和BOSS，石胆靠采集");
    ShowGodRows(set);
}

void WornList::ShowGodRows(const GodSet& set) {
    ShowWornRows(node, [&](int slot) { return GodRow(set, slot); });
}

WornRow WornList::GodRow(const GodSet& set, int slot) {
    Piece worn = WornIn(slot), offered = set.Make(slot);
    // Such a piece is shown itself, with no offer and no action.
    if (worn && OutgrewWorkshop(*worn))
        return {worn, "可到外域继续升级此装备", GetQualityColor(*worn)};
    // Holds the set by reference, so NextGodSet must return an object that outlives the rows and
    // the open question.
    auto buy = [this, &set, slot, worn] {
        // The worn piece may have changed since the row was built, hence StillWorn. Afterwards the
        // same set is drawn again, while MakeGod would look up the next one.
        if (StillWorn(slot, worn) && BuyGodPiece(set, slot))
            ShowGodRows(set);
    };
    auto ask = [offered, buy] {
        if (Game().Refuses(GodPieceRefusal(*offered)))
            return;
        Game().Confirm("是否要兑换" + GetQualityColor(*offered) + "\n兑换之后强化、宝石、刻铭、神佑和套装会100%继承" +
                           (GoesIntoBag(offered->WornAt()) ? OrdinaryStays : ""),
                       buy);
    };
    // Any refusal of the offered piece is shown as already owned, in place of the price.
    bool owned = !GodPieceRefusal(*offered).empty();
    return {offered, "兑换" + GetQualityColor(*offered),
            numbers::Text(set.level) + "级  " + (owned ? "已拥有" : HeldOfNeeded(StonePrice(set.stones))), ask};
}

// ---- suits

void WornList::MakeSuit() {
    if (Player::current->level < gates::Suits)
        return Game().ShowRollTip("119级以上可以制作套装");
    Open("制作套装", "同级同类的套装，两件起就有加成");
    for (const char* button : SuitButtons)
        Show(button);
    // Each call selects attack again, also when the window is rebuilt after a suit was raised,
    // taken apart or transferred.
    ChooseKind(SuitKind::Attack);
    ShowWornRows(node, [this](int slot) { return SuitRow(slot); });
}

WornRow WornList::SuitRow(int slot) {
    Piece piece = WornIn(slot);
    if (!piece)
        return {};
    std::string refusal = SuitRefusal(*piece);
    WornRow row{piece, GetQualityColor(*piece) + SuitLabel(*piece),
                refusal.empty() ? HeldOfNeeded(SuitPrice(*piece)) : refusal, [this, piece] { AskToRaiseSuit(piece); }};
    if (piece->suit != 0)
        row.decompose = [this, piece] { AskToDecompose(piece); };
    return row;
}

void WornList::ChooseKind(SuitKind chosen) {
    // The rows needn't be redrawn, since neither their labels nor their prices depend on the
    // chosen kind.
    kind = chosen;
    SetChosen(At("Attack"), kind == SuitKind::Attack);
    SetChosen(At("Defence"), kind == SuitKind::Defence);
}

void WornList::AskToRaiseSuit(const Piece& piece) {
    // Checks grade, level and kind but not the stones, so the question also appears to a role who
    // can't pay; RaiseSuit finds that out after the confirmation.
    if (!MayRaiseSuit(*piece, kind))
        return;
    Game().Confirm("是否要制作" + GetQualityColor(*piece) + "为" + NameOf(kind) + "\n需要：\n" +
                       Listed(SuitPrice(*piece), "\n"),
                   [this, piece] {
                       if (RaiseSuit(*piece, kind))
                           MakeSuit();
                   });
}

void WornList::AskToDecompose(const Piece& piece) {
    // The refund listed here is only a forecast; DecomposeSuit calculates it again from the piece.
    Game().Confirm("是否确定分解 " + SuitLabel(*piece) + "\n可得到" + Listed(SuitRefund(*piece), "、"), [this, piece] {
        if (DecomposeSuit(*piece))
            MakeSuit();
    });
}
