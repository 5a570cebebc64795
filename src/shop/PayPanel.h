#pragma once
#include "shell/Marks.h"
#include <string>

struct PayProduct;

// The window "VipPan": amounts and beginners' packs for money.
class PayPanel : public ClosesWithTab {
public:
    // On iOS the notice says whether payment is open, and this in place of the window when it isn't.
    static inline std::string payTip;

    void Enter() override;
    void Shown() override;

private:
    void InitPayBtn();
    void PressTopButton();
    void ShowProgress();
    void ShowGift(bool amounts);  // or the beginners' packs
    void ShowVIPGift(int amount); // what it brings
    void ViewVIP(int page);
    void OfferOnce(const PayProduct& pack, const std::string& promise);
    void Buy(const std::string& product);
};
