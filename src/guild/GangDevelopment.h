#pragma once
#include "guild/Buildings.h"
#include "guild/Donations.h"
#include "guild/GangPage.h"

// The guild's buildings: masters raise them, members fill the treasury that pays for it.
class GangDevelopment : public GangPage {
public:
    void Start() override;
    void Shown() override;
    void Fill(const Gang& gang) override;

private:
    void UseText(const Gang& gang); // all about the chosen building

    void UpgradeEvent();
    static Task UpgradeReduce(const Building& building);

    void DonateEvent();
    void ShowAmounts(bool shown);
    void DonateSure(const DonationStep& step);
    static Task GiftReduce(Donation donation);

    const Building* select = &Buildings().front();
    bool nogold = false; // after one refusal no building can be raised until the next start
};
