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
#include "model/OwnPower.h"
#include "progression/Realms.h"
#include <algorithm>
#include <ranges>

namespace {

constexpr int CraftTries = 5;                               // for a slot that has fallen a band behind
constexpr float EnoughIntensify = 9, EnoughInscription = 1; // for a piece that he will outgrow
constexpr int IceAStar = 5;                                 // 玄星石 to one 极冰石胆

bool WearsGod(int slot) {
    return WornIn(slot) && WornIn(slot)->IsGod();
}

bool WearsGodSet() {
    return std::ranges::all_of(std::views::iota(0, MainSlots), WearsGod);
}

// A god piece stays on: the next set asks for it.
void WearFinds(Life& life) {
    for (auto found = life.bag.equipmentList; const Piece& piece : found) {
        Piece worn = WornIn(piece->WornAt());
        bool better = piece->IsGod() || !worn || (!worn->IsGod() && OwnPower(*piece) > OwnPower(*worn));
        if (!better || !life.bag.Wear(piece))
            Equipment::Recovery(piece, false, false);
    }
}

void CraftWhatLags(Life& life) {
    int band = HighestCraftLevel(), cloth = ClothGrades;
    while (cloth > 1 && Held(ClothName(cloth)) < CraftTries)
        cloth--;
    for (int slot = 0; slot < MainSlots; slot++) {
        if (Piece worn = WornIn(slot); worn && (worn->IsGod() || worn->level + LevelsABand >= band))
            continue;
        for (int tries = 0; tries < CraftTries && Craft({slot, band, cloth}); tries++)
            life.diary.Opens("打造");
        WearFinds(life);
    }
}

void Strengthen(Life& life, const Piece& piece) {
    Intensifying anvil(piece);
    while (piece->intensifyLV < (piece->IsGod() ? TopIntensify : EnoughIntensify)) {
        anvil.aid = piece->intensifyLV > LastSafeIntensify ? "防爆符" : "";
        if (!anvil.Try())
            break;
        life.diary.Opens("强化");
    }
    while ((piece->IsGod() || piece->inscription < EnoughInscription) && Inscribe(*piece))
        life.diary.Opens("刻铭");
    while (life.role.level >= gates::Suits && piece->IsGod() && RaiseSuit(*piece, SuitKind::Attack))
        life.diary.Opens(numbers::Text(piece->suit) + "级套装");
}

// A slot that the next set of the workshop has a piece for, whatever the role's level.
std::optional<int> SlotForNextSet() {
    for (int slot = 0; slot < MainSlots; slot++)
        if (!WearsGod(slot) || WornIn(slot)->level < static_cast<float>(NextGodSet().level))
            return slot;
    return std::nullopt;
}

std::string SeriesOf(const Equipment& piece) {
    return piece.nickName.substr(0, piece.nickName.find("の")) + "神装";
}

void BuyGodPieces(Life& life) {
    while (int stones = chores::StonesForNextGodPiece(life.role)) {
        int slot = SlotForNextSet().value();
        life.diary.Lacks(Purse::StarStones, stones);
        life.diary.Lacks(Purse::IceStones, stones / IceAStar);
        if (!BuyGodPiece(NextGodSet(), slot))
            return;
        WearFinds(life);
        life.diary.Opens(SeriesOf(*WornIn(slot)));
    }
}

void RaiseTiers(Life& life) {
    for (const Piece& piece : WornMainPieces())
        if (const TierStep* step = NextTier(*piece);
            step && life.Spare(BlackGold) >= TierPrice(*step).back().amount && RaiseTier(piece))
            life.diary.Opens(SeriesOf(*WornIn(piece->WornAt())));
}

// The step of his lowest piece.
const TierStep* NextStep() {
    return WearsGodSet() ? NextTier(*std::ranges::min(WornMainPieces(), {}, &Equipment::level)) : nullptr;
}

// An immortal blesses only as far as the next tier asks, until he holds its stones for all his pieces.
bool SavesForTier(const Player& role) {
    const TierStep* step = chores::IsImmortal(role) ? NextStep() : nullptr;
    return step && Held(StarStone) < MainSlots * TierPrice(*step).front().amount &&
           std::ranges::all_of(WornMainPieces(), [=](const Piece& piece) { return piece->Organ() >= step->blessing; });
}

void Bless(Life& life) {
    auto wanted = [&] { return StonePrice(chores::StonesToBless(life.role)); };
    // Before the first set he saves for that.
    double stones = std::max(chores::StonesToBless(life.role), NextGodSet().stones);
    life.diary.SavesFor(Purse::StarStones, stones);
    life.diary.SavesFor(Purse::IceStones, stones / IceAStar);
    while (chores::StonesForNextGodPiece(life.role) == 0 && !SavesForTier(life.role) && CanPay(wanted()) &&
           BlessAll().raised > 0)
        life.diary.Opens("神佑");
}

}

// He keeps a piece of the next set in hand, and what the next breakthrough takes.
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

void chores::Forge(Life& life) {
    WearFinds(life);
    if (life.role.level >= gates::Home)
        CraftWhatLags(life);
    if (WearsGod(0))
        for (int grade = 1; grade <= ClothGrades; grade++)
            CallMat(grade);
    life.diary.Count();
    BuyGodPieces(life);
    if (MayEnterCity(life.role)) {
        if (IsImmortal(life.role))
            ResplitStones();
        RaiseTiers(life);
    }
    Bless(life);
    for (const Piece& piece : WornMainPieces())
        Strengthen(life, piece);
}
