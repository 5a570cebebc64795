/*
 * Runs the page of the weekly melee: signing up, betting, claiming prizes, and showing the
 * factions, the ranking and the battle log. The page's own requests go through WorshipKingIE,
 * which reads the shared record, keeps it in `zhatian`, brings the role up to date, acts and
 * redraws. Signing up and holding the contest change the record through SharedRecord's Change, and
 * then Refresh makes a visible page read again. Bets and prizes are handled by Collect on a fresh
 * copy of the melee.
 */
#include "guild/Disordered.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "guild/Gang.h"
#include "guild/Melee.h"
#include "guild/MeleeContest.h"
#include "model/Batch.h"
#include "model/Calendar.h"
#include "model/NumberFormat.h"
#include "server/SharedRecord.h"
#include <algorithm>

namespace {
constexpr auto Maintenance = "系统正在维护中，请关注群内公告或者游戏公告";
constexpr auto Rules =
    "帮派大乱斗每周一至周五开始报名，周六比赛，周日领取奖励。报名后随机加入炸天帮、唐门和云岚宗进行争夺第一帮派\n"
    "周日就可以报名，奖励能领到下周五";
// The position of a stake picks its button, so the page needs one "Ray" button for each entry.
constexpr int Stakes[] = {1000, 2000, 5000, 8000, 10000, 13000, 17000};
constexpr int MvpScore = 20, MostMvps = 3;

struct Place {
    const char *button, *color;
};
// Best place first: the index is used for Places() as well, so the two orders must agree.
constexpr Place Podium[] = {{"BG (1)/First", "#FF0000"}, {"BG (1)/Second", "#006EBA"}, {"BG (1)/Third", "#B21D88"}};

const Registered<Disordered> registered{"Disordered"};

SharedRecord<ZhaTianBang> Shared() {
    return SharedRecord<ZhaTianBang>({.name = "SanGUO", .area = 7, .android = true, .shortestPacked = 100});
}

std::string StakeButton(std::size_t index) {
    // The buttons are numbered from 1: index 0 is "DonatePanel/Ray (1)".
    return "DonatePanel/Ray (" + numbers::Text(static_cast<int>(index) + 1) + ")";
}

std::string ResultText(const ZhaTianBang& melee) {
    auto names = melee.Places();
    std::string text = "本次战斗共持续" + numbers::Text(melee.round) + "回合，最终由" + names[0] + "成为了帮派霸主";
    for (std::size_t place = 0; place < names.size(); place++) {
        std::string best;
        // The count rises only for entrants with exactly MvpScore, because && stops before it for
        // others. With five such entrants, the first three in the list are named.
        for (int count = 0; const SanGuoPerson& entrant : *melee.Placed()[place])
            if (entrant.score == MvpScore && count++ < MostMvps)
                best += (best.empty() ? "" : "、") + PlainName(entrant.nick);
        text += "\n" + names[place] + "MVP：" + (best.empty() ? "无" : best);
    }
    return text;
}

std::string FactionText(const Faction& faction, const SanGuo& members) {
    // max_element on an empty list returns its end, which mustn't be dereferenced, so an empty
    // faction leaves here.
    if (members.numberlist.empty())
        return faction.name + std::string("还没有人");
    // The leader is the entrant with the highest `ce`; among equals it is the first in the list.
    const SanGuoPerson& leader = *std::ranges::max_element(members.numberlist, {}, &SanGuoPerson::ce);
    return faction.name + std::string(faction.leader) + InColor("red", PlainName(leader.nick)) + "带领" +
           numbers::Text(std::ssize(members.numberlist)) + "人 共" + ConvertNum2(members.Power()) + "战力";
}

// The line on the role's own part in the melee. A bet stays in the role if that melee's reward was never claimed, so
// there may be one without an entry.
std::string OwnText(const XianJieAtt& own, bool entered) {
    std::string bet = own.sanguoYa != 0 ? "已押注" + own.sgYA + numbers::Text(own.sanguoYa) + "灵石" : "";
    if (!entered)
        return bet.empty() ? "报名后可以点台上的帮派押注" : bet;
    return "我在" + own.sanguoGang + "，" + (bet.empty() ? "点台上的帮派可以押注" : bet);
}

std::string EntrantsText(const ZhaTianBang& melee) {
    std::string text = "已报名人数：" + numbers::Text(static_cast<std::int64_t>(melee.CountEntrants())) + "人";
    for (const Faction& faction : Factions)
        text += "\n" + FactionText(faction, melee.*faction.members);
    return text;
}

std::string RankLine(std::ptrdiff_t place, const SanGuoPerson& entrant) {
    return "第" + numbers::Text(place) + "名 <color=red>" + numbers::Text(entrant.area) + "区</color>Lv." +
           numbers::Text(entrant.level) + "<color=purple> " + PlainName(entrant.nick) +
           "</color>:" + numbers::Text(entrant.score) + "分" + InColor("red", ConvertNum3_ALL(entrant.ce)) +
           PlainName(entrant.gang);
}

std::string RankingText(const ZhaTianBang& melee) {
    // This text stays unless the role's id turns up in the ranking below.
    std::string own = InColor("red", "你本次没有参赛或者排名在百名之外"), lines;
    for (std::ptrdiff_t place = 0; const SanGuoPerson* entrant : MeleeRanking(melee, ServerTime())) {
        std::string line = RankLine(++place, *entrant);
        // Both the line in the list and the copy above it turn red.
        if (entrant->id == Player::current->id)
            own = line = InColor("red", line);
        lines += "\n" + line;
    }
    std::string heading = IsFightDay(ServerTime()) ? "本次帮派大乱斗比赛结果" : "本次帮派大乱斗参赛名单";
    return InColor("blue", "<size=45>" + heading + "</size>") + "\n" + own + "\n---" + lines;
}
}

