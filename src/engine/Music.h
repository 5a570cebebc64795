#pragma once
#include <string_view>

// The one clip that plays in the background, over and over.
class Music {
public:
    static void Play(std::string_view clip); // from its start: "Music/Normal"
    static void Mute(bool muted);
    static bool IsMuted();
};
