/*
 * Works out which VIP gifts a role may take and hands them out. PagesOf turns a score into a
 * number of unlocked pages, OpenGifts removes those whose keys are in role.vl, and the functions
 * that show, count, give or write off gifts build on that. Keys are added once a gift is given or
 * written off. The extra reward for high scores and the membership's sign-in gift follow rules of
 * their own, but also pay through a trade.
 */
#include "shop/Vip.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "inventory/GiftPacks.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/Table.h"
#include "model/VipScores.h"
#include "model/World.h"
#include <algorithm>

namespace {
constexpr double ScorePerYuan = 165;
constexpr int GiftSource = -1, ExtraSource = 1;

constexpr Membership Memberships[HighestTier] = {
    {"白金会员", "#5E3939", 100, 30, 100},    {"铂金会员", "#006BFF", 200, 50, 200},
    {"王者会员", "#FF5600", 500, 100, 500},   {"荣耀会员", "#FF0000", 1000, 200, 1000},
    {"冠名大佬", "#EE0099", 5000, 500, 5000},
};

// How many pages a score unlocks, counted over all rounds.
int PagesOf(double score) {
    constexpr auto Bands = "A_New_Config/VIPlist";
    // From this score on nothing is unlocked. Functions that ask what was missed therefore pass
    // EndOfGifts - 1.
    if (score >= EndOfGifts)
        return 0;
    for (TableRow row : Table(Bands, Resources::Text(Bands), Table::NewConfig).CompleteRows(0, 3)) {
        int from = row.Whole(0), to = row.Whole(1), pages = row.Whole(2);
        // A band includes its lower end but not its upper one, so a score on the border belongs to
        // the next band. A score outside the bands unlocks no pages.
        if (row.Good() && score >= from && score < to)
            return pages;
    }
    return 0;
}

// The keys of the page's gifts that the score unlocks and the role hasn't had: "round_page".
std::vector<std::string> OpenGifts(const Player& role, int page, double score) {
    // With 12 pages to a round, 14 unlocked pages are one full round and 2 pages of the next. Page
    // 2 is then open as "0_2" and "1_2", page 5 only as "0_5". The oldest round comes first, and
    // callers that take one gift rely on that.
    int pages = PagesOf(score), rounds = pages / LastGiftPage;
    std::vector<std::string> open;
    for (int round = 0; round < rounds || (round == rounds && page <= pages % LastGiftPage); round++) {
        std::string key = numbers::Text(round) + "_" + numbers::Text(page);
        if (!Has(role.vl, key))
            open.push_back(key);
    }
    return open;
}

std::string ClaimText(const Rewards& gift) {
    return Joined(gift, "\n", [](const Reward& one) {
        return "领取 " + ColouredName(one.name) + " *" + numbers::Text(one.count) + "成功";
    });
}

// ---- the extra reward; its steps count millions of score

constexpr int Million = 1'000'000, StepWidth = 5, MostExtraRewards = 101;

std::string NextStep(int step) {
    // After step 40 the text names step 45, which is 45,000,000 of score.
    int next = step + StepWidth;
    return "\n下次领取需要达到" + numbers::Text(next) + "神(" + ConvertNum2(static_cast<double>(next) * Million) +
           "积分)";
}

void PayStep(Player& role, int step) {
    if (role.mo->vvl >= MostExtraRewards)
        return Game().ShowTip("当前奖励已经全部领取完毕");
    Trade trade = GiftOf({{"10000元宝", 260'000}, {"神器の碎片", 100'000}});
    // Ten of each pack, from the first recharge to the last level, on top of the two items above.
    for (int page = 0; page <= LastGiftPage; page++)
        trade.Give(VipPackName(page), 10);
    if (!trade.Settle(ExtraSource))
        return;
    // Only now is the step used up. If the trade fails, it stays in vvn and can be claimed again.
    role.mo->vvl++;
    std::erase(role.mo->vvn, step);
    Game().SaveGame(true);
    Game().ShowTipALL("领取" + numbers::Text(step) + "神奖励成功" + NextStep(step));
}
}

// ---- score and level

std::optional<double> NextVipScore(const Player& role) {
    // Finds the first score not yet reached, which requires VipScores to rise. A score that is met
    // exactly counts as reached.
    auto next = std::ranges::find_if_not(VipScores, [&](double needed) { return role.Vipscore2() >= needed; });
    return next == std::end(VipScores) ? std::nullopt : std::optional(*next);
}

std::string GetVIPInfo(const Player& role) {
    auto next = NextVipScore(role);
    return "VIP:" + numbers::Text(role.Vip()) + "(" + numbers::Text(role.Vipscore2()) + "/" +
           (next ? numbers::Text(*next) : "∞") + ")[签到获得]" + numbers::Text(SignVIPScore(role.GetSignt()));
}

std::string NextVipText(const Player& role) {
    auto next = NextVipScore(role);
    if (!next)
        return "已满级\n继续充值可重复领取之前的礼包";
    // The fraction is cut and one yuan added, so that the sum is enough: 1000 missing points are
    // 6.06 yuan and shown as 7.
    return "还需要￥" + numbers::Text(numbers::ToLong((*next - role.Vipscore2()) / ScorePerYuan) + 1) +
           "升级\nVIP升级之后可以在VIP介绍页面领取对应的礼包";
}

