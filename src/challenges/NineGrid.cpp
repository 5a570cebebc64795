/*
 * Plays a game of chance in which each newly opened cell pays the next prize of a list. LuckNine
 * rolls on a copy of the board, settles prizes and price as one trade, and only then takes over
 * the new board and counts. ResetGame draws another list and closes the cells. Prizes and daily
 * counts live in the role and are saved, while the open cells and `star` last only as long as this
 * object.
 */
#include "challenges/NineGrid.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Strings.h"
#include "model/Batch.h"
#include "model/Player.h"
#include "model/Rewards.h"

namespace {
constexpr int PlaySource = 175, ResetSource = 176; // sources
constexpr int MostPlays = 100;
constexpr auto OverTheLimit = "该活动次数已达到上限\n明天再来吧", Success = "恭喜你破阵成功";

// How many prizes are drawn from which names. A name that is listed twice is twice as likely.
struct Pool {
    int prizes;
    std::string_view names;
};
// The numbers of prizes must add up to Cells, as Init replaces a list of any other length. The
// order of the pools is that of the stars: the first pool gives stars 1 to 3, the last one star 9.
constexpr Pool Pools[] = {
    {3,
     "10000元宝 龙鳞 卷轴·三级速度 龙血石 属性转换符 空冥石 重铸石 白虎宝珠 刻铭符 青龙宝珠 牛排 烧鸡 朱雀宝珠 棉布3级 "
     "玄武宝珠"},
    {3, "蛋炒饭 棉布4级 卷轴·四级速度 咖喱饭 卷轴·五级速度 六级原石 蛋炒饭 棉布4级 卷轴·四级速度 易容丹 咖喱饭 "
        "卷轴·五级速度 六级原石 卷轴·六级速度 七级原石"},
    {2, "更名卡 青椒肉丝 青椒肉丝 卷轴·七级速度 卷轴·强化13 青椒肉丝 七级原石 青椒肉丝 卷轴·七级速度 青椒肉丝 "
        "卷轴·强化13 青椒肉丝 七级原石 发光的石头"},
    {1, "鱼香肉丝 卷轴·九级速度 棉布5级 鱼香肉丝 卷轴·强化14 卷轴·强化14 卷轴·强化15 卷轴·八级速度 八级原石"}};

std::vector<std::string> DrawPrizes() {
    std::vector<std::string> prizes;
    for (const Pool& pool : Pools) {
        auto names = Words(pool.names);
        for (int i = 0; i < pool.prizes; i++)
            prizes.emplace_back(Random::OneOf(names));
    }
    return prizes;
}

// Settles a trade if the day's limit allows it. The ingots are checked first. `code` tells whether a play or a reset
// hit that limit.
bool Pay(const Active& day, Trade trade, int source, const char* code) {
    if (!trade.CanPay() || day.maxnineCount >= 0)
        return trade.Settle(source);
    Game().ShowTip(std::string(OverTheLimit) + code);
    return false;
}

bool PayReset(Active& day) {
    if (day.ninefrontfreencount >= 1) {
        Game().ShowTip("剩余免费重置次数:" + numbers::Text(--day.ninefrontfreencount));
        return true;
    }
    Trade price;
    price.Take(Currency::Ingots, NineGrid::ResetPrice);
    return Pay(day, price, ResetSource, "02");
}

void TellPrize(std::size_t star, const Reward& prize) {
    Game().ShowRollTip("获得" + std::to_string(star) + "星奖励，得到" + RewardsText({prize}) +
                       (star < NineGrid::Cells ? "\n攻略成功自动进入下一轮" : ""));
}

// The cells that are open after one more play.
std::vector<int> Roll(std::vector<int> open) {
    // On an empty board the first roll can't fail. Rolls of 4, 7 and 4 open two cells and end the
    // play. With eight cells open, one roll in nine clears the board.
    while (open.size() < NineGrid::Cells) {
        int cell = Random::Whole(1, NineGrid::Cells);
        if (Has(open, cell))
            break;
        open.push_back(cell);
    }
    return open;
}
}

void NineGrid::Init(Player& role) {
    if (role.activity.ninereward.size() == Cells)
        return;
    role.activity.ninereward = DrawPrizes();
    Game().SaveGame(false);
}

void NineGrid::ResetGame(Player& role) {
    Active& day = role.activity;
    // Counted before PayReset, because Pay reads the new count: from 1 it falls to 0 and a paid
    // reset may go through; from 0 it falls to -1 and is refused.
    day.maxnineCount--;
    if (PayReset(day)) {
        day.ninefrontPercent += std::exchange(star, 0);
        day.ninereward = DrawPrizes();
        already.clear();
    }
    Game().SaveGame(false);
}

bool NineGrid::LuckNine(Player& role) {
    if (IsCleared())
        return false;
    Init(role);
    Active& day = role.activity;
    std::vector<int> open = Roll(already);
    Rewards won;
    for (std::size_t place = already.size(); place < open.size(); place++)
        won.push_back({day.ninereward[place], 1});
    if (open.size() < Cells) // a play that fails is consoled with the first prize
        won.push_back({day.ninereward.front(), 1});
    Trade trade = GiftOf(won);
    trade.Take(Currency::Ingots, PlayPrice);
    // The open cells and the counts are still untouched here, so a refusal only drops the roll.
    if (!Pay(day, trade, PlaySource, "01"))
        return false;

    World& world = Game();
    for (std::size_t place = already.size(); place < open.size(); place++)
        TellPrize(place + 1, won[place - already.size()]);
    already = std::move(open);
    day.start = true;
    day.ninefrontCount += static_cast<int>(won.size());
    // Equals the number of rolls: one for each new cell, and one for the failure, which the
    // consolation prize stands for. Going from two open cells to four and then failing adds 3.
    star += static_cast<int>(won.size());
    if (IsCleared())
        world.ShowTip(Success);
    else
        world.ShowRollTip("攻略失败\n获得安慰奖" + RewardsText({won.back()}));
    world.SaveGame(false);
    return true;
}

void NineGrid::Luck100(Player& role) {
    int plays = 0;
    {
        // One save at the end replaces a save for each play. The block ends before it, so that
        // saving is on again by then.
        ScopedSwitch unsaved(World::save, false);
        while (plays < MostPlays && LuckNine(role))
            plays++;
    }
    if (plays == 0)
        return;
    if (IsCleared())
        Game().ShowTip(Success + ("\n本次破阵共" + numbers::Text(plays)) + "次，消耗元宝" +
                       numbers::Text(plays * PlayPrice / 10'000) + "w元宝");
    Game().SaveGame(false);
}
