#pragma once
#include "equipment/Inlay.h"
#include "equipment/UpgradePage.h"

// The four holes of a worn piece's slot, and the gems of the bag that fit them. Each change leads back to the details.
class InlayPage : public UpgradePage {
public:
    void Start() override;

private:
    std::string Refusal(const Equipment& shown) const override { return InlayRefusal(shown); }
    void Begin() override;

    void UpdateHole();
    void OfferGems();
    void ShowGems(int wanted);
    void Removed(bool done, const char* tip);

    int page = 0;
};
