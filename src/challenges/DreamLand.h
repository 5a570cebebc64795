#pragma once
#include "challenges/DreamRealms.h"
#include "engine/Component.h"

// The city's house 幻境: the five realms in a list, and over it the one that was entered.
class DreamLand : public Component {
public:
    void Start() override;
    void Shown() override;
    void Hidden() override;

private:
    void Enter(const dreams::Realm& realm);
    // Sweeps when there is something to sweep, else fights.
    Task SweepOrFight(const dreams::Realm& realm);
    // Draws the list, and the realm that is open; a complete one closes.
    void UpdateUI();
    void ShowDoor(const dreams::Realm& realm);
    void ShowRealm(const dreams::Realm& realm);
};
