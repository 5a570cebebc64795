#pragma once
#include "guild/Gang.h"
#include "tools/curve/Life.h"

// The guild of a player's own server: he is its master and its only member, so it has what he gives it and no more.
class Guild {
public:
    explicit Guild(Life& life) : life(life), role(life.role) {}

    // A fight, a claim or a donation closes the shop until the next start: he goes there first.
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

    Life& life;
    Player& role;
    Gang gang;
    double bill = 0; // at the shop, since it was last filled
};
