#pragma once
#include "shell/LivePanel.h"

// The role's page of its meridians: eight rows of points that light up one by one.
class Meridians : public LivePanel {
public:
    void Start() override;

private:
    void Fill() override { Refresh(); }
    void Refresh();
    // Lights all meridians before number `index`, and the first `cindex` points of number `index`.
    void SetInterface(int index, int cindex);
};
