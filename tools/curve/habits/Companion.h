#pragma once
#include "partner/Partner.h"
#include "tools/curve/Simulation.h"

// How the patient player treats his partner. It fights by itself while the game runs; he looks in whenever he sits
// down.
class Companion : partner::PartnerWorld {
public:
    explicit Companion(Simulation& simulation) : simulation(simulation) {}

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
    // Buys as many of the item as the bag lacks to hold `count`. Returns false when it still holds fewer.
    bool Stock(const std::string& id, std::int64_t count);

    Simulation& simulation;
    std::optional<partner::Partner> p;
};
