#pragma once
#include "shell/LivePanel.h"

// The outer city's page of the spirit infusions, a row for each set of god pieces.
class SzZhuling : public LivePanel {
public:
    void Start() override;

private:
    Object& RowOf(int tier);
    void Fill() override;
};
