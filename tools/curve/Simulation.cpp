/*
 * Runs the game's code for one new role by standing in as its world. The constructor installs a
 * fresh player and this world as globals, then equips the role; the destructor takes both away.
 * Callers move time on by adding to `now`, which the clock reads.
 */
#include "Simulation.h"
#include "engine/Numbers.h"
#include "inventory/KnapsackPanel.h"
#include "model/Calendar.h"
#include "model/LoadConfig.h"
#include "progression/Realms.h"
#include "screens/Joining.h"

namespace {

constexpr std::int64_t Birth = 1'699'959'600; // a Tuesday at seven in the evening, three days before a holiday

Player& NewRole() {
    Player::current = std::make_shared<Player>();
    return *Player::current;
}

}

// `bag` and `diary` refer to `role` and `now`, so the header must keep declaring those two first.
Simulation::Simulation(const Sheets& sheets) : sheets(sheets), role(NewRole()) {
    constexpr float stacks = 500; // that the bag holds once the role has entered
    constexpr int giftLevel = 260;
    World::Set(this);
    role.id = "100001"; // the first that a server gives
    role.registeredAt = Birth;
    role.nickName = "耐心人";
    role.log->maxItemBagCount = stacks;
    role.log->signlist.push_back(ServerTime().Format("yyyy-MM-dd HH:mm"));
    LoadConfig::instance->LoadSkill(role, true);
    role.BaseEquipmentInit(true);
    bag.Wear(Equipment::Customized(Equipment::Weapon, giftLevel));
    diary.NoteLevel();
}

Simulation::~Simulation() {
    Player::current.reset();
    World::Set(nullptr);
}

bool Simulation::Use(std::string_view item, double count) {
    auto stack = bag.FindItem(item);
    if (!stack)
        return false;
    stack->lockItem = false; // what the dragon and Xiangyang give comes locked
    return KnapsackPanel::UseWithoutRedraw(*stack, numbers::ToInt(count));
}

// An item that the breakthrough doesn't need is spare in full. With 12 owned and 10 needed the
// result is 2; with 7 owned it is -3.
double Simulation::Spare(std::string_view item) const {
    for (const realms::Need& need : realms::Needs(role))
        if (need.name == item)
            return need.owned - need.needed;
    return bag.Count(item);
}

std::int64_t Simulation::Now() {
    // The cast drops fractions: 90.7 seconds count as 90.
    return Birth + static_cast<std::int64_t>(now);
}

void Simulation::ChangeArt() {
    JoinSect(role, Art::TianShan);
    role.CalculateBaseAttribute();
    diary.NoteOpening("门派");
}

void Simulation::UpdateTopUI(bool, bool calculation) {
    if (calculation)
        role.CalculateBaseAttribute();
}
