#pragma once

// The quick tools.
class DragUI {
public:
    // Fills the role's energy with foods of the bag, the largest first, as far as they fit. With `sure` it asks before.
    // Returns the energy they give.
    static float QuickEatSure1(bool sure);
};
