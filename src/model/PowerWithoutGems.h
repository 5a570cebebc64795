#pragma once

class Equipment;

// The combat power by which pieces are compared. Gems don't count, since they belong to the slot; a piece's `ce` is the
// value when it was last shown, and includes them if it was worn then.
float PowerWithoutGems(const Equipment& piece);
