#pragma once
#include "engine/Component.h"
#include <vector>

// Conway's Game of Life, to test how the engine copes with thousands of objects that come and go.
class LifeGame : public Component {
public:
    using Grid = std::vector<std::vector<int>>; // 1 is alive

    int mapSize = 100;

    void Start() override;
    void UpdateMap(); // shows the next generation

    static Grid Next(const Grid& cells);
    static int GetCellNumberInPos(const Grid& cells, int y, int x); // counts living neighbours

private:
    void CreateMap();
    void ShowMap(const Grid& cells);

    Grid cellDataMap;
    std::vector<std::vector<Object*>> cellObjeMap;
};
