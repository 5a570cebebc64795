#pragma once
#include "engine/Component.h"

class Monster;

// The window that tells what a monster drops, and compares its values with the role's, which explains a lost fight.
class MonsterQuery : public Component {
public:
    static inline MonsterQuery* instance = nullptr;

    struct Opponent {
        std::string title;
        double attack, defence, life;
        double dealt, taken; // damage of a plain blow by the role, and of one by the opponent
    };

    void Created() override { instance = this; }
    void Start() override;
    void Destroyed() override;
    void QueryMonster(const Monster& monster);
    // Compares the role with a monster of the immortal realm, where nothing is dropped and no blow misses by chance.
    void CompareInRealm(const Monster& monster);
    // Compares the role with an opponent in a fight without chances to hit, dodge or crit. `rules` explains the fight
    // to the player.
    void CompareWithoutChances(const Opponent& opponent, const std::string& rules);

private:
    void Search(const std::string& words);
    void CompareStrength(const Opponent& opponent);
    void Compare(const char* row, const std::string& mine, const std::string& its);
};
