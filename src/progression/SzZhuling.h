#pragma once
#include "shell/Panel.h"

// The outer city's page of the spirit infusions, a row for each set of god pieces.
class SzZhuling : public Panel {
public:
    void Start() override;
    void Shown() override { Fill(); }
    void RoleChanged(bool details) override;

private:
    Object& RowOf(int tier);
    void Fill();
};
