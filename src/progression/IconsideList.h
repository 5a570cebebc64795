#pragma once
#include "shell/LivePanel.h"

// The outer city's two pages of frames, each around the role's own portrait.
class IconsideList : public LivePanel {
public:
    void Start() override;
    void Shown() override;

    // Page 1 or 2; also before the panel is shown.
    void OpenPage(int page);

private:
    void Fill() override;
    int IdAt(int place) const;

    int iconstate = 1; // the page
};
