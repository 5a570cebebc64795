#pragma once
#include "shell/MarkerComponents.h"

// The book of VIP gifts: a page for the first recharge, one for each level up to 12, then the month cards and the
// tycoon's pack.
class VIPViewPanel : public ClosesWithTab {
public:
    static constexpr int GoldPage = 13, DiamondPage = 14, TycoonPage = 15;

    void Start() override;
    void Shown() override { ShowVIP(cvip); }
    // Opens the book at that page.
    void ShowVIP(int page);

private:
    void ShowGiftPage();
    void ShowCardPage();
    void ShowTycoonPage();
    void LabelArrows();
    void BuyMore();

    int cvip = 0; // the page; it stays while the book is closed
};

// Fills the vip-progress.xml of a window.
void ShowVipProgress(Object& window);
