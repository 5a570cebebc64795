#pragma once
#include "shell/Panel.h"

// The outer city's two pages of frames, each around the role's own portrait.
class IconsideList : public Panel {
public:
    void Start() override;
    void Shown() override;
    void RoleChanged(bool details) override;

    // Page 1 or 2; also before the panel is shown.
    void OpenPage(int page);

private:
    void Fill();
    int IdAt(int place) const;

    int iconstate = 1; // the page
};
