/*
 * Turns the current player and the current partner into a role far along in the game, with
 * equipment, a stocked bag and finished challenges. MakeVeteran changes both in place, so both
 * must exist before it is called. The helpers dress and supply them, and the rest sets progress
 * directly on the role.
 */
#include "Veteran.h"
#include "challenges/Gathering.h"
#include "challenges/Xiangyang.h"
#include "engine/Numbers.h"
#include "equipment/WornPieces.h"
#include "model/Batch.h"
#include "model/Calendar.h"
#include "model/Gates.h"
#include "model/Gems.h"
#include "model/LoadConfig.h"
#include "model/Portraits.h"
#include "partner/Enhancement.h"
#include "partner/Gems.h"
#include "partner/PieceActions.h"
#include "partner/Pieces.h"

namespace {

constexpr int Plenty = 20'000, Portraits = 40, Source = 0;

void Dress(Player& role) {
    constexpr int RowLevel = 360, Level = 305, Blessing = 40;
    for (int slot = Equipment::Ring; slot <= Equipment::Boots; slot++) {
        auto piece = role.equipmentlist[slot] = MakeGodPiece(slot, RowLevel, Level);
        piece->use = true;
        piece->SetOrgan(Blessing);
    }
    for (int slot : {Equipment::Fashion, Equipment::Mount, Equipment::HiddenWeapon})
        role.equipmentlist[slot] = nullptr; // so that he can exchange materials for them again
    role.equipmentlist[Equipment::Ring]->attack2 = 10 * gates::ImmortalCopyPower;
    role.HoleList(Equipment::Ring)[0] = Item();
}

// Gives the role some of every item, but of the gems only every third grade.
void Supply(Player& role) {
    // Raised before the loop below fills the bag.
    role.log->maxItemBagCount = 2000;
    // A gem of madeType 3 or 6 gets in, one of 4 or 5 doesn't. Other items skip that test.
    for (const Item& item : LoadConfig::instance->library)
        if (item.bigtype != GemBigType || numbers::ToInt(item.madeType) % 3 == 0)
            role.bag.AddItem(item, true, Plenty, Source);
    // Works both ways: gems are locked, and other stacks lose a lock they had.
    for (const auto& stack : role.bag.itemList)
        stack->lockItem = stack->bigtype == GemBigType;
}

void Dress(partner::Partner& mate) {
    constexpr int Tries = 60, Level = 50;
    mate.pc.normalLV += 2;
    std::ranges::fill(mate.pc.strongList, partner::BlessableFrom);
    // emplace_back returns the piece in the list, so each of the 60 is in the bag before it is put
    // on.
    for (int i = 0; i < Tries; i++)
        partner::UseEquipment(mate, mate.bag.equipmentlist.emplace_back(partner::CreatEquipment(mate, "", Level)));
    for (const Item2& item : LoadConfig::instance->itemlist)
        mate.bag.AddItem(item.id, 30);
    partner::SetGem(mate, 0, 1, partner::ids::AttackGem);
}

}

void MakeVeteran() {
    // Lives until the function returns, so it spans all the changes below.
    SilentBatch batch;
    Player& role = *Player::current;
    Dress(role);
    Supply(role);
    Dress(*partner::Partner::current);
    role.SetSky3(gates::CityFloor + 1); // the city lets him in, and a sweep lasts long enough to be stopped
    role.mo->soarState = 1;
    role.xo->sanguo = true;
    role.magicevent = "MAGIC"; // a box waits
    role.level = static_cast<float>(role.LevelCap());
    // Appends 40 numbers from FirstMan on, each followed by a plus sign, to what the list already
    // holds.
    for (int portrait = FirstMan; portrait < FirstMan + Portraits; portrait++)
        role.log->iconlist += numbers::Text(portrait) + "+";
    for (const auto& field : xiangyang::Battlefields()) {
        LogCopy& won = role.logCopy.emplace_back();
        won.id = field->id;
        won.addcount = 1;
    }
    // As ago counts from 0, the first place is dated two days back, the second one day back and
    // the third now.
    for (int ago = 0; const auto& place : gathering::Places) // one is under way, the others are done
        gathering::CR2(role, place.name, 20, ServerTime() + (ago++ - 2) * DateTime::Day);
}
