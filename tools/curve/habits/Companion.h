#pragma once
#include "partner/Partner.h"
#include "tools/curve/Life.h"

// The partner. It fights by itself while the game runs; he looks in whenever he sits down.
class Companion : partner::PartnerWorld {
public:
    explicit Companion(Life& life) : life(life) {}

    void Visit(double seconds);
    void PackBag();

private:
    void Confirm(const std::string&, std::function<void()> action) override { action(); }

    void Advance();
    void Dress();
    void SetGems();
    void Learn();
    void Enhance();
    void EnhanceWithAids();
    void BuyGems();
    void BuyEvilGem();
    // Buys what the bag lacks of so many. False when it has fewer afterwards.
    bool Stock(const std::string& id, std::int64_t count);

    Life& life;
    std::optional<partner::Partner> p;
};
