/*
 * Shows how the guild's boss stands and turns presses into opening, fighting or claiming. Fill
 * redraws the page from the guild it is given, while the unfolded ranking and ownSkills belong to
 * the page, so the handlers change them and then call Refill. Opening and claiming go through
 * GangJoin::UpdateGang, whose function decides on a fresh guild and returns the refusal; the role
 * is paid, or the success told, only after AcceptedOrTellWhy.
 */
#include "guild/GangBoss.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "guild/BossRewards.h"
#include "guild/GangFight.h"
#include "guild/GangGoods.h"
#include "guild/GangJoin.h"
#include "model/Calendar.h"
#include "model/Factors.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include "shell/BossBanner.h"
#include "shell/TextEntry.h"
#include "shell/TypedNumber.h"
#include <algorithm>

namespace {
const Registered<GangBoss> registered{"GangBoss"};

// What the boss does for the shop. From guild level 30 on only that level sets the shop's prices, and a boss affects
// the shop only once it has fallen, except the guild's first.
std::string Gift(const Gang& gang) {
    int level = BossLevel(gang);
    float favour = BossDiscount(level);
    // fa is the factor that prices are multiplied by, so the last figure is 1 - fa: a factor of
    // 0.25 is told as a cut of 75 percent.
    return "当前攻打Boss的等级为<color=red>Lv." + numbers::Text(level) + "</color>\n帮派商店贡献消耗<color=red>减少" +
           InPercent(std::max(favour, 0.1f)) + "</color>\n帮派商店购买数量<color=red>额外增加" +
           InPercent(favour * LimitRisePerDiscount) +
           "</color>\nBoss等级越高加成越高\n并且每<color=red>10</color>级都会有额外的加成\n商店现在的价钱减少" +
           InPercent(1 - ShopTerms(gang).fa);
}

std::string BossText(const Gang& gang) {
    return std::string(Trim(Resources::Text("BOSSSkill"))) + "\n<color=blue><size=33>BOSS等级：" +
           numbers::Text(BossLevel(gang)) + "\n" + LifeLeftText(gang.mIndex) + "</size></color><color=orange>已吸血：" +
           numbers::Text(numbers::ToInt(gang.oldhp)) + "%</color>";
}

std::string Ranking(const Gang& gang) {
    constexpr std::size_t Listed = 20;
    // The same test picks the form of the roster and adds the line that explains its red figures,
    // so keep the two together.
    return DamageRoster(gang, Listed, GangJoin::IsMaster()) + "\n<color=blue>当前输出排行第 " +
           numbers::Text(DamagePlace(gang, Player::current->id)) + " 名</color>" +
           (GangJoin::IsMaster() ? "\n<color=red>红字</color>为每30回合的输出" : "");
}

std::string NextBoss(const Gang& gang) {
    // The whole day counts: with a date of 5 May, 18:00, the boss may be opened from 5 May, 0:00.
    // An unreadable date counts as long past, so the text then names who is awaited.
    DateTime day = DateTime::ParseOrZero(gang.next).Midnight();
    if (day > ServerTime())
        return day.Format("M月d日") + "起可以再次开启";
    return gang.Master.empty() ? "等待任命帮主" : "等待帮主开启";
}

std::string OwnRounds(const Gang& gang, int rounds, bool rewardWaits) {
    std::string least = numbers::Text(LeastRounds), mine = "我的回合 " + numbers::Text(rounds) + "/" + least;
    bool alive = gang.mIndex > 0;
    // The first case that fits wins, so the order matters: a waiting reward goes before everything
    // else, then the 神罚 due to an overdue boss, then enough rounds, then a boss that fell too
    // early. What is left is a role that still lacks rounds.
    if (rewardWaits)
        return mine + (alive ? "，上一只BOSS的奖励还没领，这只倒下就作废" : "，奖励可以领了");
    if (alive && DateTime::ParseOrZero(gang.next) <= ServerTime())
        return mine + "，谁再打一场，神罚就了结它";
    if (rounds >= LeastRounds)
        return mine + (alive ? "，够了，它倒下就能领奖" : "");
    if (!alive && rounds > 0)
        return mine + "，它倒得太早，这一只没有奖励";
    return mine + "，满" + least + "回合才有奖励";
}

std::string LevelRules(const Gang& gang) {
    return "<size=15>等级越高越难打，帮派得的资金也越多。\n每人打满两天（50回合）才有奖励。\n"
           "第6天还没倒下，下一场会降下神罚，只按\n本帮打败过的最高等级结算：现在是" +
           numbers::Text(HighestWin(gang)) + "级。</size>";
}
}

void GangBoss::Start() {
    OnClick("ViewSkill", [this] {
        ownSkills = !ownSkills;
        // The skills are hidden while the ranking is unfolded, so the ranking is folded first;
        // otherwise the press would change nothing in sight.
        Hide("Rank/Image");
        Refill();
    });
    OnClick("Rank", [this] {
        Show("Rank/Image", !At("Rank/Image").IsShown());
        // The ranking appears at once from the guild at hand, and only unfolding it fetches the
        // guild anew.
        Refill();
        if (At("Rank/Image").IsShown())
            Run(GetFightInfo());
    });
    OnClick("Button", [this] { Press(); });
    OnClick("GetReward", [] { LoginRole::instance->Run(GetReward()); });
    OnClick("Gift", [] { Game().ShowTip(Gift(*GangJoin::CurrentGang())); });
}

void GangBoss::Shown() {
    Hide("Boss");
    Hide("Rank/Image");
    ownSkills = false;
}

