#include "engine/Application.h"
#include "engine/Numbers.h"
#include "engine/Scene.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"
#include "server/LoginRole.h"
#include "shell/Setting.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"

TaskOf<bool> LoginRole::Upload(std::string v1, std::string v2, std::string v3, bool quiet) {
    PGSave save;
    save.playerData1 = std::move(v1);
    save.playerData2 = std::move(v2);
    save.playerData3 = std::move(v3);
    save.notice = NOC;
    if (Player::current) {
        save.version = Player::current->nickName;
        save.reCloud = numbers::Text(Player::current->level);
    }
    save.reward = Application::Version() + PlatformName();
    save.readNum = ttttttime > 0 ? numbers::Text(ttttttime) : "";

    UpRole envelope;
    envelope.update = ToJson(save);
    envelope.account = pdd.account;
    envelope.token = token;
    auto answer = co_await Ask("update", ToJson(envelope), quiet ? By::Game : By::Player);
    if (!answer)
        co_return false;
    PCode reply;
    FromJson(*answer, reply);
    co_return Taken(reply, "EEE");
}

Task LoginRole::UpdateRoleIEnumerator(std::string v1, std::string v2, std::string v3, bool quiet) {
    bool stored = co_await Upload(std::move(v1), std::move(v2), std::move(v3), quiet);
    if (!stored || quiet || !UIManager::instance)
        co_return;
    // pending: GangJoin::clound
    Setting* panel = UIManager::instance->node.At("TopPanel/SettingPanel").Get<Setting>();
    if (panel && panel->previousExitState == "SaveToCloud") {
        panel->previousExitState.clear();
        World::Current().ShowTip("保存成功");
    }
}

Task LoginRole::GetRoleInfoRead() {
    Notice reads;
    FromJson(NOC, reads);
    if (!reads.MayRead())
        co_return World::Current().ShowTip(NoReadsLeft);
    auto answer = co_await Ask("login", ToJson(pdd));
    PGData reply;
    if (!answer || answer->size() < ShortestReply || !FromJson(*answer, reply) || reply.code != 200)
        co_return;
    token = reply.token;
    reads = {};
    FromJson(reply.roleInfo.notice, reads);
    if (!reads.MayRead())
        co_return World::Current().ShowTip(NoReadsLeft);
    if (!Unpack<Player>(reply.roleInfo.playerData1))
        co_return World::Current().ShowTip("-服务器存档不存在");
    // Nothing of this run may reach the save file any more.
    UIManager::save = false;
    Setting::cloud = true;
    Scene::Load("Start");
    co_await NextFrame();
    co_await LoginIEnumerator();
}

Task LoginRole::GetRoleInfoIEnumerator(std::string roleId) {
    PPR request;
    request.token = token;
    request.roleId = numbers::ParseInt(roleId);
    auto answer = co_await Ask("getRole", ToJson(request));
    if (!answer)
        co_return;
    PlayerData stored;
    FromJson(*answer, stored);
    TakeTime(stored.time);
    auto role = Unpack<Player>(stored.playerData1);
    if (!role)
        World::Current().ShowTip("该玩家没有在服务器存档");
    pl = role ? std::make_shared<Player>(std::move(*role)) : nullptr;
}

void LoginRole::ResetGame() {
    Run(ResetGameIE());
}

Task LoginRole::ResetGameIE() {
    UIManager::instance->PanelState(true);
    Player::current->reset = true;
    World::Current().SaveGame(false);
    World::Current().ShowTip("清除数据完毕，3秒钟后退出游戏");
    co_await RealSeconds(3);
    ZederAvar::instance->BtnQuitClick(false);
}
