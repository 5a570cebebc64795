/*
 * Answers a request to see the achievements with a tip that they are still being developed.
 */
#include "progression/Achievement.h"
#include "model/World.h"

namespace {
const Registered<Achievement> registered{"Achievement"};
}

void Achievement::ShowAchievement(int) {
    Game().ShowTip("正在开发中");
}