void GangBoss::Fill(const Gang& gang) {
    ShowBoss(gang);
    ShowTexts(gang);

    const GangGroup* own = gang.Member(Player::current->id);
    // A role without an entry in the guild has no own: it counts as zero rounds and as not having
    // fought today.
    bool alive = gang.mIndex > 0, fought = own && HasFoughtToday(*own, ServerTime());
    bool rewardWaits = BossRewardOf(gang, *Player::current).refusal.empty();
    SetText("Own", OwnRounds(gang, own ? own->cycleCount : 0, rewardWaits));
    Show("Button", alive || OpenBossRefusal(gang, Player::current->id, ServerTime()).empty());
    SetText("Button", !alive ? "开启BOSS" : fought ? "明日再战" : GangFight::IsLocked() ? "需重启游戏" : "攻打");
    // The quiet style changes only the look. The button still takes a press, and Press or Fight
    // then tells why there is no fight.
    Layouter::SetStyles(At("Button"), alive && (fought || GangFight::IsLocked()) ? "quiet" : "action");
    Layouter::SetStyles(At("GetReward"), rewardWaits ? "chosen" : "");
}

void GangBoss::ShowBoss(const Gang& gang) {
    bool alive = gang.mIndex > 0;
    int level = BossLevel(gang);
    // The date in gang.next is shown as text that any player's game may have written, so it goes
    // through PlainName, which takes out tags and limits its length.
    ShowBossBanner(At("Banner"), {.portrait = BossPortrait(level, GuildFestival()),
                                  .name = alive ? BossName(level, GuildFestival()) : "山门暂时太平",
                                  .state = alive ? "BOSS等级：" + numbers::Text(level) : NextBoss(gang),
                                  .note = alive ? PlainName(gang.next) + " 起触发神罚" : "",
                                  .life = gang.mIndex});
    Show("Banner/Life", alive);
}

void GangBoss::ShowTexts(const Gang& gang) {
    bool ranking = At("Rank/Image").IsShown();
    SetText("Rank/Fold", ranking ? "收起" : "展开");
    // The unfolded ranking grows into the room of the scrolled text, which is hidden meanwhile.
    Layouter::Set(At("Rank"), Measure::Grow, ranking ? 1 : 0);
    At("Introduce").GetAbove<ScrollView>()->node.Show(!ranking);
    if (ranking)
        SetText("Rank/Image/Text", Ranking(gang));
    SetText("Introduce", ownSkills ? std::string(Trim(Resources::Text("PayerSkill"))) : BossText(gang));
    SetText("ViewSkill/Text", ownSkills ? "BOSS技能" : "玩家技能");
}

Task GangBoss::GetFightInfo() {
    co_await GangJoin::GetGang();
}

void GangBoss::Press() {
    const Gang& gang = *GangJoin::CurrentGang();
    const GangGroup* own = gang.Member(Player::current->id);
    // A guild without a living boss gets the question for a level, which leads on to ChangBossLV
    // and Open. Whether this role may open one is decided there by OpenBoss, not here.
    if (gang.mIndex <= 0)
        TextEntry::Open({.title = "开启帮派BOSS\n" + LevelRules(gang),
                         .placeholder = "BOSS等级 1-6999",
                         .sure = "开启",
                         .answer =
                             [](const std::string& typed) {
                                 // The entry is closed before the level is checked, so after a
                                 // level out of range the button has to be pressed again.
                                 TextEntry::Close();
                                 ChangBossLV(typed);
                             },
                         .text = numbers::Text(BossLevel(gang)),
                         .selectsOnPress = true});
    else if (own && HasFoughtToday(*own, ServerTime()))
        Game().ShowRollTip(duel::NoMoreToday);
    else
        LoginRole::instance->Run(GangFight::Fight());
}

Task GangBoss::GetReward() {
    // It lives in the coroutine's frame, so claim can fill it by reference and the deed and Pay
    // can read the same result after the wait.
    BossReward reward;
    auto claim = [&](Gang& fresh) {
        reward = BossRewardOf(fresh, *Player::current);
        reward.NoteRounds(*Player::current); // is saved with the note of the deed, should the game end meanwhile
        if (reward.refusal.empty())
            reward.Credit(fresh, Player::current->id);
        return reward.refusal;
    };
    // The deed is given as a function because reward.win and reward.place are known only once
    // claim has run on the fresh guild.
    auto written = co_await GangJoin::UpdateGang(
        claim, [&] { return Deed{.kind = Deed::Claimed, .subject = reward.win, .number = reward.place}; });
    if (!written.AcceptedOrTellWhy())
        co_return;
    GangJoin::Instance->CloseShop();
    // Paying comes last, so a claim that was refused or not accepted leaves the role without the
    // reward.
    reward.Pay(*Player::current);
}

void GangBoss::ChangBossLV(const std::string& typed) {
    int level = TypedCount(typed);
    // The texts spell out 6999, so they have to change together with HighestBoss.
    if (level < 1 || level > HighestBoss)
        return Game().ShowTip("boss的等级应在1-6999级");
    Game().Confirm(
        "是否确认开启" + numbers::Text(level) +
            "级的Boss，开启后直到Boss被击退都不能再次选择，击退后可获得对应等级的帮会资金以及商店购买次数重置，"
            "每五天可以开启一次Boss\n<color=red>Boss每10级奖励会增加</color>\n请根据自己帮派的能力选择\n总血量" +
            ConvertNum2(BossLife(level)),
        [level] { LoginRole::instance->Run(Open(level)); }, "开启");
}

Task GangBoss::Open(int level) {
    // The guild is asked again here, since another master may have opened a boss while the
    // question was on the screen.
    auto written = co_await GangJoin::UpdateGang(
        [=](Gang& fresh) { return OpenBoss(fresh, level, Player::current->id, ServerTime()); });
    if (!written.AcceptedOrTellWhy())
        co_return;
    Game().ShowTip("开启成功");
    GangJoin::Instance->SelectNode("Content");
}
