#pragma once
#include "equipment/Inscription.h"
#include "equipment/UpgradePage.h"

// Inscribes a worn piece level by level.
class InscriptionPage : public UpgradePage {
public:
    void Start() override;

private:
    std::string Refusal(const Equipment& shown) const override { return InscriptionRefusal(shown); }
    void Begin() override;
    void ShowPrice() override;

    void Step();
};
