#pragma once

// Puts the current role, a late one, in the midst of everything, so that the buttons of later steps are there: it wears
// god pieces, is in the immortal realm and at a breakthrough, has entered the melee, and gathers; its partner wears
// pieces with gems.
void MakeVeteran();
