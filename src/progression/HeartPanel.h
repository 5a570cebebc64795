#pragma once
#include "shell/LivePanel.h"

class Heart;

// The role's page of the nine heart methods, and the window in which one of them is raised.
class HeartPanel : public LivePanel {
public:
    void Start() override;
    void Hidden() override;

    // Opens the window of heart 1 to 9.
    void ShowHeart(int index);

private:
    Object& Window();
    Heart& Opened() const;
    void Fill() override;
    void FillList();
    void FillWindow();
    void ChooseStep(int levels);
    void Learn();
    bool SpendPress();

    int opened = 1;
    int lvv = 1; // how many levels a press raises the heart

    // Each press saves the game, so only a few are allowed in a second.
    int limitlvskill = 0; // presses left in `countedSecond`
    int countedSecond = -1;
};
