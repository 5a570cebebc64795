#include "engine/Clock.h"
#include "engine/Scene.h"
#include "persistence/PlayerInfo.h"
#include "server/LoginRole.h"

// Stand-ins until the server's side is there: the game starts from the local save, without a login. Each goes when the
// real one comes.

void LoginRole::Start() {
    instance = this;
    PlayerInfo::ReadGame(true);
    PlayMusicByName("Normal");
    SetTime(1'700'000'000);
    Scene::Load("Start 2");
}

void LoginRole::Destroyed() {
    if (instance == this)
        instance = nullptr;
}

void LoginRole::SetTime(int time) {
    ttttttime = time;
    nowtime = DateTime::InChina(time);
}

void LoginRole::GetTime(int, bool) {}

void LoginRole::getDATA(Player& role) const {
    role.id = std::to_string(pdd.roleId);
}

int LoginRole::Merge(int area) {
    return area;
}

void LoginRole::ResetGame() {}

Task LoginRole::UpdateRoleIEnumerator(std::string, std::string, std::string, bool) {
    co_return;
}

Task LoginRole::GetRoleInfoRead() {
    co_return;
}
