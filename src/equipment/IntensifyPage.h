#pragma once
#include "equipment/Intensify.h"
#include "equipment/UpgradePage.h"
#include <optional>

// Intensifies a worn piece try by try, with a scroll or a charm if the player chooses one.
class IntensifyPage : public UpgradePage {
public:
    void Start() override;

private:
    std::string Refusal(const Equipment& shown) const override { return IntensifyRefusal(shown); }
    void Begin() override;
    void ShowPrice() override;

    void UpdateIntensifySituation();
    void OfferAids();
    void ChooseAid(std::string aid);

    std::optional<Intensifying> work;
};
