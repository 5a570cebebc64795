#pragma once
#include "engine/Component.h"

class Monster;

// The window that tells what a monster leaves, and how the role stands against it: who lost finds the reason here.
class MonsterQuery : public Component {
public:
    static inline MonsterQuery* instance = nullptr;

    struct Opponent {
        std::string title;
        double attack, defence, life;
        double dealt, taken; // by the role, in a plain blow
    };

    void Created() override { instance = this; }
    void Start() override;
    void Destroyed() override;
    void QueryMonster(const Monster& monster);
    // In the immortal realm nothing is dropped, and every blow lands.
    void CompareInRealm(const Monster& monster);
    // The same wherever fights have rules of their own.
    void CompareWithoutChances(const Opponent& opponent, const std::string& rules);

private:
    void Search(const std::string& words);
    void CompareStrength(const Opponent& opponent);
    void Compare(const char* row, const std::string& mine, const std::string& its);
};