void Disordered::Start() {
    OnClick("BG (1)/SignUp", [] {
        // The sign-up runs on LoginRole's object and not on this page, so closing the page doesn't
        // cut it off between the write and the change to the role.
        Game().Confirm(
            Rules, [] { LoginRole::instance->Run(SignUpDisorderedIE()); }, "报名");
    });
    OnClick("BG (1)/WorshipKing", [this] { Run(Collect(Worship)); });
    OnClick("BG (1)/GetReward", [this] { Run(Collect(ClaimReward)); });
    OnClick("PK", [this] { WithFresh([this](auto& melee) { ShowLog(melee); }); });
    OnClick("Rank", [this] { WithFresh([this](auto& melee) { ShowRanking(melee); }); });
    for (std::size_t place = 0; place < std::size(Podium); place++)
        OnClick(Podium[place].button, [this, place] { ALLIN(place); });
    for (std::size_t i = 0; i < std::size(Stakes); i++)
        OnClick(StakeButton(i), [this, i] { YaZhu(Stakes[i]); });
}

void Disordered::Shown() {
    for (const char* window : {"DonatePanel", "RankScroll View", "PKPAnel"})
        Hide(window);
    // Draws what was last read, or the unread state, so that the page isn't blank while OpenNow
    // waits for the server.
    Fill();
    OpenNow();
}

// ---- the server

void Disordered::OpenNow() {
    WithFresh([](const ZhaTianBang& melee) {
        // The contest is started from a fresh read. UpdateSanGuoIE checks the day and the record
        // again, since another game may have been faster.
        if (IsFightDay(ServerTime()) && EntrantRefusal(*Player::current).empty() && IsContestDue(melee))
            LoginRole::instance->Run(UpdateSanGuoIE());
    });
}

void Disordered::WithFresh(std::function<void(const ZhaTianBang&)> action) {
    Run(WorshipKingIE(std::move(action)));
}

Task Disordered::WorshipKingIE(std::function<void(const ZhaTianBang&)> action) {
    std::optional<ZhaTianBang> read = co_await Shared().Read();
    // After a failed read the earlier copy stays, and neither the action nor the redraw runs.
    if (!read)
        co_return;
    zhatian = std::move(read);
    if (zhatian->error)
        co_return Game().ShowTipALL(Maintenance + std::string("11"));
    // The role's faction is noted before the action, as ALLIN's action relies on the flag in the
    // role. The redraw comes last so that it shows what the action changed.
    NoteFaction(*zhatian, *Player::current);
    action(*zhatian);
    Fill();
}

Task Disordered::Collect(std::function<void(const ZhaTianBang&, Player&, DateTime)> claim) {
    // Lives until the coroutine ends, so it covers the whole wait and is released on a failed read
    // too.
    InputBlocked blocked;
    // Capturing `claim` by reference works because it lies in this coroutine's frame, which waits
    // here until the inner task is done.
    co_await WorshipKingIE([&claim](auto& melee) { claim(melee, *Player::current, ServerTime()); });
}

