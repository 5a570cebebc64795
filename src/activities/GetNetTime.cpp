#include "activities/GetNetTime.h"
#include "activities/SignIn.h"
#include "activities/TimeAway.h"
#include "engine/DateTime.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "engine/Strings.h"
#include "model/Calendar.h"
#include "model/GameConfig.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"
#include "online_events/DeifyRank.h"
#include "server/LoginRole.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"
#include "shop/RewardCards.h"
#include <algorithm>

namespace {
constexpr int AwayExpSource = 157, AwayEnergySource = 139;
constexpr std::int64_t LeastSecondsAway = 30; // seconds
const DateTime LastDayOfTheCards(2022, 1, 28, 23, 59, 59);

const Registered<GetNetTime> registered{"GetNetTime"};

// Whether the player is barred from signing in: for a day for each misused sign-in reset card. If so, tells him.
bool IsBanned() {
    int& days = Player::current->mo->LJDAY2;
    DateTime end = LastDayOfTheCards + days * DateTime::Day;
    if (days > 0 && ServerTime() >= end)
        days = -1;
    if (days > 0)
        Game().ShowTip("由于你使用了bug得到的签到重置卡，所以禁止签到至\n" + end.Format(LogSetting::timeformat));
    return days > 0;
}
}

void GetNetTime::Destroyed() {
    if (instance == this)
        instance = nullptr;
}

void GetNetTime::DecryptTimer() {
    std::string& exittime = Player::current->log->exittime;
    DateTime now = ServerTime();
    if (!ClockIsSet(now)) {
        Game().QuestionLog(41,
                           "时间异常，尝试重新进入游戏解决\n" + exittime + "\n" + now.Format(LogSetting::timeformat));
        // A blank role takes over. As it has no magic weapon, it is never saved over the stored one.
        Player::current = std::make_shared<Player>();
        LoadConfig::instance->LoadSkill(*Player::current, true);
        OnCanvas("Panel").Show();
        return;
    }
    if (exittime.empty())
        return;
    auto exit = DateTime::Parse(exittime);
    if (!exit || !ClockIsSet(*exit)) { // saved under a wrong clock: it pays nothing
        exit = now;
        exittime = now.Format(LogSetting::timeformat);
    }
    // The exit time has no seconds, so a role made this moment would seem to have been away.
    if (std::int64_t away = now - *exit; away < LeastSecondsAway || UIManager::newgame)
        Game().ShowRollTip("欢迎回来...");
    else
        WelcomeBack(away, exit->Format(LogSetting::timeformat));
    Game().ShowRollTip(
        "<color=white><size=35>放置游戏，资源全开放，所有道具货币都可获取\n<color=orange>熬死大佬，你就是大佬！</"
        "color>\n遇到问题可以查看攻略或者加扣扣群</size></color>");
    if (Player::current->level == 1 && !GameConfig::EditorVersion())
        WelcomeNewcomer();
}

void GetNetTime::WelcomeBack(std::int64_t seconds, const std::string& exit) {
    Player& role = *Player::current;
    TimeAway earned = EarnedAway(role, static_cast<double>(seconds));
    float energy = std::min(earned.energy, std::max(role.Maxenergy() - role.Energy(), 0.f));
    std::string summary = "欢迎回来\n你最后一次在线时间为：\n" + exit + "\n离线" +
                          numbers::Text(seconds / DateTime::Hour) + "小时" +
                          numbers::Text(seconds / DateTime::Minute % 60) + "分钟" + numbers::Text(seconds % 60) +
                          "秒\n获得精力" + numbers::WholeText(energy) + "点\n获得经验<color=red>" +
                          ConvertNum2(earned.exp * role.speExp) + "</color>\n精力可以扫荡关卡";
    role.AddExp(earned.exp, AwayExpSource);
    role.AddEnergy(earned.energy, AwayEnergySource);
    for (std::string_view line : Split(summary, "\n"))
        Game().ShowRollTip(std::string(line));
    Game().ShowDialog({summary, "欢迎回来"});
}

void GetNetTime::WelcomeNewcomer() {
    constexpr auto words =
        "村里的希望哟，这可是村里最好的宝剑，带上它，解救村民与水火之中吧！看见村外的墓穴没，被几个盗墓贼和怪物占"
        "据了，如果你能活着回来，我会将村里最好的装备都给你。\n<color=orange>1."
        "点击副本》墓穴》战斗\n2.加入天山门派</color>\n";
    Game().ShowGuide(words, true, false);
}

void GetNetTime::SignButton() {
    if (IsBanned())
        return;
    if (!HasSignedIn(*Player::current, ServerTime()))
        return Sign();
    LoginRole::instance->RefreshTime(); // it may be past midnight by now
    Game().ShowTip("已经签到过了\n如果签到不正常可以点右上角的设置进行签到");
}

void GetNetTime::Sign() {
    if (!IsBanned())
        Run(SignAndCheckVersion());
}

// Checks the version last: a game that is refused can't save any more, and would lose what the sign-in has paid.
Task GetNetTime::SignAndCheckVersion() {
    if (std::string refusal = SignInRefusal(*Player::current); !refusal.empty())
        Game().ShowRollTip(refusal);
    else
        co_await Sign2();
    ZederAvar::instance->CheckVersion();
}

// Makes the sign-in. Nothing changes until the request to the server has ended; then all that the day pays is given at
// once.
Task GetNetTime::Sign2() {
    LoginRole& server = *LoginRole::instance;
    OnCanvas("SignPanel").Show();
    bool answered = co_await server.GetRankEnumerator(TypeRank::level);
    OnCanvas("SignPanel").Hide();

    DateTime now = server.nowtime;
    if (!ClockIsSet(now))
        co_return Game().QuestionLog(7, "时间异常\n" + now.Format(LogSetting::timeformat));
    auto day = SignIn(*Player::current, now);
    if (!day)
        co_return;
    Preferences::SetInt("NoShowNotice", 0);
    Preferences::SetInt("UpdateGang5", 1);
    Preferences::SetText("HolidayRate", HolidayOf(now));
    DeifyRank::ResetDay();
    ShowReceipt(*day);
    if (answered)
        co_await UpdateRankings();
    Game().SaveGame(true);
}

void GetNetTime::ShowReceipt(const SignedIn& day) {
    Game().SelectDownFuction("Fight"); // its log has the details
    ZederAvar::instance->notifier->DropToasts();
    DateTime now = ServerTime();
    std::string words = now.Format("yyyy年M月d日");
    if (!HolidayOf(now).empty())
        words.append(" · ").append(HolidayOf(now));
    if (day.times > 1)
        words += " · 共" + numbers::Text(day.times) + "倍";
    Object& receipt = OnCanvas("SignReceipt");
    receipt.At("Day").SetText(words);
    ShowRewards(receipt.At("Goods"), day.goods);
    receipt.Show();
}

Task GetNetTime::UpdateRankings() {
    co_await LoginRole::instance->UpdateRankIEnumerator(true);
    for (TypeRank kind : {TypeRank::level, TypeRank::ce, TypeRank::answer, TypeRank::pvp, TypeRank::endles})
        if (!co_await LoginRole::instance->GetRankEnumerator(kind, LoginRole::By::Game))
            co_return;
}
