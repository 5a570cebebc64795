#pragma once
#include "shell/LivePanel.h"

// The outer city's two pages of frames, each around the role's own portrait.
class IconsideList : public LivePanel {
public:
    void Start() override;
    void Shown() override;

    // Opens page 1 or 2. Works before the panel is shown, too.
    void OpenPage(int page);

private:
    void Fill() override;
    int IdAt(int place) const;

    int iconstate = 1; // the open page
};
