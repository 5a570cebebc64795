/*
 * Draws the board of nine cells and its prizes, and passes the three buttons on to the grid. The
 * grid knows which cells are open, while prizes and daily counts are read from the current role.
 * After each button, ShowBoard rebuilds the whole page from both, so no display state has to be
 * kept in step; only the colours belong to the page itself.
 */
#include "challenges/NineFront.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "inventory/ItemSlot.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "progression/Looks.h"
#include <algorithm>

namespace {
// The marks of the nine palaces, row by row.
constexpr std::array Palaces{"巽", "离", "坤", "震", "中", "兑", "艮", "坎", "乾"};
constexpr std::array<Color, NineGrid::Cells> Colors{{{255, 242, 207},
                                                     {255, 208, 96},
                                                     {255, 170, 140},
                                                     {154, 240, 166},
                                                     {160, 242, 244},
                                                     {157, 204, 255},
                                                     {244, 176, 244},
                                                     {255, 245, 154},
                                                     {255, 178, 220}}};
constexpr Color Closed{93, 107, 112};
constexpr float Won = 0.45f; // opacity of a prize that has been paid

const Registered<NineFront> registered{"NineFront"};
}

void NineFront::Start() {
    // Shuffled once here and not on a reset, so a cell has the same colour in every round.
    colorlist = Colors;
    std::ranges::shuffle(colorlist, Random::Dice());
    // `action` is generic because LuckNine returns a bool and the others return nothing. The board
    // is redrawn after a refused move as well, since a refused reset still changes the day's
    // count.
    auto wire = [this](const char* button, auto action) {
        OnClick(button, [this, action] {
            (grid.*action)(*Player::current);
            ShowBoard();
        });
    };
    wire("Luck", &NineGrid::LuckNine);
    wire("Luck100", &NineGrid::Luck100);
    wire("Reset", &NineGrid::ResetGame);
}

void NineFront::Shown() {
    // ShowPrizes lists what the role has, so a role without prizes must get them first.
    NineGrid::Init(*Player::current);
    ShowBoard();
}

void NineFront::ShowBoard() {
    const auto& opened = grid.Opened();
    for (std::size_t i = 0; i < Palaces.size(); i++) {
        Object& cube = At("NineFront/Cube" + std::to_string(i + 1));
        // Cells count from 1, and `opened` keeps the order of opening, so the place in it gives
        // the star. When 5 and then 2 were opened, cell 5 shows 1 and cell 2 shows 2.
        auto place = std::ranges::find(opened, static_cast<int>(i + 1));
        bool open = place != opened.end();
        SetChosen(cube, open);
        cube.At("Mark").SetText(Palaces[i]);
        cube.At("Mark").Get<Text>()->SetColor(open ? colorlist[i] : Closed);
        cube.At("Star").SetText(open ? std::to_string(place - opened.begin() + 1) + "星" : "");
    }
    ShowPrizes();

    const Active& day = Player::current->activity;
    // The count falls below zero when a reset goes past the limit. The player sees 0 then, and the
    // price line tells that plays are over for the day.
    SetText("Reset/Limit", "剩余重置次数:" + numbers::Text(std::max(day.maxnineCount, 0)));
    SetText("Price", day.maxnineCount < 0 ? "今日不能再破阵，签到后恢复"
                     : day.ninefrontfreencount >= 1
                         ? "重置换一批奖励，还有" + numbers::Text(day.ninefrontfreencount) + "次免费"
                     : day.maxnineCount == 0 ? GreenOrRed("再按重置，今日就不能破阵了", false)
                                             : "重置换一批奖励，每次" + ConvertNum0(NineGrid::ResetPrice) + "元宝");
    for (const char* play : {"Luck", "Luck100"})
        At(play).SetInteractable(!grid.IsCleared());
}

void NineFront::ShowPrizes() {
    const auto& prizes = Player::current->activity.ninereward;
    for (std::size_t i = 0; i < prizes.size(); i++) {
        std::string star = std::to_string(i + 1);
        Object &slot = At("NineFrontReward/Slot" + star), &text = At("NineFrontReward/Text" + star);
        if (auto item = GetItem(prizes[i], ByName))
            ShowInSlot(slot, *item);
        text.SetText(star + "星\n" + ColouredName(prizes[i]));
        // Prizes are paid from the front, so with three cells open the first three are faded.
        for (Object* part : {&slot, &text})
            part->SetAlpha(i < grid.Opened().size() ? Won : 1);
    }
}
