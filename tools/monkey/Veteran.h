#pragma once

// Puts a late role that plays in the midst of everything, so that the buttons of later steps are there: it wears god
// pieces and stands in the immortal realm, at a breakthrough; it has entered the melee and gathers; its partner is
// dressed and set with gems.
void MakeVeteran();