void Disordered::Refresh() {
    // The callers are static and have no page at hand, so the open ones are looked up. The empty
    // action is enough, since WorshipKingIE stores and redraws by itself.
    for (Disordered* house : Panel::All<Disordered>())
        if (house->node.IsVisible())
            house->WithFresh([](auto&) {});
}

// Holds the contest. If several games try at once, only one writes the result; the others find it when they look again.
Task Disordered::UpdateSanGuoIE() {
    co_await Shared().Change(
        [](ZhaTianBang& fresh) { return !fresh.error && IsFightDay(ServerTime()) && HoldContest(fresh); });
    Refresh();
}

Task Disordered::SignUpDisorderedIE() {
    // Keeps the same role alive across the wait, even if Player::current changes meanwhile.
    std::shared_ptr<Player> role = Player::current;
    if (std::string gate = EntrantRefusal(*role); !gate.empty())
        co_return Game().ShowTipALL(gate);
    InputBlocked blocked;
    // Filled in by the change below, these tell three results apart: written is a new entry,
    // unwritten with `before` is an old entry, and unwritten without it is a refusal or a failure.
    const Faction *before = nullptr, *joined = nullptr;
    bool written = co_await Shared().Change([&](ZhaTianBang& fresh) {
        if (IsFightDay(ServerTime()) || fresh.error) {
            Game().ShowTipALL(IsFightDay(ServerTime()) ? ClosedOnFightDay : Maintenance + std::string("12"));
            return false;
        }
        before = FactionOf(fresh, role->id);
        joined = before ? before : &EnterMelee(fresh, *role, LoginRole::instance->pdd.areaId);
        // An entrant who is already in the record needs no write.
        return !before;
    });
    if (!written && !before)
        co_return;
    // Also done for an old entry: if the answer to the first sign-up was lost, the role learns of
    // its faction here.
    role->xo->sanguo = true;
    role->xo->sanguoGang = joined->name;
    Game().SaveGame(written);
    Game().ShowTipALL(written ? "报名成功\n你已成为 " + role->xo->sanguoGang + " 的一员"
                              : "无需重复报名\n你当前所在帮派为：" + InColor(joined->color, joined->name) +
                                    "\n领取奖励后可重新加入");
    Refresh();
}

// ---- what is seen

void Disordered::Fill() {
    static const ZhaTianBang unread;
    const ZhaTianBang& melee = zhatian ? *zhatian : unread;
    const Player& role = *Player::current;
    // Before the first read only the role's own flag can tell whether it has entered; afterwards
    // the record decides.
    bool entered = zhatian ? FactionOf(melee, role.id) != nullptr : role.xo->sanguo, reward = HasReward(melee, role);
    ShowPlaces(melee);
    ShowEntrants(melee);
    SetText("Own", reward ? "上一届的奖励" + std::string(IsFightDay(ServerTime()) ? "明天起可以领取" : "还没有领取")
                          : OwnText(*role.xo, entered));
    SetText("Rank", IsFightDay(ServerTime()) ? "排行榜" : "参赛名单");
    SetText("BG (1)/SignUp", entered ? "已报名" : "报名");
    SetText("BG (1)/WorshipKing", role.xo->mobai ? "已膜拜" : "膜拜霸主");
    // Signing up is highlighted only when it is the next thing to do: not entered, no reward
    // waiting and not the fight day.
    Layouter::SetStyles(At("BG (1)/SignUp"), entered || reward || IsFightDay(ServerTime()) ? "" : "action");
    Layouter::SetStyles(At("BG (1)/GetReward"), reward && !IsFightDay(ServerTime()) ? "action" : "");
}

void Disordered::ShowPlaces(const ZhaTianBang& melee) {
    // `num` counts from 0, so 0 is shown as the first melee. It is widened before 1 is added.
    SetText("Title", "第" + numbers::Text(std::int64_t{melee.num} + 1) + "届帮派大乱斗");
    auto names = melee.Places();
    for (std::size_t place = 0; place < names.size(); place++) {
        Object& button = At(Podium[place].button);
        button.At("Image/Text").SetText(names[place]);
        button.At("Icon").SetSprite("Brush/" + FirstCharacter(names[place]));
        button.At("Place").Show(melee.WasHeld());
    }
}

