#pragma once
#include "model/ItemNames.h"
#include <array>
#include <string>

// Ten artifacts are woken one after the other with fragments, or for nothing by a high VIP score. With the last one
// awake they are strengthened together. The role keeps both in `YY` and `sY`, and counts them into its own values.

struct Artifact {
    const char *name, *mark, *effect;
    int fragments;
    double freeAbove; // VIP score
};
extern const std::array<Artifact, 10> Artifacts;

bool IsActive(int artifact);
bool IsFree(int artifact);
bool AllowsStrengthening(); // the last one is active
// Activates one and saves. False when it was refused; the player knows why.
bool GetArt(int artifact);

// The count up to which one more strengthening is allowed, and the fragments that the one after so many takes.
int StrengtheningCap();
int StrengtheningPrice(int done);
// Strengthens once, or as often as the fragments allow, tells the result and saves. They answer how often it was.
int StrongArt();
int StrongOneKey();
