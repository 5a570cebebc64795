#include "equipment/GemGrid.h"
#include "engine/Controls.h"
#include "engine/Strings.h"
#include "equipment/Price.h"
#include "inventory/ItemSlot.h"
#include "model/Gems.h"
#include "model/NumberFormat.h"

namespace {
// In rows of five: points, the elements' attack, their spars, their defence, the rest.
constexpr int Kinds[GemKinds] = {4,  2,  5,  1,  6,  8,  9,  10, 11, 12, 18, 19, 20,
                                 21, 22, 13, 14, 15, 16, 17, 23, 25, 24, 3,  7};

// "体力宝石" of "九级体力宝石" and of "体力宝石[神]": the page says the level.
std::string KindName(const Item& gem) {
    return std::string(Split(Split(gem.nickName, "[").front(), "级").back());
}
}

void ShowGemGrid(Object& grid, int level, const std::function<void(const Item& gem)>& press) {
    for (int i = 0; i < GemKinds; i++) {
        Object& cell = grid.Child(i);
        const Item* gem = FindGem(Kinds[i], level);
        cell.Show(gem != nullptr);
        if (!gem)
            continue;
        CellLook look = LookOf(*gem);
        double held = Held(gem->nickName);
        look.name = KindName(*gem);
        look.count = held > 0 ? ConvertNum0(held) : "";
        DrawCell(cell, look);
        cell.Get<Button>()->onClick.Set([press, gem] { press(*gem); });
    }
}
