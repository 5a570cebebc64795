#pragma once

// What the divine beast adds to a role above a level, before its essence counts.
struct BeastBand {
    float above;
    float attack, defence, hp;
};

const BeastBand& BeastBandAt(float level);
// The band's values as they count with so much of the beast's essence in the bag.
BeastBand BeastGift(float level, float essence);
