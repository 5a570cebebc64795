/*
 * Shows the hub of activities: a list of buttons, and behind each a page described by PageOf.
 * Shown draws the list at once, and FetchTime draws it again after its request if it is still on
 * view. A press goes through Choose, which checks that the activity is still on, to Open, which
 * fills the frame with a text, a ClaimList or a panel. SelectOther keeps list and frame from
 * showing together. The switches in LoginRole can close the hub when it is shown or when a button
 * is pressed.
 */
#include "activities/Activitys.h"
#include "activities/ClaimList.h"
#include "activities/NewcomerPage.h"
#include "activities/WeeklyPages.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "model/BlackMarket.h"
#include "model/Calendar.h"
#include "model/GameConfig.h"
#include "model/Gates.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include "shell/NoticeText.h"
#include "shell/Panel.h"
#include "shell/ZederAvar.h"
#include <algorithm>

namespace {
constexpr auto SponsorPage = "sponsorPage"; // the setting that holds its address

const Registered<Activitys> registered{"Activitys"};

// ---- conditions for opening a page

bool RefuseOutOfSeason(const std::string& season) {
    // Always returns false, so that a condition can end in `|| RefuseOutOfSeason(...)` and both
    // tell the player and refuse.
    Game().ShowRollTip("活动已经结束或者未开始");
    Game().ShowRollTip("尝试签到后再进行操作");
    Game().ShowRollTip(season);
    return false;
}

bool PuzzleOpens(const Player&, DateTime now) {
    return FiveChessPass(now) || RefuseOutOfSeason("【每周一、三、五】开放棋局活动");
}

bool TwilightOpens(const Player& role, DateTime now) {
    // Seven days after the time from CreatedAt: the 1st at 10:00 leads to the 8th at 10:00. This
    // and the level are checked before the weekday, so a role that is too young is told the
    // opening time and not the season.
    DateTime opening = CreatedAt(role, now) + 7 * DateTime::Day;
    if (role.level >= gates::Twilight && now >= opening)
        return WorldBoss(now) || RefuseOutOfSeason("【每周二、六】黄昏将会入侵");
    Game().ShowTip("此功能将于 " + opening.Format(LogSetting::timeformat) + " 开放并且等级需要达到150级");
    return false;
}

// ---- the pages

ClaimPage NewcomersHere(const Player& role, DateTime) {
    // Fits NewcomerPage to the signature of Page::claims by adding what the notice and the login
    // hold; the time isn't used.
    const LoginRole& server = *LoginRole::instance;
    return NewcomerPage(role, {NoticeText::Latest().welfare, server.pdd.areaId, server.MaxArea});
}

// What an activity's page shows: a list of claims, a text or, without either, a panel that fills itself when shown.
struct Page {
    std::string tip = {}; // introduces the page to the player
    ClaimPage (*claims)(const Player&, DateTime) = nullptr;
    std::string text = {};
    bool (*opens)(const Player&, DateTime) = nullptr; // tells the player why if it returns false
};

Page PageOf(Activity activity, const Player& role, DateTime now) {
    using enum Activity;
    switch (activity) {
    case MonthGift:
        return {GiftWindowOf(now).name + "福利\n只要登陆即可领取\n等级越高领取的数量就越多！", MonthGiftPage};
    case Power:
        return {"战力越高奖励越丰厚", PowerPage};
    case Hunt:
        return {"通关副本就有丰富奖励", HuntPage};
    case Rebate:
        return {.text = "活动期间内充值可获得1.5倍vip积分，如充值100rmb，会有100*1.5=150rmb的积分"};
    case Packs:
        return {.text = "<size=25>永久1.65倍充值积分，具体充值礼包内容可以在群文件查看</size>"};
    case Holiday:
        return {.tip = "节假日会有多倍签到奖励，一般是3倍",
                .text = "签到可获取多倍奖励。签到奖励包括日常签到、月卡奖励和vip每日奖励。"
                        "vip的签到倍数和活动的倍数可叠加，如vip4是3倍奖励，加上活动的3倍奖励，最终得到3+3=6倍"};
    case GuildLeaders:
        return {.text = "关于帮主：帮主和副帮主都需要找群主授予。其中帮主是vip积分最高者获得，"
                        "副帮主是QQ群内较活跃的玩家。当帮派boss血量达到50%以下并且帮主或者副帮主的名字是"
                        "<color=green>绿色</color>时，符合以上条件的玩家可以向群主申请更换。"};
    case IngotOffering:
        return {"<color=orange>元宝</color>财神活动共9个档次，分别是18888、188888、\n1888888、8888888、18888888、"
                "28888888、\n58888888、88888888、128888888\n<color=red>必定参与的活动，稳赚不赔</color>"};
    case NineGrid:
        return {"这是一个看脸的活动，也是除了充值获得高级速度的唯一途径。首先看奖励的格子有没有想要的物品，"
                "有的话就一直点突破，运气好一次拿所有的奖励，运气不好上百万也拿不完，一般是在60w元宝左右"};
    case Spending:
        return {"所有消耗元宝的地方都会计入，每个档次的奖励都很超值", SpendingPage};
    case Xiangyang:
        return {"襄阳活动是后期战力提升最快的途径之一，建议心法等级提高些或者209级后再参与"};
    case Puzzle:
        return {.tip = "棋局活动可一直重置且不花费元宝，但是每天只能获取三次奖励\n"
                       "<color=green>需要每次都参与，否则会在之后的一次无法正常参与</color>",
                .opens = PuzzleOpens};
    case Twilight:
        return {.opens = TwilightOpens};
    case Newcomers:
        return {"新区福利，开区90天内，达到对应的等级即可领取对应的奖励", NewcomersHere};
    case GoldOffering:
        return {"<color=orange>金币</color>财神活动共9个档次\n分别是1兆、3兆、9兆、27兆、68兆、\n"
                "128兆、256兆、512兆、888兆\n<color=red>必定参与的活动，稳赚不赔</color>"};
    case Endless:
        return {"无尽层数越高奖励越多。\n可获得青龙宝珠、白虎宝珠、朱雀宝珠、玄武宝珠", EndlessPage};
    case Tower:
        return {"通天层数越高奖励越多。\n可获得蛋炒饭、龙鳞、龙血石、空冥石", TowerPage};
    case Vip:
        return {"VIP等级越高奖励越多。\n可获得黑市购买次数、心法直升卷\n<color=red><黑市次数最多累加" +
                    GetNumShift(role) + "，超过将不会再增加></color>",
                VipPage};
    case Divine:
        return {"神装等级越高奖励越多。可获得玄星石、极冰石胆\n\n<color=orange>神装分数计算规则：1级神装星光计1分\n"
                "2级神装沧溟计2分，3级神装神舞计3分\n4级神装霸王计4分，5级神装咸鱼计6分\n"
                "6级神装天仙计8分，7级神装金仙计10分\n8级神装玄仙计12分，9级神装仙王计15分\n"
                "10级神装仙帝计18分，11级神装超圣计22分</color>",
                DivinePage};
    case Membership:
        return {.claims = MembershipPage};
    }
    // Reached only by a value without a case. The page is then empty, and Open shows just the
    // panel of that number.
    return {};
}

bool HasSomethingDue(Activity activity, const Player& role, DateTime now) {
    // The claims are worked out in full for this mark. A page without a claims function, such as a
    // text, never has one.
    auto claims = PageOf(activity, role, now).claims;
    return claims &&
           std::ranges::any_of(claims(role, now).claims, [&](const Claim& claim) { return IsDue(role, claim); });
}

std::string NumberOf(Activity activity) {
    // Activity 3 gives "4". The numbers are part of the objects' names, so a new order in the
    // enumeration would lead to other buttons and pages.
    return numbers::Text(static_cast<int>(activity) + 1);
}
}