int SignVIPScore(int days) {
    // Only full months of 30 days count: 29 days bring 0, 30 bring 3000, 60 bring 8000 and 90
    // bring 18,000.
    int months = days / 30;
    return months < 1 ? 0 : months == 1 ? 3000 : months * 10'000 - 12'000;
}

// ---- gifts

Rewards VipExtras(int page) {
    constexpr int FirstWithNotes = 9, Notes[] = {900, 2400, 5500, 17'000};
    if (page == 2)
        return {{"黄金月卡", 1}};
    if (page == 4)
        return {{"钻石月卡", 1}};
    // Also keeps the index below within Notes, which has one number for each page from 9 to 12.
    // Page 10 gets 2400 notes.
    if (page < FirstWithNotes || page > LastGiftPage)
        return {};
    return {{"黄金月卡", 3}, {"钻石月卡", 3}, {"10000元宝", Notes[page - FirstWithNotes]}};
}

bool HasVipGift(const Player& role, int page) {
    // The pages after the last gift belong to the cards and the tycoon's pack, and have nothing to
    // claim.
    return page <= LastGiftPage && !OpenGifts(role, page, role.Vipscore2()).empty();
}

int UntakenGifts(const Player& role) {
    if (role.Vipscore2() >= EndOfGifts)
        return 0;
    std::size_t untaken = 0;
    // Counts up to the highest score that still gives gifts, so gifts the role hasn't reached yet
    // are included. Past the end it is 0, and MissedGift speaks for them.
    for (int page = 0; page <= LastGiftPage; page++)
        untaken += OpenGifts(role, page, EndOfGifts - 1).size();
    return static_cast<int>(untaken);
}

std::string MissedGift(const Player& role, int page) {
    bool missed = role.Vipscore2() >= EndOfGifts && !OpenGifts(role, page, EndOfGifts - 1).empty();
    return missed ? "VIP积分" + ConvertNum0(EndOfGifts) + "起不再发放" : "";
}

void GetGift(Player& role, int page) {
    // A page above the role's level is ignored without a message.
    if (page < 0 || page > std::min(role.Vip(), LastGiftPage))
        return;
    auto open = OpenGifts(role, page, role.Vipscore2());
    if (open.empty())
        return Game().ShowTipALL("已经领取过了");
    Rewards gift = VipExtras(page);
    // The pack goes before the extras, which also puts it first in the message.
    gift.insert(gift.begin(), {VipPackName(page), 1});
    if (!GiftOf(gift).Settle(GiftSource))
        return;
    // One call gives one round's gift, the oldest open one; a page with two open rounds needs two
    // calls. The key is noted only after the trade has settled, so a failed one doesn't cost the
    // gift.
    role.vl.push_back(open.front());
    Game().ShowRollTip(page == 0 ? "领取首充礼包成功" : ClaimText(gift));
    Game().SaveGame(false);
}

void ClearVIP(Player& role) {
    // Marks gifts as taken without giving them, at most one for each page: the oldest that the
    // score in log->vs unlocks.
    for (int page = 0; page <= std::min(role.Vip(), LastGiftPage); page++)
        if (auto open = OpenGifts(role, page, role.log->vs); !open.empty())
            role.vl.push_back(open.front());
    Game().SaveGame(false);
}

bool MV(Player& role, int ori) {
    // Millions of score, rounded down to a multiple of five: 43,000,000 gives 40.
    int reached = numbers::ToInt(role.Vipscore2() / Million) / StepWidth * StepWidth;
    // Tries the steps from ori up to the reached one, itself included. From 30 to 40 these are 30,
    // 35 and 40. The first that is still in vvn is handled and ends the call, so each call pays
    // one step at most.
    for (int step = ori; ori < reached && step <= reached; step += StepWidth)
        if (Has(role.mo->vvn, step)) {
            PayStep(role, step);
            return true;
        }
    Game().ShowTip(
        "已经领取过" + numbers::Text(reached) + "神奖励" + NextStep(reached) +
        (ori < reached
             ? ""
             : "\n此设定只给充值10神并且4000万积分以上的玩家提供，原因是，正常vip礼包的资源，只设定了40神，"
               "之后是我手动发放的，上次更新开始我放到这里了\n<color=red>暂时不对充值10神以下玩家开放</color>"));
    return false;
}

// ---- the paid membership

const Membership& MembershipOf(int tier) {
    // Tiers outside the range get the nearest one, so the index fits the table: tier 0 reads the
    // first row.
    return Memberships[std::clamp(tier, 1, HighestTier) - 1];
}

void VIPGift(Player& role) {
    // Needed although MembershipOf limits the tier: without it, a role with no membership would
    // receive the gift of the first tier.
    if (role.xo->vip < 1 || role.xo->vip > HighestTier)
        return;
    const Membership& member = MembershipOf(role.xo->vip);
    Trade trade;
    trade.Give(Currency::SpiritStones, member.spiritStones);
    trade.Give(Currency::MagicCoins, member.magicCoins);
    if (trade.Settle(GiftSource))
        Game().ShowRollTip(std::string("获得<color=") + member.colour + ">" + member.name + "</color>签到奖励灵石*" +
                           numbers::Text(member.spiritStones) + "魔币*" + numbers::Text(member.magicCoins));
}