void Disordered::ShowEntrants(const ZhaTianBang& melee) {
    // The result is shown only on the fight day; on other days the entrants are listed instead,
    // even when an earlier melee was held.
    bool result = melee.WasHeld() && melee.alreadyReset && IsFightDay(ServerTime());
    SetText("NumberCount", !zhatian ? "还没有取到名单" : result ? ResultText(melee) : EntrantsText(melee));
    Show("Factions", !result);
    double all = melee.zha.Power() + melee.yun.Power() + melee.tang.Power();
    // The rows under "Factions" are matched by position, so they must stand in the order of the
    // Factions table.
    for (int i = 0; const Faction& faction : Factions) {
        Object& row = At("Factions").Child(i++);
        const SanGuo& members = melee.*faction.members;
        row.At("Text").SetText(faction.name);
        // A faction with 30 of 120 in power fills 0.25 of its bar. With no power at all the bars
        // stay empty, which avoids dividing by 0.
        row.At("Bar").SetFill(all > 0 ? std::clamp(numbers::ToFloat(members.Power() / all), 0.f, 1.f) : 0);
    }
}

void Disordered::ShowRanking(const ZhaTianBang& melee) {
    SetText("RankScroll View/Viewport/Content/Text", RankingText(melee));
    At("RankScroll View/Viewport").Get<ScrollView>()->ScrollTo(0);
    Show("RankScroll View");
}

void Disordered::ShowLog(const ZhaTianBang& melee) {
    std::string own = PlainName(Player::current->nickName);
    // With an empty name there is nothing to search for, so the log is shown as it is.
    SetText("PKPAnel/Scroll View/Viewport/Content/Text",
            melee.pk.empty() ? "还没有举行过比赛，周六开赛后这里会有战报"
            : own.empty()    ? melee.pk
                             : Replace(melee.pk, own, InColor("orange", "我的回合") + own));
    Show("PKPAnel");
}

// ---- bets

void Disordered::ALLIN(std::size_t place) {
    // A role that knows of its entry needs no request; otherwise the flag is looked at again after
    // a fresh read.
    if (Player::current->xo->sanguo)
        return ShowStakes(place);
    // He may have entered all the same: the answer to his sign-up can be lost.
    WithFresh([this, place](auto&) {
        Player::current->xo->sanguo ? ShowStakes(place) : Game().ShowTip("需要先报名比赛才能进行押注");
    });
}

void Disordered::ShowStakes(std::size_t place) {
    const Player& role = *Player::current;
    // The window still opens after this tip, with its buttons disabled.
    if (role.xo->sanguoYa != 0)
        Game().ShowTipALL("你已经押注" + role.xo->sgYA + "完毕，无法变更和撤销");
    // The name is taken from the button as drawn, so the bet goes to the faction that the player
    // saw there. The colour markup stays in the text and is handed to PlaceBet with it.
    gangstate = InColor(Podium[place].color, At(Podium[place].button).At("Image/Text").Text());
    for (std::size_t i = 0; i < std::size(Stakes); i++) {
        SetText(StakeButton(i), "押注" + gangstate + numbers::Text(Stakes[i]) + "灵石");
        At(StakeButton(i)).SetInteractable(role.xo->sanguoYa == 0);
        // Fading only marks a stake above the role's 灵石; what disables a button is an earlier bet.
        At(StakeButton(i)).SetAlpha(role.LingShi() >= Stakes[i] ? 1 : 0.45f);
    }
    SetText("DonatePanel/Purse", "现有灵石 " + numbers::Text(role.LingShi()));
    Show("DonatePanel");
}

void Disordered::YaZhu(int stake) {
    Game().Confirm(
        "是否押注" + gangstate + numbers::Text(stake) + " 灵石\n当" + gangstate + "获得帮派霸主后，你可获得" +
            numbers::Text(2 * stake) + "灵石，失败则不会返还，会员和爵位加成可叠加。\n押注之后不能变更不能撤销",
        [this, stake] {
            Hide("DonatePanel");
            // The faction is copied, because `gangstate` may change before the answer arrives.
            Run(Collect([stake, faction = gangstate](auto& melee, auto& role, auto now) {
                PlaceBet(melee, role, now, faction, stake);
            }));
        },
        "押注");
}