void Activitys::Start() {
    OnClick("Node/Return", [this] { ShowList(); });
    std::string address = Application::Setting(SponsorPage);
    Show("Main/NormalLevelItem53", !address.empty());
    OnClick("Main/NormalLevelItem53", [address] { Application::OpenLink(address); });
}

void Activitys::Shown() {
    if (ClosesForMaintenance())
        return LoginRole::instance->UpdateNotice();
    ShowList();
    Run(FetchTime());
}

Task Activitys::FetchTime() {
    // The player may have moved on during the wait, so what is shown is checked again after it.
    co_await LoginRole::instance->GoSeverEquipStrong(node);
    if (!node.IsShown())
        co_return Leave();
    // Not before the time has arrived: without a server, this request's error message would replace the hub's own.
    LoginRole::instance->UpdateNotice();
    // Draws the list with the time that has arrived. It is skipped while an activity's page is
    // open, since ShowList would throw the player out of it.
    if (At("Main").IsShown())
        ShowList();
}

void Activitys::ShowList() {
    SelectOther(true);
    DateTime now = ServerTime();
    for (const MenuEntry& entry : MenuOf(now, GameConfig::OpenActivities())) {
        Object& button = At("Main/NormalLevelItem" + NumberOf(entry.activity));
        // An entry that is off still needs this call, since its button may be visible from an
        // earlier draw.
        button.Show(entry.shown);
        if (!entry.shown)
            continue;
        button.At("Title").SetText(entry.name);
        button.At("When").SetText(entry.when);
        button.At("Due").Show(HasSomethingDue(entry.activity, *Player::current, now));
        // The activity is copied, as `entry` is gone by the time of the press.
        button.SetOnClick([this, activity = entry.activity] { Choose(activity); });
    }
}

