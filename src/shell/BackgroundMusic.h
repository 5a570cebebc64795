#pragma once
#include <string_view>

// The background music. It plays on across scenes, unless the role's settings mute it.
class BackgroundMusic {
public:
    // Starts the music muted, until the role is there.
    static void Prepare();
    static void PlayMusicByName(std::string_view name); // "Normal" or "Battle"
    static void MuteMusic(bool change);                 // applies the player's setting, which `change` toggles first
};
