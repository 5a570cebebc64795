#pragma once
#include "shell/LivePanel.h"

// The role's page of its meridians: eight rows of points that light up one by one.
class Meridians : public LivePanel {
public:
    void Start() override;

private:
    void Fill() override { Refresh(); }
    void Refresh();
    // Lights all meridians before that one, and so many of its own points.
    void SetInterface(int index, int cindex);
};
