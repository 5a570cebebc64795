#include "engine/Music.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Resources.h"
#include <SDL.h>
#include <SDL_mixer.h>
#include <memory>
#include <utility>

namespace {

struct Free {
    void operator()(Mix_Music* clip) const { Mix_FreeMusic(clip); }
};

std::string wanted; // a clip
std::unique_ptr<Mix_Music, Free> playing;
bool muted = false;

// Closes the sound device. Open, it would keep the sound card awake even for silence.
void Stop() {
    playing.reset();
    Mix_CloseAudio();
    if (SDL_WasInit(SDL_INIT_AUDIO)) // or SDL would end the window's events, which it counts along with the sound
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// Opens the sound device if need be. A machine without one plays in silence.
bool HasDevice() {
    static bool has = Application::Setting("sound", "on") == "on";
    if (!has || Mix_QuerySpec(nullptr, nullptr, nullptr))
        return has;
    has = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
          Mix_OpenAudio(MIX_DEFAULT_FREQUENCY, MIX_DEFAULT_FORMAT, MIX_DEFAULT_CHANNELS, 2048) == 0;
    if (!has) {
        Log::Info(std::string("no sound: ") + SDL_GetError());
        Stop(); // or SDL would look for a new device all day
    }
    return has;
}

void Start() {
    if (wanted.empty() || !HasDevice())
        return;
    playing.reset(Mix_LoadMUS(Resources::File(wanted).c_str()));
    if (playing)
        Mix_PlayMusic(playing.get(), -1);
    else
        Log::Error("the music " + wanted + " can't be played: " + SDL_GetError());
}

}

void Music::Play(std::string_view clip) {
    wanted = clip;
    if (!muted)
        Start();
}

void Music::Mute(bool nowMuted) {
    if (std::exchange(muted, nowMuted) != nowMuted)
        muted ? Stop() : Start();
}

bool Music::IsMuted() {
    return muted;
}
