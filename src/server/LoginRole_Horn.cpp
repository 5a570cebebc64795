/*
 * Reads a shared record that holds a maintenance switch and an announcement with its end time.
 * GetErrorIEnumerator keeps it in suona and branches on error: if set, the game saves, warns and
 * quits; if clear, the announcement is shown while it is on air, and then the role's own arrival
 * may be written to the record. Display works from suona, while writing goes through Horn.Change,
 * whose callback checks error and the list again on the record it is given.
 */
#include "engine/Application.h"
#include "engine/Numbers.h"
#include "engine/Scene.h"
#include "engine/Strings.h"
#include "model/GameConfig.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include "server/SharedRecord.h"
#include <algorithm>

namespace {

constexpr float FirstListenersLevel = 130, FirstSponsorsLevel = 300;
constexpr int SponsorsSignIns = 30;
constexpr double TimeOnScreen = 3, TimeApart = 100; // seconds

const SharedRecord<SuoNaType> Horn({.name = "SuoNa", .area = 7, .android = true, .shortestPacked = 100});

// Whether an entry of the horn names that role. It is a lead text, the sponsor's name and the role id.
bool NamesRole(const std::string& entry, const std::string& roleId) {
    // For "lead-name-42" the third field is "42". An entry with fewer than three fields names
    // nobody, which also lets Announcement use fields 0 and 1 unchecked.
    auto fields = Split(entry, "-");
    return fields.size() > 2 && fields[2] == roleId;
}

bool IsSponsor(const SuoNaType& horn, const std::string& roleId) {
    return std::ranges::any_of(horn.numberlist, [&](const std::string& one) { return NamesRole(one, roleId); });
}

std::string Announcement(const SuoNaType& horn) {
    auto entry =
        std::ranges::find_if(horn.numberlist, [&](const std::string& one) { return NamesRole(one, horn.radioID); });
    if (entry == horn.numberlist.end())
        return "";
    auto fields = Split(*entry, "-");
    return std::string(fields[0]) + horn.prefix + " " + std::string(fields[1]) + " " + horn.suffix;
}

}

Task LoginRole::GetErrorIEnumerator() {
    auto read = co_await Horn.Read(By::Game);
    if (!read)
        co_return;
    suona = std::move(*read);
    // Outside the editor, stopping is set on the first pass, so reading the record again can't
    // start a second shutdown.
    if (!suona.error)
        co_await GetSuoNaIEnumerator();
    else if (!GameConfig::EditorVersion() && !std::exchange(stopping, true))
        co_await StopForMaintenance();
}

Task LoginRole::StopForMaintenance() {
    if (beforeStop)
        beforeStop();
    // A batch neither saves nor lets anything be said until it has ended.
    while (World::noshowtip)
        co_await NextFrame();
    Game().SaveGame(true);
    Game().ShowTipALL("系统正在维护中，游戏将会在3秒内强制退出\n详情请关注群内公告或者游戏公告13");
    co_await RealSeconds(2);
    Scene::Load("Start 5");
    co_await RealSeconds(3);
    Application::Quit();
}

Task LoginRole::GetSuoNaIEnumerator() {
    if (!Player::current || Player::current->level < FirstListenersLevel || !Player::current->xo->suona)
        co_return;
    // An announcement that is on air is finished first; the player's own waits.
    co_await Announce();
    // The flag is set before the list is searched, so a role that isn't found there isn't looked
    // for again either.
    if (!std::exchange(alreadySuona, true) && IsSponsor(suona, numbers::Text(pdd.roleId)))
        co_await UpdateSuoNaEnumerator();
}

Task LoginRole::Announce() {
    std::string text = Announcement(suona);
    bool onAir = nowtime < NewMethod2(suona.effectiveTime) && suona.radioID != numbers::Text(pdd.roleId);
    // radioUp keeps the text through both waits, 3 + 100 = 103 seconds, so another call meanwhile
    // doesn't repeat it.
    if (!onAir || text.empty() || text == radioUp)
        co_return;
    radioUp = text;
    Game().ShowRollTip(text);
    if (Object* banner = Scene::Find("Canvas/SuoNa/Text")) {
        banner->SetText(text);
        banner->Show();
    }
    co_await RealSeconds(TimeOnScreen);
    // Looked up again, since the scene may have changed during the wait.
    if (Object* banner = Scene::Find("Canvas/SuoNa/Text"))
        banner->Hide();
    co_await RealSeconds(TimeApart);
    radioUp.clear();
}

// Puts the player's own arrival on air for a minute.
Task LoginRole::UpdateSuoNaEnumerator() {
    const Player& role = *Player::current;
    if (!role.xo->suona || role.level < FirstSponsorsLevel || !role.log->mod.empty() ||
        role.log->signCount < SponsorsSignIns)
        co_return;
    co_await Horn.Change([this](SuoNaType& horn) {
        if (horn.error) {
            Game().ShowTipALL("系统正在维护中，请关注群内公告或者游戏公告14");
            return false;
        }
        std::string self = numbers::Text(pdd.roleId);
        if (!IsSponsor(horn, self))
            return false;
        horn.radioID = self;
        // Announce reads this back through NewMethod2, so both must keep to one format. At 9:07:05
        // the text ends in "-9-8-5".
        horn.effectiveTime = (nowtime + DateTime::Minute).Format("yyyy-M-d-H-m-s");
        return true;
    });
}
