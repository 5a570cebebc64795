/*
 * Draws the role's place in its current tier and passes the player's press on to the rules.
 * Refresh works everything out anew from the role: it asks for the step, lights the points through
 * SetInterface and writes the texts, with the long one coming from Status.
 */
#include "progression/Meridians.h"
#include "engine/Numbers.h"
#include "model/QualityColor.h"
#include "progression/Looks.h"
#include "progression/MeridianSteps.h"
#include <limits>

namespace {
const Registered<Meridians> registered{"Meridians"};

// Earlier tiers count in full. In tier 2 at meridian 3 it reads 8 * 2 + 3 - 1 = 18 of 24. When
// finished, the last tier is counted as the current one, and index 9 gives 80/80.
std::string Status(const Player& role, meridians::Step step) {
    using meridians::MeridiansPerTier;
    bool finished = meridians::AllOpen(role);
    int before = MeridiansPerTier * (finished ? meridians::Tiers - 1 : role.mo->jinmai);
    std::string text =
        "已通经脉:" + numbers::Text(before + step.index - 1) + "/" + numbers::Text(before + MeridiansPerTier);
    for (const char* essence : {"力量", "体力", "身法", "耐力"})
        text += "\n" + std::string(essence) + "本质:<color=gold>" + numbers::Fixed(role.Originpoint() * 100, 2) +
                "%</color>";
    if (finished)
        return text;
    std::string herb = meridians::HerbOf(role);
    return text + "\n打通经脉100%成功\n需要" + ColouredName(herb) + ":" + numbers::Text(step.need) + "\n拥有" +
           ColouredName(herb) + ":" + numbers::WholeText(role.bag.Count(herb));
}
}

void Meridians::Start() {
    OnClick("Click", [this] {
        // Refreshed whatever the outcome, since Advance doesn't report whether it did anything.
        meridians::Advance(*Player::current);
        Refresh();
    });
}

void Meridians::Refresh() {
    const Player& role = *Player::current;
    bool finished = meridians::AllOpen(role);
    // The last breakthrough sets the progress back to 0, which would show an empty tier. The
    // largest int lies beyond the last step, so the place comes out as index 9 and everything
    // lights up.
    meridians::Step step = meridians::GetNum(finished ? std::numeric_limits<int>::max() : role.Progress());
    SetInterface(step.index, step.cindex);
    SetText("Tier", finished ? "十阶圆满" : "经脉 · 第" + numbers::Text(role.mo->jinmai) + "阶段");
    SetText("Tip", Status(role, step));

    Show("Price", !step.EndsTier());
    ShowPrice(At("Price"), role, meridians::HerbOf(role), step.need);
    // `finished` has to be asked first, because a finished role's step ends its tier as well.
    SetText("Next", finished          ? "八十条经脉已经全部打通"
                    : step.EndsTier() ? "八脉俱通，进入下一阶段不需要材料"
                                      : "每打通一处，四种本质各+" + numbers::Fixed(step.gain * 100, 2) + "%\n药草" +
                                            meridians::WhereToGetHerb(role));
    Show("Click", !finished);
    SetText("Click", step.EndsTier() ? "进入下一阶段" : "打通经脉");
}

// Index 9 lights all the rows. With index 3 and cindex 2, the seals of rows 1 and 2 are lit with
// all their points, and in row 3 the first two of four points.
void Meridians::SetInterface(int index, int cindex) {
    for (int meridian = 1; meridian <= meridians::MeridiansPerTier; meridian++) {
        Object& row = At("Node_" + numbers::Text(meridian));
        SetChosen(row.At("Seal"), meridian < index);
        for (int point = 1; point <= meridian + 1; point++)
            SetChosen(row.At("Image (" + numbers::Text(point) + ")"),
                      meridian < index || (meridian == index && point <= cindex));
    }
}
