#pragma once
#include "engine/Component.h"

class Monster;

// The window that tells what a monster leaves, and how the role stands against it: who lost finds the reason here.
class MonsterQuery : public Component {
public:
    static inline MonsterQuery* instance = nullptr;

    void Created() override { instance = this; }
    void Start() override;
    void Destroyed() override;
    void QueryMonster(const Monster& monster);
    // In the immortal realm nothing is dropped, and every blow lands.
    void CompareInRealm(const Monster& monster);

private:
    void Search(const std::string& words);
    // `reduced` is the part of its blows that never reaches the role.
    void CompareStrength(const Monster& monster, float reduced);
    void Compare(const char* row, const std::string& mine, const std::string& its);
};
