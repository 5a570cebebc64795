#include "challenges/Puzzle.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "model/Calendar.h"
#include "model/Player.h"
#include "model/Rewards.h"
#include "model/World.h"

namespace {
constexpr int RewardsPerDay = 3, WhitePercent = 50;
constexpr int PriceSource = 300, RewardSource = -1; // sources
const Reward ForTakingPart{"鱼香肉丝", 2};

// The code under which the day's first reward is noted. They are 11, 12, 13 on Monday, from 31 on Wednesday, from 51 on
// Friday.
int FirstCode(DateTime now) {
    return now.DayOfWeek() * 10 + 1;
}

// Whether a reward can still be won that day. If not, tells the player why.
bool MayPlay(const Player& role, DateTime now) {
    bool usedUp = Puzzle::GetSurplusCount(role, now) < 1;
    if (usedUp)
        Game().ShowTip(
            "今日奖励次数已经用完，无法获得奖励\n活动需要每期都参加，否则不会重置直到下一次或者下下一次才会重置");
    else if (!FiveChessPass(now))
        Game().ShowTip("不在活动时间内，无法参与此活动\n如24点前没有退出游戏可尝试重进游戏");
    return !usedUp && FiveChessPass(now);
}

// Notes one more of the day's rewards. The list is only cleared by the first reward on another weekday.
void ReduceCount(Player& role, DateTime now) {
    int code = FirstCode(now);
    if (!Has(role.chesslog, code))
        role.chesslog.clear();
    while (Has(role.chesslog, code))
        code++;
    role.chesslog.push_back(code);
}

// The prize for a solved board. It depends on how many of the day's rewards are left after this one.
Rewards PrizeFor(int left) {
    if (left > 0)
        return {ForTakingPart, {"青椒肉丝", 3}};
    return {ForTakingPart, {"副本重置卡", 2}, {"BOSS刷新卡", 2}};
}

// Whether the bag has room for the prize; if not, the player hears it. Asked before the board is solved, which can't be
// undone.
bool HasRoomForPrize(const Player& role, DateTime now) {
    return !Game().Refuses(GiftOf(PrizeFor(Puzzle::GetSurplusCount(role, now) - 1)).Refusal());
}

bool Pay(int ingots) {
    Trade price;
    price.Take(Currency::Ingots, ingots);
    if (price.CanPay())
        return price.Settle(PriceSource);
    Game().ShowRollTip("元宝不足");
    return false;
}
}

bool Puzzle::IsBlack(Spot spot) const {
    bool onBoard = spot.row >= 0 && spot.row < Side && spot.column >= 0 && spot.column < Side;
    return onBoard && board.list[IndexOf(spot)] == Black;
}

int Puzzle::BlackPieces() const {
    return static_cast<int>(std::ranges::count(board.list, Black));
}

int Puzzle::GetSurplusCount(const Player& role, DateTime now) {
    auto today = [first = FirstCode(now)](int code) { return code >= first && code <= first + RewardsPerDay; };
    return RewardsPerDay - static_cast<int>(std::ranges::count_if(role.chesslog, today));
}

void Puzzle::Init(const Player& role, DateTime now) {
    if (!MayPlay(role, now))
        return;
    for (int& piece : board.list)
        piece = Random::Whole(0, 99) < WhitePercent ? White : Black;
    alreadyStep = 0;
    maxStep = FreeSteps;
}

std::vector<Puzzle::Spot> Puzzle::TurnedBy(Spot tapped) const {
    if (!IsBlack(tapped))
        return {};
    std::vector<Spot> turned{tapped};
    for (auto [down, right] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
        for (Spot at{tapped.row + down, tapped.column + right}; IsBlack(at); at = {at.row + down, at.column + right})
            turned.push_back(at);
    return turned;
}

void Puzzle::Tap(Player& role, Spot spot, DateTime now) {
    std::vector<Spot> turned = TurnedBy(spot);
    if (turned.empty())
        return Game().ShowRollTip("请选择黑色棋子");
    if (alreadyStep >= maxStep)
        return Game().ShowRollTip("次数不足");
    bool solves = std::ssize(turned) == BlackPieces();
    if (solves && !HasRoomForPrize(role, now))
        return;
    alreadyStep++;
    for (Spot one : turned)
        board.list[IndexOf(one)] = White;
    if (solves)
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
    if (!MayPlay(role, now) || !HasRoomForPrize(role, now) || !Pay(FinishPrice))
        return;
    std::ranges::fill(board.list, White);
    GetReward(role, now);
    Game().ShowRollTip("棋局已经完成");
}

void Puzzle::GetReward(Player& role, DateTime now) {
    if (!MayPlay(role, now))
        return;
    int left = GetSurplusCount(role, now) - 1;
    bool solved = BlackPieces() == 0;
    Rewards rewards = solved ? PrizeFor(left) : Rewards{ForTakingPart};
    if (!GiftOf(rewards).Settle(RewardSource))
        return;
    ReduceCount(role, now);
    std::string outlook = !solved    ? ""
                          : left > 0 ? "\n\n今日还可获得" + numbers::Text(left) + "次奖励"
                                     : "\n\n今日奖励次数已经用完，再次参与活动将无法获得奖励";
    if (left > 0)
        Init(role, now);
    Game().ShowTip("获得\n" + RewardsText(rewards, "\n") + outlook);
    Game().SaveGame(false);
}
