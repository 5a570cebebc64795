#include "MadeRoles.h"
#include "engine/Numbers.h"
#include "equipment/DivineTiers.h"
#include "model/ActiveSkills.h"
#include "progression/Realms.h"
#include <algorithm>

namespace {

void SetHearts(Player& role, double level) {
    for (int i = 1; i <= HeartCount; i++) {
        Heart& heart = role.HeartAt(i);
        heart.SetCurrentLevel(std::max(heart.CurrentLevel(), numbers::ToFloat(level)));
    }
}

bool LacksPieces(const Player& role) {
    return std::ranges::any_of(realms::Trials(role),
                               [](const realms::Need& need) { return need.name.ends_with("神装") && !need.Met(); });
}

// At the forge, for a price that is given to him.
void RaiseLowestPiece(Life& life) {
    Piece piece = std::ranges::min(WornMainPieces(), {}, &Equipment::level);
    const TierStep& step = *NextTier(*piece);
    for (const Piece& worn : WornMainPieces())
        worn->SetOrgan(std::max(worn->Organ(), step.blessing));
    for (const Charge& charge : TierPrice(step))
        life.bag.AddItem(GetItem(std::get<std::string>(charge.what), ByName).get(), true, numbers::ToInt(charge.amount),
                         0);
    if (!RaiseTier(piece))
        throw std::runtime_error("no next tier for " + piece->nickName);
}

}

void MakeOrdinary(Life& life, int level) {
    Player& role = life.role;
    Strength strength = life.sheets.Ordinary(level);
    role.level = static_cast<float>(level);
    SetHearts(role, std::floor(strength.hearts));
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

void LiftToNextDoor(Life& life) {
    Player& role = life.role;
    if (role.level >= static_cast<float>(role.LevelCap()))
        role.rb = static_cast<Rebirth>(static_cast<int>(role.rb) + 1);
    role.Cmax();
    role.level = static_cast<float>(role.LevelCap());
    role.BaseEquipmentInit(false);
    for (const realms::Need& need : realms::Trials(role))
        if (need.name == "心法总等级")
            SetHearts(role, std::ceil(need.needed / HeartCount));
    while (LacksPieces(role))
        RaiseLowestPiece(life);
    role.CalculateBaseAttribute();
}
