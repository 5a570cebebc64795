#include "challenges/FiveChess.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "model/Player.h"
#include "model/World.h"

namespace {
const Registered<FiveChess> registered{"FiveChess"};

DateTime Now() {
    return DateTime::InChina(Game().Now());
}
}

template <class Move>
void FiveChess::Play(Move move) {
    std::invoke(move, puzzle, *Player::current, Now());
    UpdateUI();
}

void FiveChess::Start() {
    Draw();
    OnClick("AddSetp", [this] { Play(&Puzzle::BuyStep); });
    OnClick("Reset", [this] { Play(&Puzzle::Init); });
    OnClick("End", [this] { AskToEnd(); });
    OnClick("OneKey", [this] { Game().Confirm("是否消耗25w元宝直接完成棋局", [this] { Play(&Puzzle::Finish); }); });
}

void FiveChess::Shown() {
    if (puzzle.BlackPieces() == 0 || Puzzle::GetSurplusCount(*Player::current, Now()) < 1)
        Play(&Puzzle::Init);
    else
        UpdateUI();
}

void FiveChess::Draw() {
    for (int x = 0; x < Puzzle::Side; x++)
        for (int y = 0; y < Puzzle::Side; y++) {
            Object& piece = At("Chess").CreateFrom("Challenges/Piece");
            piece.name = numbers::Text(x) + "_" + numbers::Text(y);
            piece.OnClick([this, x, y] {
                puzzle.Tap(*Player::current, x, y, Now());
                UpdateUI();
            });
        }
}

void FiveChess::AskToEnd() {
    if (puzzle.BlackPieces() == 0)
        return Game().ShowTip("不存在的情况，无法获得奖励1");
    Game().Confirm("棋局还没有完成，现在退出只能获得参与奖励：\n鱼香肉丝*2", [this] { Play(&Puzzle::GetReward); });
}

void FiveChess::UpdateUI() {
    int place = 0;
    for (Object* piece : At("Chess").Children()) {
        bool white = puzzle.IsWhite(place / Puzzle::Side, place % Puzzle::Side);
        piece->At("Image").Get<Image>()->SetSprite(white ? "ActiveJpg/white" : "ActiveJpg/black");
        place++;
    }
    SetText("StepText", "步数：" + numbers::Text(puzzle.alreadyStep) + "/" + numbers::Text(puzzle.maxStep));
    SetText("Left", "黑子 " + numbers::Text(puzzle.BlackPieces()));
    SetText("Rewards", "今日奖励还剩" + numbers::Text(Puzzle::GetSurplusCount(*Player::current, Now())) + "次");
}
