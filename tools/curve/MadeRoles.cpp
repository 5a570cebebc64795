/*
 * Makes roles for comparison by setting their values directly instead of playing for them.
 * MakeOrdinary changes the simulation's own role in place, while WithoutUpgrades leaves the given
 * role alone and strips a copy.
 */
#include "MadeRoles.h"
#include "engine/Numbers.h"
#include "equipment/Intensify.h"
#include "model/ActiveSkills.h"
#include <algorithm>
#include <cmath>

namespace {

void SetHearts(Player& role, double level) {
    for (int i = 1; i <= HeartCount; i++) {
        Heart& heart = role.HeartAt(i);
        // Hearts are only ever raised here; one that is already above the wanted level keeps its
        // own.
        heart.SetCurrentLevel(std::max(heart.CurrentLevel(), numbers::ToFloat(level)));
    }
}

}

void MakeOrdinary(Simulation& simulation, int level) {
    Player& role = simulation.role;
    Strength strength = simulation.sheets.Ordinary(level);
    role.level = static_cast<float>(level);
    SetHearts(role, std::floor(strength.hearts));
    // Has to run before the seven values are written, since calculating afterwards would replace
    // them.
    role.CalculateBaseAttribute();
    for (auto [value, wanted] : {std::pair{&role.attack2, strength.attack},
                                 {&role.defence2, strength.defence},
                                 {&role.maxHp2, strength.life},
                                 {&role.hitRate, strength.hit},
                                 {&role.dodge, strength.dodge},
                                 {&role.crit, strength.crit},
                                 {&role.critRisistance, strength.critResistance}})
        *value = numbers::ToFloat(wanted);
}

std::shared_ptr<Player> WithoutUpgrades(const Player& role) {
    auto copy = std::make_shared<Player>();
    // The pieces are held by pointer, so a plain copy would share them and the loop below would
    // strip the original role too. Going through JSON gives the copy pieces of its own.
    FromJson(ToJson(role), *copy);
    for (const Piece& piece : copy->equipmentlist)
        if (piece) {
            piece->intensifyLV = piece->inscription = 0;
            // Setting the levels to 0 isn't enough: the values that follow from them are brought
            // up to date here, before the role is calculated.
            ApplyIntensify(*piece);
        }
    for (int slot = Equipment::Ring; slot <= Equipment::HiddenWeapon; slot++)
        std::ranges::fill(copy->HoleList(slot), Item{});
    copy->SetOriginpoint(0);
    copy->CalculateBaseAttribute();
    return copy;
}
