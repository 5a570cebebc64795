#pragma once
#include "engine/Component.h"
#include "model/Monster.h"
#include <string>

class RealmLog;

// The levels and bosses of the immortal realm.
class SoarFight : public Component {
public:
    void Start() override;
    // Lists the levels ("NormalLevel") or the bosses ("BOSS") up to the next one to beat.
    void ShowStages(const std::string& tab);
    void StartFight(const Monster& stage);

private:
    bool bosses = false;
};

// The gate to the immortal realm, and the way back.
class Soar : public Component {
public:
    static inline Soar* Instance = nullptr;

    void Created() override;
    void Destroyed() override;
    // Shows the button for the way in or for the way back, whichever the role can take.
    void Refresh();

private:
    void EnterGate();
    void Leave();
};
