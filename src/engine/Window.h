#pragma once

// Plays the game in its window until it quits.
class Window {
public:
    static void Play();
};
