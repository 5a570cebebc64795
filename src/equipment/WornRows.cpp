/*
 * Fills one line of the list per main slot from what rowOf returns for it, and hides the lines
 * without a piece.
 */
#include "equipment/WornRows.h"
#include "engine/Numbers.h"
#include "engine/Object.h"
#include "inventory/ItemSlot.h"

namespace {
void Bind(Object& button, std::function<void()> action) {
    // Test the action before it is moved away; an empty function compares equal to nullptr.
    button.SetInteractable(action != nullptr);
    button.SetOnClick(std::move(action));
}
}

void ShowWornRows(Object& list, const std::function<WornRow(int slot)>& rowOf) {
    bool empty = true;
    for (int slot = 0; slot < MainSlots; slot++) {
        Object& line = list.At("GemItem" + numbers::Text(slot));
        WornRow row = rowOf(slot);
        line.Show(row.piece != nullptr);
        if (!row.piece)
            continue;
        empty = false;
        ShowInSlot(line.At("Cell"), *row.piece);
        line.At("Text").SetText(row.text);
        line.At("Note").SetText(row.note);
        // Read decompose before Bind moves it out of the row.
        line.At("Button").Show(row.decompose != nullptr);
        Bind(line, std::move(row.press));
        Bind(line.At("Button"), std::move(row.decompose));
    }
    list.At("Empty").Show(empty);
}
