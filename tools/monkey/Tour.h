#pragma once

class Tester;

// Presses everything that can be reached, once. Each press is made in a copy of the process, so the next one finds the
// screen and the role as they were, and no way back has to be found.
void Tour(Tester& tester);
