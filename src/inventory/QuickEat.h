#pragma once

// Fills the role's energy with foods of the bag, the largest first, as far as they fit. With `sure` it asks before.
// Returns the energy they give.
float QuickEatSure1(bool sure);
