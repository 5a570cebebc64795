#pragma once
#include "shell/MarkerComponents.h"
#include "shop/MonthlyRecharge.h"

// The window "Activity": the monthly recharge activity, a list of pages. A page is a child of "Node" with a button
// "Return"; those of the guild and the membership bring their own components.
class NewActive : public ClosesWithTab {
public:
    void Start() override;
    void RoleChanged(bool details) override; // also by a purchase on one of its pages
    // Opens the list, or says that this month's season is over.
    void EnterNewAct();

private:
    void Open(int page);
    void ReturnBack();
    void ShowPurse();
    void ShowOffers();
    void ShowMilestones();
    void ShowMoneyPacks(int page, std::span<const MoneyPack> packs);
    void ShowIngotPacks();
    void OfferPack(const MoneyPack& pack);
    void OfferPack(const IngotPack& pack, const std::string& name);

    Object& Page(int page);
    Object& Card(int page, int place); // from 1
};