// Looks the activity up anew, since the list may have been open for days.
void Activitys::Choose(Activity activity) {
    if (ClosesForMaintenance())
        return;
    DateTime now = ServerTime();
    for (const MenuEntry& entry : MenuOf(now, GameConfig::OpenActivities()))
        if (entry.activity == activity && entry.shown)
            return Open(entry, now);
    // Not found or no longer shown: the list is drawn anew so that the stale button goes.
    ShowList();
    Game().ShowTip("这个活动已经结束了");
}

// Opens an activity's page. A list of claims keeps its day and its week, even if it stays open past midnight.
void Activitys::Open(const MenuEntry& entry, DateTime now) {
    Page page = PageOf(entry.activity, *Player::current, now);
    // The introduction comes before the condition, so a player who is refused still reads what the
    // activity is about.
    ZederAvar::instance->notifier->Introduce(page.tip);
    if (page.opens && !page.opens(*Player::current, now))
        return;

    // Hides every page, so it has to come before the chosen one is shown below.
    SelectOther(false);
    SetText("Node/Heading", entry.name);
    SetText("Node/Aside", entry.when);
    Object& shown = At("Node/Panle_" + (page.text.empty() ? NumberOf(entry.activity) : "4"));
    if (!page.text.empty())
        shown.At("Text").SetText(page.text);
    // The function pointer is copied out of `page`, which ends with this call, while the ClaimList
    // keeps the lambda for later presses.
    if (auto* cards = shown.Get<ClaimList>(); cards && page.claims)
        cards->Open([claims = page.claims, now] { return claims(*Player::current, now); });
    shown.Show();
}

void Activitys::SelectOther(bool list) {
    for (Object* page : At("Node").Children())
        if (page->name.starts_with("Panle_"))
            page->Hide();
    Show("Main", list);
    Show("Node", !list);
}

bool Activitys::ClosesForMaintenance() {
    // As long as there are no switches, the hub counts as open.
    const auto& switches = LoginRole::instance->kn;
    if (!switches || switches->openActive)
        return false;
    Leave();
    Game().ShowTip("活动正在维护中，请关注Q群公告");
    return true;
}

// Returns to the tab's first page.
void Activitys::Leave() {
    OnCanvas("UpFunction/FunctionBar_Role").Child(0).Get<Button>()->Press();
}
