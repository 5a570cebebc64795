#pragma once
#include "engine/Component.h"

// The role's page of its meridians: eight rows of points that light up one by one.
class Meridians : public Component {
public:
    void Start() override;
    void Shown() override { Refresh(); }

private:
    void Refresh();
    // Lights all meridians before that one, and so many of its own points.
    void SetInterface(int index, int cindex);
};
