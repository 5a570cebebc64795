#pragma once
#include "challenges/NineGrid.h"
#include "engine/Component.h"
#include <array>

// The activity 九宫迷阵: the nine cells, and the prizes in the order they are won.
class NineFront : public Component {
public:
    void Start() override;
    void Shown() override;

private:
    void ShowBoard();
    void ShowPrizes();

    NineGrid grid;
    std::array<Color, NineGrid::Cells> colorlist; // of the open cells
};
