/*
 * Builds the pages of rewards that a role can claim, one function for each page. A function reads
 * the role, makes a claim for each row of its table and gives a refusal to those that aren't open.
 * Most claims come from Milestone, which compares a figure of the role with what the row needs.
 * The role stays const throughout: what a claim changes beyond its rewards waits in its also
 * function. Some pages pass their claims through Untaken with the limit MostListed, the others
 * list each row.
 */
#include "activities/WeeklyPages.h"
#include "activities/Menu.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Brief.h"
#include "model/Calendar.h"
#include "model/GameConfig.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include "shop/Vip.h"
#include <algorithm>

using numbers::Text;

namespace {
constexpr std::size_t MostListed = 10;
constexpr double TenThousand = 10'000; // "w" in a title

Rewards operator+(Rewards first, const Rewards& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// The count is for each kind: Orbs(20) is 80 orbs in all.
Rewards Orbs(int count) {
    return {{"青龙宝珠", count}, {"白虎宝珠", count}, {"朱雀宝珠", count}, {"玄武宝珠", count}};
}

Rewards DragonStones(int count) {
    return {{"龙鳞", count}, {"龙血石", count}, {"空冥石", count}};
}

Rewards HolyFragments(int count) {
    return {{"圣装碎片", count}, {"圣器碎片", count}};
}

// A claim that is earned when `has` reaches `needs`.
Claim Milestone(const std::string& title, DateTime now, Rewards rewards, double has, double needs,
                const std::string& refusal) {
    // The title is part of the key, so rewording it makes a claim that was already taken look new,
    // and two rows with the same title would share one key.
    Claim claim{title, title + WeekSuffix(now), std::move(rewards)};
    // Reaching the need exactly is enough. A negative figure shows as 0 in the progress.
    if (has < needs) {
        claim.refusal = refusal;
        claim.lack = BriefText(std::max(has, 0.0)) + "/" + BriefText(needs);
    }
    return claim;
}
}

ClaimPage MonthGiftPage(const Player& role, DateTime now) {
    // Level 400 adds 13 * 400 = 5200 of each fragment to each day's gift and level 999 adds 12987;
    // outside that range the extra is 0.
    constexpr int FirstRaisedLevel = 400, LastRaisedLevel = 999; // levels
    int level = numbers::ToInt(role.level),
        more = level >= FirstRaisedLevel && level <= LastRaisedLevel ? 13 * level : 0;
    GiftWindow window = GiftWindowOf(now);
    // Counts from 1: in a window that begins on the 5th, the 7th is day 3. This needs both dates
    // in the same month. Outside 1 to Days no claim is open.
    int today = now.DayOfMonth() - window.first.DayOfMonth() + 1;
    ClaimPage page{"今天是" + now.Format("M月d日") + "，每天的礼包只在当天可领", {}};
    for (int day = 1; day <= GiftWindow::Days; day++) {
        // The key uses the day's number, so the mark that the title gets below doesn't affect it.
        Claim claim{(window.first + (day - 1) * DateTime::Day).Format("M月d日"),
                    window.name + "大礼包" + Text(day) + WeekSuffix(now), HolyFragments(1000 * day + more)};
        if (day != today)
            claim.refusal = day < today ? "已经过期了" : "还没到时间呢";
        // Taken is asked first, so that a past day that was claimed doesn't show as expired.
        claim.title += IsTaken(role, claim) ? "<color=red>(已领取)</color>"
                       : day < today        ? "<color=orange>(已过期)</color>"
                       : day > today        ? "<color=purple>(未领取)</color>"
                                            : "<color=green>(可领取)</color>";
        page.claims.push_back(std::move(claim));
    }
    return page;
}

ClaimPage PowerPage(const Player& role, DateTime now) {
    struct Row {
        int power; // in ten thousands; also the number of stones that it pays
        Reward charm, rarity;
        int pages, cloth;
    };
    const Row rows[] = {
        {10, {"防爆符", 50}, {"发光的石头", 1}, 100, 20},    {20, {"防爆符", 100}, {"发光的石头", 2}, 200, 40},
        {40, {"防爆符", 200}, {"发光的石头", 4}, 300, 80},   {80, {"防爆符", 400}, {"发光的石头", 6}, 400, 160},
        {160, {"防爆符", 800}, {"发光的石头", 8}, 500, 320}, {320, {"防爆符", 1600}, {"发光的石头", 10}, 600, 640},
        {640, {"刻铭符", 500}, {"神行の散", 12}, 700, 640},  {1280, {"刻铭符", 1000}, {"神行の散", 14}, 800, 640},
    };
    ClaimPage page{"当前战力 " + ConvertNum2(role.ce), {}};
    // The first row needs 10 * 10000 = 100000 power and pays 10 of the 六级原石, as the one number
    // serves for both.
    for (const auto& [power, charm, rarity, pages, cloth] : rows)
        page.claims.push_back(Milestone("战力达成" + Text(power) + "w", now,
                                        {charm, rarity, {"天罚残页", pages}, {"六级原石", power}, {"棉布5级", cloth}},
                                        role.ce, power * TenThousand, "战力不足，无法领取"));
    return page;
}

namespace {
struct Copy {
    int level;
    const char* id;
};

Claim CopiesCleared(const Player& role, DateTime now, const std::vector<Copy>& copies, Rewards rewards) {
    constexpr int Clears = 35;
    std::string title = "通关", refusal = "指定副本需要通关" + Text(Clears) + "次才可以领取\n当前已经完成：";
    int done = 0;
    for (const Copy& copy : copies) {
        const LogCopy* record = FindIn(role.logCopy, copy.id, &LogCopy::id);
        int clears = record ? numbers::ToInt(record->addcount) : 0;
        // Capped for each copy, so that clears of one can't stand in for another: 50, 35 and 10
        // make 80 of the 105 needed. The refusal still shows the uncapped 50.
        done += std::min(clears, Clears);
        // First and last are told by address, so copy must stay a reference. For three copies the
        // title reads 通关70、80和90副本.
        title += (&copy == &copies.front() ? "" : &copy == &copies.back() ? "和" : "、") + Text(copy.level);
        refusal += "\n" + Text(copy.level) + "副本" + Text(clears) + "/" + Text(Clears);
    }
    return Milestone(title + "副本", now, std::move(rewards), done, Clears * static_cast<double>(copies.size()),
                     refusal);
}
}

ClaimPage HuntPage(const Player& role, DateTime now) {
    const std::pair<int, std::vector<Copy>> groups[] = {
        {30, {{70, "5070063"}, {80, "5070062"}, {90, "5070064"}}},
        {60, {{100, "5070100"}, {110, "5070067"}, {120, "5070066"}}},
        {120, {{130, "5070096"}, {140, "5070097"}, {150, "5070101"}}},
        {240, {{160, "5070102"}, {170, "5070233"}, {180, "5070234"}}},
        {480, {{190, "5070235"}, {200, "5070236"}, {210, "5070237"}}},
        {960, {{220, "5070238"}, {230, "5070239"}, {240, "5070240"}, {250, "5070241"}}},
    };
    float kills = role.Killcount();
    ClaimPage page{"现有魂魄 " + ConvertNum2(kills) + "，一个算一次击杀；副本各要通关35次", {}};
    for (int amount : {20, 50, 125}) {
        double needs = amount * TenThousand;
        // The amount counts ten thousands of kills but single goods: 20 asks for 200000 kills and
        // pays 20 of each of seven kinds.
        page.claims.push_back(Milestone("击杀小怪" + Text(amount) + "w", now, DragonStones(amount) + Orbs(amount),
                                        kills, needs, "已击杀" + Text(kills) + "/" + Text(needs)));
    }
    for (const auto& [amount, copies] : groups)
        page.claims.push_back(CopiesCleared(role, now, copies, DragonStones(amount) + Orbs(amount)));
    return page;
}

ClaimPage SpendingPage(const Player& role, DateTime now) {
    struct Row {
        int ingots; // in ten thousands
        int glowing;
        Reward stone, cloth;
        Rewards others;
    };
    const Row rows[] = {
        {10, 1, {"六级原石", 10}, {"棉布4级", 10}, {{"龙鳞", 50}}},
        {30, 1, {"六级原石", 10}, {"棉布4级", 30}, {{"龙血石", 50}}},
        {50, 2, {"六级原石", 10}, {"棉布4级", 50}, {{"空冥石", 50}}},
        {100, 2, {"六级原石", 25}, {"棉布5级", 100}, Orbs(50)},
        {200, 3, {"六级原石", 25}, {"棉布5级", 200}, Orbs(75)},
        {500, 3, {"六级原石", 75}, {"棉布5级", 500}, Orbs(100)},
        {1000, 5, {"六级原石", 75}, {"棉布5级", 1000}, Orbs(125)},
        {2000, 5, {"六级原石", 75}, {"棉布5级", 1000}, Orbs(125)},
        {5000, 7, {"八级原石", 3}, {"棉布5级", 1000}, Orbs(225)},
        {8888, 7, {"八级原石", 3}, {"棉布5级", 1000}, Orbs(225)},
    };
    // Spending is the negative of MB: at -300000 the row of 30 is reached, and a positive MB
    // reaches none.
    double spent = -role.MB;
    std::string uncounted = GameConfig::Payments() ? "元宝福利、爵位和回收神装" : "爵位和回收神装";
    ClaimPage page{"累计消费 " + ConvertNum2(spent) + " 元宝\n" + uncounted + "不计入", {}};
    for (const auto& [ingots, glowing, stone, cloth, others] : rows)
        page.claims.push_back(Milestone(
            "消费达成" + Text(ingots) + "w", now, Rewards{{"发光的石头", glowing}, stone, cloth} + others, spent,
            ingots * TenThousand, "签到后才会统计，消费不足，无法领取\n你当前消费总额为:" + ConvertNum2(spent)));
    return page;
}

ClaimPage EndlessPage(const Player& role, DateTime now) {
    constexpr std::pair<int, int> Rows[] = {{500, 100},  {1000, 150}, {2000, 200}, {3000, 250}, {4000, 300},
                                            {5000, 350}, {6000, 400}, {6500, 500}, {6900, 600}};
    std::string standing = "当前无尽层数：" + Text(role.AnswerScore2);
    std::vector<Claim> claims;
    for (auto [floors, orbs] : Rows)
        claims.push_back(Milestone("无尽层数达到" + Text(floors), now, Orbs(orbs), role.AnswerScore2, floors,
                                   "无尽层数不足，无法领取\n" + standing));
    return {standing, Untaken(role, std::move(claims), MostListed)};
}

ClaimPage TowerPage(const Player& role, DateTime now) {
    struct Stretch {
        int last, step;
    };
    // These eleven floors are written out; the stretches below add 8, 5, 25 and 51 more, which
    // makes 100 in all.
    std::vector<int> floors{100, 200, 500, 800, 1500, 3000, 5000, 8000, 10'000, 15'000, 20'000};
    // Each stretch goes on from the last floor so far, so their order matters. The steps divide
    // the distances evenly; otherwise a stretch would run past its end.
    for (auto [last, step] : {Stretch{100'000, 10'000}, {350'000, 50'000}, {600'000, 10'000}, {2'130'000, 30'000}})
        while (floors.back() < last)
            floors.push_back(floors.back() + step);

    std::string standing = "当前通天层数：" + Text(role.Sky3());
    std::vector<Claim> claims;
    for (int floor : floors) {
        // The claims made so far give the floor's place: the first eight pay 3 dishes, the ninth
        // (10000) pays 4, and from the 49th (600000) on it stays at 9. The whole list is therefore
        // built before Untaken sees it.
        int dishes = std::min(3 + static_cast<int>(claims.size()) / 8, 9);
        claims.push_back(Milestone("通天达成" + Text(floor), now,
                                   Rewards{{"蛋炒饭", dishes}} + DragonStones(70 * dishes),
                                   static_cast<double>(role.Sky3()), floor, "通天层数不足，无法领取\n" + standing));
    }
    return {.standing = standing, .claims = Untaken(role, std::move(claims), MostListed), .redealsAfterClaim = true};
}

ClaimPage VipPage(const Player& role, DateTime now) {
    // VIP 4 has no row of its own and so has earned only the first.
    constexpr std::pair<int, int> Rows[] = {{3, 5},  {5, 8},   {6, 11},  {7, 14},  {8, 17},
                                            {9, 20}, {10, 23}, {11, 26}, {12, 29}, {13, 32}};
    std::string standing = "当前VIP等级：" + Text(role.Vip());
    std::vector<Claim> claims;
    for (auto [level, scrolls] : Rows) {
        claims.push_back(Milestone("VIP等级达到" + Text(level), now, {{"心法直升卷", scrolls}}, role.Vip(), level,
                                   "VIP等级不足，无法领取\n" + standing));
        // The role is const here, so the extra purchase is left to the player that is passed in
        // when the claim's function runs.
        claims.back().also = [](Player& buyer) {
            buyer.shtc++;
            Game().ShowRollTip("黑市购买次数+1");
        };
    }
    return {standing + "；每档另加一次黑市购买", Untaken(role, std::move(claims), MostListed)};
}

namespace {
// The words in the names of divine pieces, with their points. A piece counts by the first one that its name contains.
constexpr std::pair<std::string_view, int> DivineWords[] = {
    {"星光", 1},  {"沧溟", 2},  {"神舞", 3},  {"霸王", 4},   {"咸鱼", 6},    {"天仙", 8},   {"金仙", 10}, {"玄仙", 12},
    {"仙王", 15}, {"仙帝", 18}, {"超圣", 22}, {"绝圣", 25},  {"霸圣", 28},   {"帝圣", 31},  {"神圣", 35}, {"神帝", 39},
    {"至尊", 44}, {"主宰", 49}, {"天道", 55}, {"轮回", 60},  {"往生", 65},   {"混沌", 70},  {"虚无", 75}, {"远古", 80},
    {"神魔", 85}, {"本源", 90}, {"神罚", 95}, {"永恒", 100}, {"Zorva", 105}, {"乾坤", 110},
};

int PointsOf(const Equipment& piece) {
    // The order decides when a name holds several words: 金仙王 contains both 金仙 and 仙王 and counts
    // 10, not 15.
    for (auto [word, points] : DivineWords)
        if (Contains(piece.nickName, word))
            return points;
    return 0;
}

int DivineScore(const Player& role) {
    int score = 0;
    // An empty slot adds nothing. With at most 110 points for a piece, the top row of 440 takes
    // four pieces or more.
    for (int slot = 0; slot < MainSlots; slot++)
        if (const auto& piece = role.equipmentlist[slot])
            score += PointsOf(*piece);
    return score;
}
}

ClaimPage DivinePage(const Player& role, DateTime now) {
    constexpr std::pair<int, int> Rows[] = {
        {8, 100},   {12, 100},  {16, 150},  {20, 150},  {24, 200},  {28, 200},  {32, 250},  {40, 250},
        {48, 300},  {56, 300},  {64, 350},  {72, 350},  {80, 400},  {88, 400},  {96, 500},  {108, 500},
        {120, 550}, {130, 600}, {140, 600}, {150, 600}, {160, 600}, {170, 600}, {180, 600}, {190, 600},
        {200, 600}, {220, 600}, {240, 620}, {260, 620}, {280, 640}, {300, 640}, {320, 660}, {340, 660},
        {360, 680}, {380, 680}, {400, 700}, {420, 700}, {440, 720},
    };
    int score = DivineScore(role);
    std::vector<Claim> claims;
    // Each number of stones divides by 5 without a rest, so 550 of the first come with 110 of the
    // second.
    for (auto [needs, stones] : Rows)
        claims.push_back(Milestone("神装分数达到 " + Text(needs), now,
                                   {{"玄星石", stones}, {"极冰石胆", stones / 5}, {"龙纹黑金", 2}}, score, needs,
                                   "神装分数不足\n当前进度为" + Text(score) + "/" + Text(needs)));
    return {.standing = "身上的神装共 " + Text(score) + " 分",
            .claims = Untaken(role, std::move(claims), MostListed),
            .redealsAfterClaim = true};
}

ClaimPage MembershipPage(const Player& role, DateTime now) {
    struct Row {
        const char* name;
        bool held;
        int fragments;
    };
    auto membership = [&](int tier, int fragments) {
        // A higher tier includes the lower ones: vip 3 holds the first three rows.
        return Row{MembershipOf(tier).name, role.xo->vip >= tier, fragments};
    };
    const LogSetting2& partner = role.pc.log;
    const Row rows[] = {
        membership(1, 10'000),
        membership(2, 20'000),
        membership(3, 30'000),
        membership(4, 40'000),
        membership(5, 50'000),
        {"伙伴黄金月卡", partner.goldCard > 0, 10'000},
        {"伙伴钻石月卡", partner.GemCard > 0, 20'000},
        {"伙伴至尊月卡", partner.MaxCard > 0, 30'000},
    };
    std::vector<Claim> claims;
    // Made without Milestone, since a membership is either held or not and has no figure to
    // compare. The key takes the bare name, without the red mark of the title.
    for (const Row& row : rows)
        claims.push_back({.title = row.name + std::string("<color=red>[未领取]</color>"),
                          .key = row.name + WeekSuffix(now),
                          .rewards = HolyFragments(row.fragments),
                          .refusal = row.held ? "" : "条件不足，无法领取",
                          .lack = "未开通",
                          .also = [fragments = row.fragments, now](Player& member) {
                              // Runs after this function has returned, hence fragments and now are
                              // captured as copies.
                              XianJieAtt& totals = *member.xo;
                              totals.szsp += fragments;
                              // The count rises with each claim, but the date is written only when
                              // it reaches 1, and it is the date for which the page was built.
                              if (++totals.gmc == 1)
                                  totals.gmtime = now.Format("yyyy/MM/dd");
                          }});
    return {"会员和伙伴月卡，每档每周可领一次", Untaken(role, std::move(claims), MostListed), "已经领取了所有奖励"};
}
