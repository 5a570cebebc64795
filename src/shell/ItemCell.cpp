/*
 * Draws item cells by choosing a style for the edge and then writing the texts; parts that a cell
 * lacks are skipped.
 */
#include "shell/ItemCell.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Object.h"

namespace {
constexpr int LastQuality = 20;

void Write(Object& cell, const CellLook& look) {
    // Empty texts are written too, so a reused cell keeps nothing of its last item.
    for (auto [part, text] :
         {std::pair{"Mark", &look.mark}, {"Name", &look.name}, {"Count", &look.count}, {"Upgrade", &look.corner}})
        if (Object* place = cell.Find(part))
            place->SetText(*text);
}
}

void DrawCell(Object& cell, const CellLook& look) {
    // Quality 5 gives "slot quality5"; 0 or 21 gives plain "slot".
    bool coloured = look.quality >= 1 && look.quality <= LastQuality;
    Layouter::SetStyles(cell, coloured ? "slot quality" + numbers::Text(look.quality) : "slot");
    Write(cell, look);
}

void DrawEmptyCell(Object& cell, const std::string& mark) {
    Layouter::SetStyles(cell, "slot empty");
    Write(cell, {.mark = mark, .name = "空"});
}
