/*
 * Maps slot and heart numbers to the role's separate fields, and marks heart methods as learnt.
 */
#include "model/BasePlayer.h"
#include "engine/Numbers.h"
#include "engine/RecordCode.h"
#include "model/World.h"

LARGE_RECORD_CODE(BasePlayer)

Equipment* BasePlayer::PieceInSlot(int slot) const {
    return slot >= 0 && slot < std::ssize(equipmentlist) ? equipmentlist[slot].get() : nullptr;
}

std::span<Item> BasePlayer::HoleList(int slot) {
    // Slot 12 can hold a piece but has no gem holes, so it gets an empty span.
    Holes* lists[] = {&E1hole, &E2hole, &E3hole, &E4hole,  &E5hole,  &E6hole,
                      &E7hole, &E8hole, &E9hole, &E10hole, &E11hole, &E12hole};
    if (slot < 0 || slot >= static_cast<int>(std::size(lists)))
        return {};
    return *lists[slot];
}

Heart& BasePlayer::HeartAt(int index) {
    Heart* hearts[] = {&heart1, &heart2, &heart3, &heart4, &heart5, &heart6, &heart7, &heart8, &heart9};
    // Heart numbers start at 1, so callers must pass 1 to 9.
    return *hearts[index - 1];
}

bool BasePlayer::LearnHeart(Heart& heart, bool check) {
    if (level < heart.learnLevel) {
        Game().ShowTip("需要" + numbers::Text(heart.learnLevel) + "级才能学习");
        return false;
    }
    if (heart.use) {
        Game().ShowTip("你已经学会了此心法无需再学习");
        return false;
    }
    // A mere check shows the same tips but leaves the heart unlearnt.
    if (!check)
        heart.use = true;
    return true;
}
