#include "Chores.h"
#include "engine/Numbers.h"
#include "equipment/Blessing.h"
#include "equipment/Crafting.h"
#include "equipment/DivineTiers.h"
#include "equipment/GodSets.h"
#include "equipment/Inscription.h"
#include "equipment/Intensify.h"
#include "equipment/Suits.h"
#include "equipment/Surplus.h"
#include "model/Gates.h"
#include "model/ItemNames.h"
#include "model/PowerWithoutGems.h"
#include "progression/Realms.h"
#include <algorithm>
#include <ranges>

namespace {

constexpr int CraftTries = 5;                               // for a slot that has fallen a band behind
constexpr float EnoughIntensify = 9, EnoughInscription = 1; // for a piece that he will outgrow
constexpr int StarStonesPerIceStone = 5;                    // 玄星石 to one 极冰石胆

bool WearsGod(int slot) {
    return WornIn(slot) && WornIn(slot)->IsGod();
}

bool WearsGodSet() {
    return std::ranges::all_of(std::views::iota(0, MainSlots), WearsGod);
}

// Wears the found pieces that are better than the worn ones, and sells the others. A god piece stays on, since the next
// set asks for it.
void WearFinds(Simulation& simulation) {
    for (auto found = simulation.bag.equipmentList; const Piece& piece : found) {
        Piece worn = WornIn(piece->WornAt());
        bool better = piece->IsGod() || !worn || (!worn->IsGod() && PowerWithoutGems(*piece) > PowerWithoutGems(*worn));
        if (!better || !simulation.bag.Wear(piece))
            Equipment::Recovery(piece, false, false);
    }
}

void CraftWhatLags(Simulation& simulation) {
    int band = HighestCraftLevel(), cloth = ClothGrades;
    while (cloth > 1 && Held(ClothName(cloth)) < CraftTries)
        cloth--;
    for (int slot = 0; slot < MainSlots; slot++) {
        if (Piece worn = WornIn(slot); worn && (worn->IsGod() || worn->level + LevelsPerBand >= band))
            continue;
        for (int tries = 0; tries < CraftTries && Craft({slot, band, cloth}); tries++)
            simulation.diary.NoteOpening("打造");
        WearFinds(simulation);
    }
}

void Strengthen(Simulation& simulation, const Piece& piece) {
    Intensifying anvil(piece);
    while (piece->intensifyLV < (piece->IsGod() ? TopIntensify : EnoughIntensify)) {
        anvil.aid = piece->intensifyLV > LastSafeIntensify ? "防爆符" : "";
        if (!anvil.Try())
            break;
        simulation.diary.NoteOpening("强化");
    }
    while ((piece->IsGod() || piece->inscription < EnoughInscription) && Inscribe(*piece))
        simulation.diary.NoteOpening("刻铭");
    while (simulation.role.level >= gates::Suits && piece->IsGod() && RaiseSuit(*piece, SuitKind::Attack))
        simulation.diary.NoteOpening(numbers::Text(piece->suit) + "级套装");
}

// A slot that lacks its piece of the workshop's next set, even if the role's level is too low for that set.
std::optional<int> SlotForNextSet() {
    for (int slot = 0; slot < MainSlots; slot++)
        if (!WearsGod(slot) || WornIn(slot)->level < static_cast<float>(NextGodSet().level))
            return slot;
    return std::nullopt;
}

std::string SeriesOf(const Equipment& piece) {
    return piece.nickName.substr(0, piece.nickName.find("の")) + "神装";
}

void BuyGodPieces(Simulation& simulation) {
    while (int stones = chores::StonesForNextGodPiece(simulation.role)) {
        int slot = SlotForNextSet().value();
        simulation.diary.NoteWantedPrice(Purse::StarStones, stones);
        simulation.diary.NoteWantedPrice(Purse::IceStones, stones / StarStonesPerIceStone);
        if (!BuyGodPiece(NextGodSet(), slot))
            return;
        WearFinds(simulation);
        simulation.diary.NoteOpening(SeriesOf(*WornIn(slot)));
    }
}

void RaiseTiers(Simulation& simulation) {
    for (const Piece& piece : WornMainPieces())
        if (const TierStep* step = NextTier(*piece);
            step && simulation.Spare(BlackGold) >= TierPrice(*step).back().amount && RaiseTier(piece))
            simulation.diary.NoteOpening(SeriesOf(*WornIn(piece->WornAt())));
}

// The step to the next tier of his lowest piece; null without a whole god set.
const TierStep* NextStep() {
    return WearsGodSet() ? NextTier(*std::ranges::min(WornMainPieces(), {}, &Equipment::level)) : nullptr;
}

// Whether he saves his stones for the next tier. An immortal blesses only as much as it requires, until he holds its
// stones for all his pieces.
bool SavesForTier(const Player& role) {
    const TierStep* step = chores::IsImmortal(role) ? NextStep() : nullptr;
    return step && Held(StarStone) < MainSlots * TierPrice(*step).front().amount &&
           std::ranges::all_of(WornMainPieces(), [=](const Piece& piece) { return piece->Organ() >= step->blessing; });
}

void Bless(Simulation& simulation) {
    auto wanted = [&] { return StonePrice(chores::StonesToBless(simulation.role)); };
    // Until he wears a full set he saves for its pieces.
    double stones = std::max(chores::StonesToBless(simulation.role), NextGodSet().stones);
    simulation.diary.NoteSavingGoal(Purse::StarStones, stones);
    simulation.diary.NoteSavingGoal(Purse::IceStones, stones / StarStonesPerIceStone);
    while (chores::StonesForNextGodPiece(simulation.role) == 0 && !SavesForTier(simulation.role) && CanPay(wanted()) &&
           BlessAll().raised > 0)
        simulation.diary.NoteOpening("神佑");
}

}

// Counts the stones for a piece of the next set and for the next breakthrough too, so that he keeps those.
int chores::StonesToBless(const Player& role) {
    if (!WearsGodSet())
        return 0;
    if (SavesForTier(role))
        return numbers::ToInt(TierPrice(*NextStep()).front().amount);
    double stones = MainSlots * BlessingPrice(WornIn(0)->Organ()).front().amount;
    for (const realms::Need& need : realms::Needs(role))
        stones += need.name == StarStone ? need.needed : 0;
    return numbers::ToInt(stones) + (SlotForNextSet() ? NextGodSet().stones : 0);
}

int chores::StonesForNextGodPiece(const Player&) {
    return SlotForNextSet() && MayBuyGodSet(NextGodSet()) ? NextGodSet().stones : 0;
}

void chores::Forge(Simulation& simulation) {
    WearFinds(simulation);
    if (simulation.role.level >= gates::Home)
        CraftWhatLags(simulation);
    if (WearsGod(0))
        for (int grade = 1; grade <= ClothGrades; grade++)
            CallMat(grade);
    simulation.diary.BookPurses();
    BuyGodPieces(simulation);
    if (MayEnterCity(simulation.role)) {
        if (IsImmortal(simulation.role))
            ResplitStones();
        RaiseTiers(simulation);
    }
    Bless(simulation);
    for (const Piece& piece : WornMainPieces())
        Strengthen(simulation, piece);
}
