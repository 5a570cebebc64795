/*
 * Lets the player pick a stack of element gems and turn its gems into another element one by one.
 * ElementList fills its rows when shown; pressing a row hides the list and passes the gem to
 * ElementPanel. That panel keeps its own copy, and after each press it redraws the counts, whether
 * or not the conversion went through.
 */
#include "equipment/ElementPanel.h"
#include "engine/Numbers.h"
#include "equipment/Price.h"
#include "inventory/ItemSlot.h"
#include "model/Brief.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "progression/Looks.h"
#include "shell/Panel.h"

namespace {
constexpr std::size_t GemsListed = 12;
// In the order of Element, since the index is cast to it.
constexpr const char* ElementNames[ElementCount] = {"金", "木", "水", "火", "土"};

const Registered<ElementPanel> panel{"ElementPanel"};
const Registered<ElementList> list{"ElementList"};

std::string ButtonOf(int element) {
    return "Element" + numbers::Text(element + 1);
}

std::string WithCount(const Item& gem) {
    return GetQualityColor(gem) + "*" + numbers::Text(Held(gem.nickName));
}
}

void ElementList::Shown() {
    auto gems = ConvertibleGems();
    Show("Empty", gems.empty());
    // Rows without a gem are hidden, and gems past the twelfth aren't listed.
    for (std::size_t index = 0; index < GemsListed; index++) {
        Object& entry = At("Gem" + std::to_string(index));
        entry.Show(index < gems.size());
        if (index >= gems.size())
            continue;
        entry.SetText(GetQualityColor(*gems[index]));
        entry.At("Count").SetText("×" + QuantityText(gems[index]->Count()));
        // The handler outlives the local vector, so it holds the shared pointer itself and not an
        // index.
        entry.SetOnClick([this, gem = gems[index]] {
            node.Hide();
            OnCanvas("DragPanel2/ChangeStone").Get<ElementPanel>()->ChangeStone(*gem);
        });
    }
}

void ElementPanel::Start() {
    for (int element = 0; element < ElementCount; element++)
        OnClick(ButtonOf(element), [this, element] {
            ConvertGem(gem, static_cast<Element>(element));
            Fill();
        });
}

void ElementPanel::ChangeStone(const Item& chosen) {
    gem = chosen;
    Fill();
    node.Show();
}

void ElementPanel::Fill() {
    SetText("Title", WithCount(gem));
    ShowPrice(At("Price"), *Player::current, ElementCharm, 1);
    for (int element = 0; element < ElementCount; element++) {
        Object& button = At(ButtonOf(element));
        const Item* twin = TwinOf(gem, static_cast<Element>(element));
        button.At("Title").SetText(std::string("转换为") + ElementNames[element] + "属性");
        // Without a twin the note stays blank, but the button still works and ConvertGem tells the
        // player why it refuses.
        button.At("Note").SetText(twin ? WithCount(*twin) : "");
        DrawCell(button.At("Cell"), {.mark = ElementNames[element], .quality = LookOf(gem).quality});
    }
}
