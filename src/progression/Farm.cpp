#include "progression/Farm.h"
#include "shell/ItemCell.h"

namespace {
constexpr int Tilled = 12; // the colour of a plot that is open

const Registered<Farm> registered{"Farm"};
}

void Farm::Start() {
    for (int plot = 0; plot < LandCount; plot++)
        DrawCell(At("Land").Child(plot), {.mark = "田", .quality = Tilled});
}
