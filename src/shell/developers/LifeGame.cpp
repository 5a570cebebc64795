/*
 * Keeps a grid of cell states beside a grid of the objects that show them. Start fills it at
 * random, and a click on "Next" works out a new generation. Both go through ShowMap, which touches
 * only cells that changed.
 */
#include "shell/developers/LifeGame.h"
#include "engine/Random.h"

namespace {
constexpr float CellSize = 5;
const Registered<LifeGame> registered{"LifeGame"};
}

void LifeGame::Start() {
    CreateMap();
    OnClick("Next", [this] { UpdateMap(); });
}

void LifeGame::CreateMap() {
    auto size = static_cast<std::size_t>(mapSize);
    cellDataMap.assign(size, std::vector<int>(size));
    cellObjeMap.assign(size, std::vector<Object*>(size));
    // Only the copy is filled: cellDataMap has to stay dead, so that ShowMap takes each living
    // cell for a change.
    Grid born = cellDataMap;
    for (auto& row : born)
        for (int& cell : row)
            cell = Random::Whole(0, 1);
    ShowMap(born);
}

void LifeGame::UpdateMap() {
    ShowMap(Next(cellDataMap));
}

LifeGame::Grid LifeGame::Next(const Grid& cells) {
    Grid next = cells;
    for (std::size_t y = 0; y < cells.size(); y++)
        for (std::size_t x = 0; x < cells[y].size(); x++) {
            int around = GetCellNumberInPos(cells, static_cast<int>(y), static_cast<int>(x));
            // Reads the old grid and writes the new one, so that cells already worked out don't
            // affect their neighbours.
            next[y][x] = around == 3 || (around == 2 && cells[y][x]);
        }
    return next;
}

// The limits cut the block of nine at the edges, so a corner has three neighbours. One size serves
// both directions: the grid must be square.
int LifeGame::GetCellNumberInPos(const Grid& cells, int y, int x) {
    int size = static_cast<int>(cells.size()), count = 0;
    for (int row = std::max(y - 1, 0); row <= std::min(y + 1, size - 1); row++)
        for (int column = std::max(x - 1, 0); column <= std::min(x + 1, size - 1); column++)
            if (row != y || column != x)
                count += cells[static_cast<std::size_t>(row)][static_cast<std::size_t>(column)];
    return count;
}

void LifeGame::ShowMap(const Grid& cells) {
    for (std::size_t y = 0; y < cells.size(); y++)
        for (std::size_t x = 0; x < cells[y].size(); x++) {
            if (cellDataMap[y][x] == cells[y][x])
                continue;
            cellDataMap[y][x] = cells[y][x];
            Object*& cell = cellObjeMap[y][x];
            if (cells[y][x]) {
                cell = &At("Cells").CreateFrom("Workbench/Cell");
                cell->SetOffset({static_cast<float>(x) * CellSize, static_cast<float>(y) * CellSize});
            } else {
                // A cell that has just died was shown alive before, so its object exists. The
                // pointer is emptied for the next birth.
                std::exchange(cell, nullptr)->Destroy();
            }
        }
}
