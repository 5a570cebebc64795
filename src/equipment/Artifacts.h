#pragma once
#include "model/ItemNames.h"
#include <array>

// Ten artifacts are activated in order with fragments, or free of charge and in any order with a high VIP score. Once
// the last one is active, they can be strengthened together. The role keeps the active ones in `YY` and the
// strengthening in `sY`, and counts both into its own values.

struct Artifact {
    const char *name, *mark, *effect;
    int fragments;
    double freeAbove; // VIP score
};
extern const std::array<Artifact, 10> Artifacts;

bool IsActive(int artifact);
bool IsFree(int artifact);
bool IsStrengtheningOpen(); // whether the last one is active
// Activates an artifact and saves. If refused, tells the player why and returns false.
bool GetArt(int artifact);

// One more strengthening is allowed as long as no more than this many were done.
int StrengtheningCap();
// The fragments that a strengthening costs after `done` others.
int StrengtheningPrice(int done);
// Strengthen the artifacts once, or as often as the fragments allow, tell the result and save. Both return how often it
// was done.
int StrongArt();
int StrongOneKey();
