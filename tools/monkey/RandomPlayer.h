#pragma once

class Tester;

// Presses and types at random, the rarely used controls first, between restarts, windfalls and moves of the clock.
// What the role has when the game is quit it must have at the next start.
void PlayAtRandom(Tester& tester);
