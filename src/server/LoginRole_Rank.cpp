/*
 * Sends the role's figures to the server's rankings and fetches a ranking back. Both ways use Ask
 * with the token from the login. A fetched list replaces lgr, and the role's own place in it goes
 * into the role's log. An upload with up set is the game's own and ends without a message when it
 * is accepted.
 */
#include "engine/Numbers.h"
#include "model/GameConfig.h"
#include "model/Gates.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include <algorithm>

namespace {

// Stored as the role's place when the fetched list doesn't contain it.
constexpr int OutsideTheList = 100;

// What the server calls a ranking, and where the role keeps its own place in it.
struct Kind {
    const char* word;
    int LogSetting::*ownPlace;
};

Kind RankingOf(TypeRank kind) {
    switch (kind) {
    case TypeRank::level:
        return {"level", &LogSetting::lv};
    case TypeRank::ce:
        return {"ce", &LogSetting::ce};
    case TypeRank::answer:
        return {"answer", &LogSetting::ans};
    case TypeRank::pvp:
        return {"pvp", &LogSetting::sky};
    case TypeRank::artstr:
    case TypeRank::endles:
        break;
    }
    // Both artstr and endles end here, as would a value outside the enumeration, so a caller gets
    // a usable word and field in every case.
    return {"endles", &LogSetting::end};
}

}

Task LoginRole::UpdateRankIEnumerator(bool up) {
    const Player& role = *Player::current;
    if (up && GameConfig::EditorVersion())
        co_return;
    if ((role.level < gates::Rankings || role.level > gates::LastOfRankings) && !GameConfig::EditorVersion()) {
        if (!up)
            Game().ShowTip("100级以上才可以进入排行榜");
        co_return;
    }

    PCRank entry;
    entry.nick_name = role.nickName;
    entry.icon_path = numbers::Text(role.iconpath);
    entry.artstr = role.artstr;
    entry.level = numbers::ToInt(role.level);
    entry.ce = numbers::ToFloat(role.ce);
    entry.pvp = role.Sky3();
    entry.endles = role.CountHJ();
    const auto& mount = role.equipmentlist[Equipment::Mount];
    // An empty mount slot counts as level 0.
    entry.answer = mount ? numbers::ToInt(mount->level) : 0;
    entry.areaId = Merge(pdd.areaId);

    UpRole envelope;
    envelope.update = ToJson(entry);
    envelope.account = pdd.account;
    envelope.token = token;
    auto answer = co_await Ask("updateRank", ToJson(envelope), up ? By::Game : By::Player);
    if (!answer)
        co_return;
    PCode reply;
    FromJson(*answer, reply);
    // The reply is checked before up is looked at, so a refused upload by the game still passes
    // through CheckAccepted.
    if (!CheckAccepted(reply, "GGG") || up)
        co_return;
    Game().ShowTip("更新成功，再次点击排行榜可获取最新信息\n排行榜会有误差和延时，有问题可以重进，然后再查看"
                   "，或者重进，再点击云存档"
                   "上传，下次再签到会恢复正常");
}

TaskOf<bool> LoginRole::GetRankEnumerator(TypeRank kind, By by) {
    PGRank request;
    request.token = token;
    request.areaId = Merge(Player::current->Server(), true);
    request.rankType = RankingOf(kind).word;
    auto answer = co_await Ask("getRank", ToJson(request), by);
    if (!answer)
        co_return false;
    QueryValue reply;
    if (answer->size() < ShortestReply || !FromJson(*answer, reply)) {
        Game().ShowTip(numbers::Text(pdd.roleId) + "账号异常5\n如有疑问请截图此页面联系群主");
        co_return false;
    }
    TakeTime(reply.time);
    // The login has ended, which says nothing of the role's place. A sign-in goes on, with dialogs of its own.
    if (reply.code == "401") {
        Game().ShowInTurn("token已失效，请重进游戏");
        co_return false;
    }
    // The returns above leave the previous list and the noted place as they were.
    lgr = std::move(reply.rank);

    LogSetting& log = *Player::current->log;
    auto own = std::ranges::find(lgr, pdd.roleId, &GetRank::roleId);
    // For pvp, rank 7 in the list sets log.sky to 7; without an entry for this role it becomes
    // 100.
    log.*RankingOf(kind).ownPlace = own == lgr.end() ? OutsideTheList : own->rank;
    co_return true;
}
