#pragma once

// The values that the divine beast adds to a role above a level, before its essence counts.
struct BeastBand {
    float above;
    float attack, defence, hp;
};

const BeastBand& BeastBandAt(float level);
// The values that the beast adds at a level, increased by its essence in the bag.
BeastBand BeastGift(float level, float essence);
