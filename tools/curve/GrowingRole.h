#pragma once
#include "model/Player.h"
#include "shell/GameWorld.h"
#include "tools/tables/Sheet.h"

// A role and its bag, without a screen. The game's own rules raise it; data/balance/progress.tsv says what the player has
// done for it by each level besides fighting.
class GrowingRole : GameWorld {
public:
    explicit GrowingRole(const Sheet& progress);
    ~GrowingRole();

    // The role that an ordinary player has at a level: found pieces of middling luck, hearts and accessories as the sheet says.
    void GrowTo(int level);

    // Wears what was found and is better than what the role has on; sells the rest.
    void WearFinds();
    // Composes gems and trains the partner, as far as the sheet says.
    void Tend();

    // Takes one out of the bag; false when there is none.
    bool Take(const std::string& item);

    const std::shared_ptr<Player> role;
    double now = 0; // seconds since the role was made

    Knapsack& bag = role->bag;

private:
    std::int64_t Now() override;
    void ChangeArt() override;

    float Done(std::string_view what) const; // by the level the role has
    void WearSet();
    void Intensify(Equipment& piece) const;
    void RaiseGems();

    const Sheet& progress;
};
