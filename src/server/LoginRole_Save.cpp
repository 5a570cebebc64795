/*
 * Uploads the save, fetches the server's copy in its place, looks up another role and wipes this
 * one. Upload sends and sorts the outcome, and UpdateRoleIEnumerator decides who hears of it.
 * GetRoleInfoRead checks that a copy may be read and exists before it stops the running game;
 * LogInForTheCopy then logs in with cloud set, which makes ChooseSave take that copy.
 */
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Scene.h"
#include "engine/Strings.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"
#include "persistence/PlayerInfo.h"
#include "server/LoginRole.h"
#include "server/Untrusted.h"

namespace {
// Names the partner's bag, since only that has no limit.
constexpr auto TooManyPieces = "存档太大，服务器收不下：伙伴背包里的装备太多了\n在 伙伴》背包》分解 清理之后就能上传";
}

TaskOf<LoginRole::UploadResult> LoginRole::Upload(std::string role, std::string equipment, std::string bag) {
    PGSave save;
    save.playerData1 = std::move(role);
    save.playerData2 = std::move(equipment);
    save.playerData3 = std::move(bag);
    save.notice = NOC;
    if (Player::current) {
        save.version = Player::current->nickName;
        save.reCloud = numbers::Text(Player::current->level);
    }
    save.reward = Application::Version() + PlatformName();
    // Left empty until a server time is known.
    save.readNum = ttttttime > 0 ? numbers::Text(ttttttime) : "";

    UpRole envelope;
    envelope.update = ToJson(save);
    envelope.account = pdd.account;
    envelope.token = token;
    HttpReply answer = co_await Post("update", ToJson(envelope));
    PCode reply;
    FromJson(answer.text, reply);
    // Tested before the general error, so that an oversized save gets its own advice. offline
    // keeps its earlier value here.
    if (answer.status == TooLarge || Contains(reply.message, "过大"))
        co_return {.hindrance = TooManyPieces};
    offline = !answer.error.empty();
    // "No network\nTry again" becomes "No network"; a text without a line break stays whole.
    if (offline) // without its advice to try again
        co_return {.hindrance = answer.error.substr(0, answer.error.find('\n'))};
    co_return {.taken = CheckAccepted(reply, "EEE")};
}

Task LoginRole::UpdateRoleIEnumerator(std::string v1, std::string v2, std::string v3, By by) {
    UploadResult result = co_await Upload(std::move(v1), std::move(v2), std::move(v3));
    // Once an upload succeeds, a hindrance that comes back later is told anew.
    if (result.taken)
        toldHindrances.clear();
    if (by == By::Player)
        Game().Uploaded(result.taken);
    if (result.hindrance.empty() || !onHindrance)
        co_return;
    // The insertion comes first, so what the player was told on request isn't repeated by the
    // game's own uploads.
    if (toldHindrances.insert(result.hindrance).second || by == By::Player)
        onHindrance(result.hindrance);
}

Task LoginRole::GetRoleInfoRead() {
    Notice reads;
    FromJson(NOC, reads);
    if (!reads.MayRead())
        co_return Game().ShowTip(NoReadsLeft);
    auto answer = co_await Ask("login", ToJson(pdd));
    PGData reply;
    if (!answer || answer->size() < ShortestReply || !FromJson(*answer, reply))
        co_return;
    if (reply.code != 200)
        co_return Game().ShowTip(reply.message);
    token = reply.token;
    // Emptied first, so that no count from the old notice survives if the server's lacks it.
    reads = {};
    FromJson(reply.roleInfo.notice, reads);
    if (!reads.MayRead())
        co_return Game().ShowTip(NoReadsLeft);
    if (!CopyIn(reply))
        co_return Game().ShowTip("-服务器存档不存在");
    if (stopping)
        co_return;
    // From here on nothing may save the old role, and no answer that it was waiting for may reach the new one.
    World::save = false;
    // This must precede Run, or the new login would be stopped along with the old tasks.
    StopTasks();
    Run(LogInForTheCopy());
}

Task LoginRole::LogInForTheCopy() {
    cloud = true;
    Scene::Load("Start");
    co_await NextFrame();
    Player::current = nullptr;
    Clock::SetScale(1);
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
    auto role = UnpackUntrusted<Player>(stored.playerData1);
    if (!role)
        Game().ShowTip(Contains(stored.message, "token") ? stored.message : "该玩家没有在服务器存档");
    // A role that can't be read clears pl, so the one looked up before isn't shown in its place. A
    // failed request leaves pl alone.
    pl = role ? std::make_shared<Player>(std::move(*role)) : nullptr;
}

void LoginRole::ResetGame() {
    Run(ResetGameIE());
}

// Whether the next start will find a wiped role. It will find the old save if the disk is full or this role may no
// longer be saved.
bool LoginRole::IsWiped() {
    PlayerInfo::ReadGame(true);
    auto stored = Unpack<Player>(PlayerInfo::player);
    return stored && stored->reset;
}

Task LoginRole::ResetGameIE() {
    Game().PanelState(true);
    // The mark has to be set before saving, because the stored role must carry it. If it didn't
    // reach the file it is taken back, or a later save would wipe a role whose player was told
    // that it remains.
    Player::current->reset = true;
    Game().SaveGame(false);
    if (!IsWiped()) {
        Player::current->reset = false;
        Game().PanelState(false);
        co_return Game().ShowTip("存档无法写入，角色没有清除\n请检查设备的剩余空间，再试一次");
    }
    Game().ShowTip("清除数据完毕，3秒钟后退出游戏");
    co_await RealSeconds(3);
    Application::Quit();
}
