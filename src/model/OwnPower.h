#pragma once

class Equipment;

// What pieces are compared by. Gems belong to the slot, so they don't count; a piece's `ce` is only what was last
// shown of it, and holds them if it was worn then.
float OwnPower(const Equipment& piece);
