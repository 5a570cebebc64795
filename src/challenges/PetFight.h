#pragma once
#include "battle/FightView.h"
#include "challenges/DreamRealms.h"

// The fight view of the dream realms; pets have no part in it. After a win the next floor follows by itself, for as
// long as the view is open.
class PetFight : public FightView {
public:
    void Start() override;

    // Opens the view, unless the fight is refused.
    void FightIn(const dreams::Realm& realm);

    static void ViewMonster(const Monster& opponent);

private:
    std::optional<FightLog> FightOnce(const dreams::Realm& realm);
    Task ShowLog(const dreams::Realm& realm, FightLog first);

    Monster monster; // the one in the view
};
