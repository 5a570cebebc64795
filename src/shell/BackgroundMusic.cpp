/*
 * Chooses the clip that plays and applies the role's mute setting. The clip's name is remembered,
 * so asking for the current one again doesn't restart it.
 */
#include "shell/BackgroundMusic.h"
#include "engine/Music.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/Panel.h"

namespace {
std::string clip;
}

void BackgroundMusic::Prepare() {
    Music::Mute(true);
    // Without this, "Normal" wouldn't start if it was the last clip.
    clip.clear();
    PlayMusicByName("Normal");
}

void BackgroundMusic::PlayMusicByName(std::string_view name) {
    if (clip == name)
        return;
    clip = name == "Battle" ? name : "Normal";
    Music::Play("Music/" + clip);
}

void BackgroundMusic::MuteMusic(bool change) {
    // A reference into the role's log, so the toggle below is what SaveGame stores.
    bool& muted = Player::current->log->music;
    if (change)
        muted = !Music::IsMuted();
    Music::Mute(muted);
    if (change)
        Game().SaveGame(false);
    OnCanvas("MuteBG/Stop").Show(muted);
}
