/*
 * Writes a ranking place and styles it: 2 gets "medal medal2", 4 only "medal".
 */
#include "shell/Medal.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Object.h"

void ShowMedal(Object& text, int place) {
    constexpr int Medals = 3;
    std::string number = numbers::Text(place);
    text.SetText(number);
    Layouter::SetStyles(text, place <= Medals ? "medal medal" + number : "medal");
}
