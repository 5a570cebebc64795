#pragma once
#include "shell/MarkerComponents.h"
#include <string>

struct PayProduct;

// The window "VipPan": amounts and beginners' packs for money.
class PayPanel : public ClosesWithTab {
public:
    // The notice's words on payment. On iOS they replace the window, unless they say that payment is open.
    static inline std::string payTip;

    void Enter() override;
    void Shown() override;

private:
    void InitPayBtn();
    void PressTopButton();
    void ShowProgress();
    void ShowGift(bool amounts);  // the amounts, or else the beginners' packs
    void ShowVIPGift(int amount); // what that amount brings
    void ViewVIP(int page);
    void OfferOnce(const PayProduct& pack, const std::string& promise);
    void Buy(const std::string& product);
};
