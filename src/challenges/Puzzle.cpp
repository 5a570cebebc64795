#include "challenges/Puzzle.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "model/Calendar.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "shop/Rewards.h"

namespace {
constexpr int RewardsADay = 3, WhitePercent = 50;
constexpr int Spent = 300, Rewarded = -1; // sources
const Reward ForTakingPart{"鱼香肉丝", 2};

// A day's rewards are written down as 11, 12, 13 on Monday, from 31 on Wednesday, from 51 on Friday.
int FirstCode(DateTime now) {
    return now.DayOfWeek() * 10 + 1;
}

bool MayPlay(const Player& role, DateTime now) {
    bool usedUp = Puzzle::GetSurplusCount(role, now) < 1;
    if (usedUp)
        Game().ShowTip(
            "今日奖励次数已经用完，无法获得奖励\n活动需要每期都参加，否则不会重置直到下一次或者下下一次才会重置");
    else if (!FiveChessPass(now))
        Game().ShowTip("不在活动时间内，无法参与此活动\n如24点前没有退出游戏可尝试重进游戏");
    return !usedUp && FiveChessPass(now);
}

// The first reward of a day wipes out those of the day before; nothing else does.
void ReduceCount(Player& role, DateTime now) {
    int code = FirstCode(now);
    if (std::ranges::count(role.chesslog, code) == 0)
        role.chesslog.clear();
    while (std::ranges::count(role.chesslog, code) > 0)
        code++;
    role.chesslog.push_back(code);
}

// Of a solved board, with so many rewards left after it.
Rewards PrizeFor(int left) {
    if (left > 0)
        return {ForTakingPart, {"青椒肉丝", 3}};
    return {ForTakingPart, {"副本重置卡", 2}, {"BOSS刷新卡", 2}};
}

bool Pay(int ingots) {
    Trade price;
    price.Take(Currency::Ingots, ingots);
    if (price.CanPay())
        return price.Settle(Spent);
    Game().ShowRollTip("元宝不足");
    return false;
}
}

int Puzzle::BlackPieces() const {
    return static_cast<int>(std::ranges::count(board.list, Black));
}

int Puzzle::GetSurplusCount(const Player& role, DateTime now) {
    auto today = [first = FirstCode(now)](int code) { return code >= first && code <= first + RewardsADay; };
    return RewardsADay - static_cast<int>(std::ranges::count_if(role.chesslog, today));
}

void Puzzle::Init(const Player& role, DateTime now) {
    if (!MayPlay(role, now))
        return;
    for (int& piece : board.list)
        piece = Random::Whole(0, 99) < WhitePercent ? White : Black;
    alreadyStep = 0;
    maxStep = FreeSteps;
}

void Puzzle::Tap(Player& role, int row, int column, DateTime now) {
    if (IsWhite(row, column))
        return Game().ShowRollTip("请选择黑色棋子");
    if (alreadyStep >= maxStep)
        return Game().ShowRollTip("次数不足");
    alreadyStep++;
    board.list[Place(row, column)] = White;
    auto black = [this](int x, int y) { return x >= 0 && x < Side && y >= 0 && y < Side && !IsWhite(x, y); };
    for (auto [down, right] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
        for (int x = row + down, y = column + right; black(x, y); x += down, y += right)
            board.list[Place(x, y)] = White;
    if (BlackPieces() == 0)
        GetReward(role, now);
}

void Puzzle::BuyStep(Player& role, DateTime now) {
    if (maxStep >= MostSteps)
        return Game().ShowRollTip("购买次数已经上限");
    if (!MayPlay(role, now) || !Pay(StepPrice))
        return;
    maxStep++;
    Game().ShowRollTip("步数+1，扣除10000元宝");
    Game().SaveGame(false);
}

void Puzzle::Finish(Player& role, DateTime now) {
    if (!MayPlay(role, now))
        return;
    if (std::string refusal = GiftOf(PrizeFor(GetSurplusCount(role, now) - 1)).Refusal(); !refusal.empty())
        return Game().ShowTip(refusal);
    if (!Pay(FinishPrice))
        return;
    std::ranges::fill(board.list, White);
    GetReward(role, now);
    Game().ShowRollTip("棋局已经完成");
}

void Puzzle::GetReward(Player& role, DateTime now) {
    if (!MayPlay(role, now))
        return;
    int left = GetSurplusCount(role, now) - 1;
    ReduceCount(role, now);
    bool solved = BlackPieces() == 0;
    Rewards rewards = solved ? PrizeFor(left) : Rewards{ForTakingPart};
    std::string outlook = !solved    ? ""
                          : left > 0 ? "\n\n今日还可获得" + numbers::Text(left) + "次奖励"
                                     : "\n\n今日奖励次数已经用完，再次参与活动将无法获得奖励";
    for (const auto& [name, count] : rewards)
        role.bag.AddItem(GetItem(name, 0).get(), true, count, Rewarded);
    if (left > 0)
        Init(role, now);
    Game().ShowTip("获得\n" + Listed(rewards, "\n") + outlook);
    Game().SaveGame(false);
}
