#pragma once
#include <string_view>

// The music plays on across the scenes, as far as the role's settings allow it.
class BackgroundMusic {
public:
    // Silent until the role is there.
    static void Prepare();
    static void PlayMusicByName(std::string_view name); // "Normal" or "Battle"
    static void MuteMusic(bool change);                 // switches it, or only applies the player's setting
};
