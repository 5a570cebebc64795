/*
 * Switches the background clip, and keeps the role's mute setting, the music and the marker on
 * screen in step.
 */
#include "engine/Music.h"
#include "engine/Scene.h"
#include "server/LoginRole.h"
#include "shell/UIManager.h"

void LoginRole::PlayMusicByName(std::string_view name) {
    if (clip == name)
        return;
    // A name other than "Battle" plays "Normal", so clip may differ from what was asked.
    clip = name == "Battle" ? name : "Normal";
    Music::Play("Music/" + clip);
}

void LoginRole::MuteMusic(bool change) {
    bool& muted = Player::current->log->music;
    if (change)
        muted = !Music::Muted();
    Music::Mute(muted);
    if (change)
        UIManager::instance->SaveGame(false);
    if (Object* marker = Scene::Find("Canvas/MuteBG/Stop"))
        marker->Show(muted);
}

void LoginRole::MUTBG() {
    Music::Mute(true);
}
