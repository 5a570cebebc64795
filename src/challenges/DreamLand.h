#pragma once
#include "challenges/DreamRealms.h"
#include "engine/Component.h"

// The city's house 幻境: the five realms in a list, and over it the one that was entered.
class DreamLand : public Component {
public:
    void Start() override;
    void Shown() override;

    // Draws the list, and the realm while it is open; a complete one closes.
    void UpdateUI();

private:
    void Enter(const dreams::Realm& chosen);
    // Sweeps when there is something to sweep, else fights.
    Task PressKey();
    void ShowRealm();

    const dreams::Realm* realm = &dreams::Realms.front();
};
