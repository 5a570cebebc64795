/*
 * Shows a puzzle of black and white pieces and turns touches into its moves. Play and Tap hand a
 * move to the puzzle with the current role and the server time, then redraw the page from the
 * puzzle, which holds the state of the game. Resting and sliding fingers only set `aimed`; Aim
 * lights up what a move there would turn.
 */
#include "challenges/FiveChess.h"
#include "engine/Controls.h"
#include "engine/Draggable.h"
#include "engine/Input.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "model/Calendar.h"
#include "model/Player.h"
#include "model/World.h"
#include "progression/Looks.h"
#include <cmath>

namespace {
const Registered<FiveChess> registered{"FiveChess"};

// Pieces lie row by row, and Draw creates them in this order; Update, Aim and UpdateUI rely on it
// when they go by index. Index Side is the first piece of row 1.
Puzzle::Spot SpotOf(int index) {
    return {index / Puzzle::Side, index % Puzzle::Side};
}
}

template <class Move>
void FiveChess::Play(Move move) {
    std::invoke(move, puzzle, *Player::current, ServerTime());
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
    slid.reset();
    // Without a black piece there is no deal to go on with. Once the day's rewards are used up,
    // Init is called each time the page is shown.
    if (puzzle.BlackPieces() == 0 || Puzzle::GetSurplusCount(*Player::current, ServerTime()) < 1)
        Play(&Puzzle::Init);
    else
        UpdateUI();
}

void FiveChess::Update() {
    // While a finger slides, onDrag sets the aim, and the held control must not override it.
    if (slid)
        return;
    Object* held = Input::HeldControl();
    Aim(held && held->Parent() == &At("Chess") ? std::optional(SpotOf(held->Index())) : std::nullopt);
}

void FiveChess::Draw() {
    for (int index = 0; index < Puzzle::Side * Puzzle::Side; index++)
        WirePiece(At("Chess").CreateFrom("Challenges/Piece"), SpotOf(index));
}

void FiveChess::WirePiece(Object& piece, Puzzle::Spot spot) {
    piece.name = numbers::Text(spot.row) + "_" + numbers::Text(spot.column);
    piece.OnClick([this, spot] { Tap(spot); });
    auto& finger = piece.Add<Draggable>();
    finger.onDrag.Add([this, &piece, spot](Point step) {
        Point before = slid.value_or(Point{});
        slid = {before.x + step.x, before.y + step.y};
        // Rounds to the nearest piece: at a width of 40, a slide of 50 is one piece and one of 70
        // is two. The width measures rows too, so pieces have to be square.
        auto pieces = [&](float way) { return numbers::ToInt(std::round(way / piece.Place().width)); };
        Aim(Puzzle::Spot{spot.row + pieces(slid->y), spot.column + pieces(slid->x)});
    });
    // If the finger is lifted where no black piece lies, the player has changed his mind.
    finger.onDrop.Add([this] {
        slid.reset();
        if (aimed && puzzle.IsBlack(*aimed))
            Tap(*aimed);
    });
}

void FiveChess::Tap(Puzzle::Spot spot) {
    Aim(std::nullopt);
    puzzle.Tap(*Player::current, spot, ServerTime());
    UpdateUI();
}

void FiveChess::Aim(std::optional<Puzzle::Spot> spot) {
    // Update aims again and again, so the puzzle is asked only when the spot has changed.
    if (std::exchange(aimed, spot) == spot)
        return;
    auto turned = spot ? puzzle.TurnedBy(*spot) : std::vector<Puzzle::Spot>();
    for (int index = 0; Object * piece : At("Chess").Children())
        SetChosen(*piece, Has(turned, SpotOf(index++)));
}

void FiveChess::AskToEnd() {
    if (puzzle.BlackPieces() == 0)
        return Game().ShowTip("不存在的情况，无法获得奖励1");
    Game().Confirm("棋局还没有完成，现在退出只能获得参与奖励：\n鱼香肉丝*2", [this] { Play(&Puzzle::GetReward); });
}

void FiveChess::UpdateUI() {
    for (int index = 0; Object * piece : At("Chess").Children())
        piece->At("Image").SetSprite(puzzle.IsBlack(SpotOf(index++)) ? "ActiveJpg/black" : "ActiveJpg/white");
    SetText("StepText", "步数：" + numbers::Text(puzzle.alreadyStep) + "/" + numbers::Text(puzzle.maxStep));
    SetText("Left", "黑子 " + numbers::Text(puzzle.BlackPieces()));
    SetText("Rewards", "今日奖励还剩" + numbers::Text(Puzzle::GetSurplusCount(*Player::current, ServerTime())) + "次");
}
