#pragma once
#include "guild/Gang.h"
#include "tools/curve/Simulation.h"

// The guild of a player's own server: he is its master and its only member, so it has what he gives it and no more.
class Guild {
public:
    explicit Guild(Simulation& simulation) : simulation(simulation), role(simulation.role) {}

    // Buys at the guild's shop. He goes there first, since a fight, a claim or a donation closes it until the next
    // start.
    void Shop();
    void Visit();
    const Gang& Record() const { return gang; }

private:
    bool Join();
    void FightTheBoss();
    void MakeRoom();
    void Donate();
    void Build();
    void BuyGoods();

    Simulation& simulation;
    Player& role;
    Gang gang;
    double bill = 0; // what he spent at the shop since it was last restocked
};
