#include "engine/Music.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Resources.h"
#include <SDL.h>
#include <SDL_mixer.h>
#include <memory>

namespace {

struct Free {
    void operator()(Mix_Music* clip) const { Mix_FreeMusic(clip); }
};

std::unique_ptr<Mix_Music, Free> playing;
bool muted = false;

// Opens the sound device at the first call. A machine without one plays in silence.
bool HasDevice() {
    static const bool has = [] {
        if (Application::Setting("sound", "on") != "on")
            return false;
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
            Mix_OpenAudio(MIX_DEFAULT_FREQUENCY, MIX_DEFAULT_FORMAT, MIX_DEFAULT_CHANNELS, 2048) == 0)
            return true;
        Log::Info(std::string("no sound: ") + SDL_GetError());
        return false;
    }();
    return has;
}

}

void Music::Play(std::string_view clip) {
    if (!HasDevice())
        return;
    playing.reset(Mix_LoadMUS(Resources::File(clip).c_str()));
    if (!playing) {
        Log::Error("the music " + std::string(clip) + " can't be played: " + SDL_GetError());
        return;
    }
    Mix_PlayMusic(playing.get(), -1);
    Mute(muted);
}

void Music::Mute(bool nowMuted) {
    muted = nowMuted;
    if (playing)
        muted ? Mix_PauseMusic() : Mix_ResumeMusic();
}

bool Music::IsMuted() {
    return muted;
}
