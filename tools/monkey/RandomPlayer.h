#pragma once

class Tester;

// Presses and types at random, the rarely used controls first, between restarts, windfalls and moves of the clock.
// Whatever the role has when the game is killed, it must still have at the next start.
void PlayAtRandom(Tester& tester);
