/*
 * Stages the calling of the dragon and lets the player spend complete sets of balls on wishes.
 * CallDragon plays the show step by step as a task and ends by opening the list of wishes, while
 * JumpCall goes straight there. ResetStage is the single way back to the resting state, used on
 * entering, on leaving the list and before a jump. The show itself takes no balls; they are
 * counted again after MakeWishes.
 */
#include "challenges/Dragon.h"
#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"
#include "progression/Looks.h"
#include <cmath>
#include <numbers>

using namespace dragon;

namespace {
constexpr double BetweenBalls = 0.8, BeforeCircling = 1, Circling = 7, BeforeDragon = 2, BeforeWords = 1, Speaking = 3;
// A whole number of turns brings each ball back to where PlaceBalls(0) puts it, so the ring does
// not jump at the next reset.
constexpr double Turns = 3, Radius = 176;
constexpr float Asleep = 0.16f, Missing = 0.4f; // opacity of the dragon, and of a ball that the role lacks

constexpr auto Lore = "据说集齐七颗龙珠可以召唤出神龙，实现自己的愿望。一、二、三、四、五星龙珠分别在外域中的装备幻境、"
                      "经验幻境、金币幻境、元宝幻境、vip幻境有较低概率获得；六星龙珠可在帮派商店获取；"
                      "七星龙珠可在襄阳战功商店购买";
constexpr auto OnEnergy =
    "\n精力上限默认为1000万，当精力回复大于等于231时，使用部分食物在使用时会溢出导致无法正常使用，"
    "兑换此物品可突破上限";

const Registered<Dragon> registered{"Dragon"};
}

void Dragon::Start() {
    OnClick("Call", [this] { Run(CallDragon()); });
    // The reset comes first because it stops a show that is under way, which would otherwise go on
    // changing the stage behind the list.
    OnClick("JumpCall", [this] {
        ResetStage();
        OpenDragShop();
    });
    for (const char* wayBack : {"ShowItem/Return", "ShowItem/Beside"})
        OnClick(wayBack, [this] { ResetStage(); });
    for (std::size_t i = 0; i < Wishes.size(); i++) {
        Object& button = At("ShowItem/Wish" + std::to_string(i));
        button.At("Mark").SetSprite(std::string("Brush/") + Wishes[i].mark);
        button.At("Text").SetText(Wishes[i].text);
        button.OnClick([this, i] { Choose(Wishes[i]); });
    }
    for (std::size_t i = 0; i < Balls.size(); i++)
        Ball(i).At("Mark").SetText(FirstCharacter(Balls[i]));
}

void Dragon::Shown() {
    ResetStage();
}

Task Dragon::CallDragon() {
    if (CompleteSets(*Player::current) < 1) {
        Game().ShowTip(Lore);
        co_return;
    }
    // Keeps a second show from starting over the first. Only ResetStage enables the button again.
    At("Call").SetInteractable(false);
    for (std::size_t i = 0; i < Balls.size(); i++) {
        co_await Seconds(BetweenBalls);
        SetChosen(Ball(i), true);
    }
    co_await Seconds(BeforeCircling);
    co_await Circle();
    co_await Seconds(BeforeDragon);
    At("BGType").SetAlpha(1);
    co_await Seconds(BeforeWords);
    Show("Image");
    co_await Seconds(Speaking);
    OpenDragShop();
}

// The ring gathers speed and loses it again, while the dragon begins to show.
Task Dragon::Circle() {
    // Progress is taken from the clock and not from the number of frames, so slow frames make the
    // ring coarser but not longer.
    double began = Clock::Game();
    for (double part = 0; part < 1;) {
        co_await NextFrame();
        part = std::min((Clock::Game() - began) / Circling, 1.0);
        // The curve is flat at both ends: a quarter of the time gives about 0.47 turns, half gives
        // 1.5, and the end gives exactly 3. Meanwhile the dragon's opacity rises from 0.16 to
        // 0.48.
        PlaceBalls(Turns * part * part * (3 - 2 * part));
        At("BGType").SetAlpha(Asleep * static_cast<float>(1 + 2 * part));
    }
}

void Dragon::OpenDragShop() {
    ShowCounts();
    Show("ShowItem");
}

// A role that makes several wishes at once is not asked, so that repeated presses go through
// quickly. The answer may run after this method has returned, so wish must be an element of Wishes
// and not a temporary.
void Dragon::Choose(const Wish& wish) {
    auto make = [this, &wish] {
        MakeWishes(*Player::current, wish);
        ShowCounts();
    };
    if (WishesAtOnce(*Player::current) > 1)
        return make();
    std::string question = std::string("确定是<color=red>") + wish.text + "</color>这个愿望？";
    Game().Confirm(question + (wish.kind == Wish::Energy ? OnEnergy : ""), make);
}

void Dragon::ResetStage() {
    // Must come before the rest, or a running show could undo what is set here.
    StopTasks();
    Hide("Image");
    Hide("ShowItem");
    At("Call").SetInteractable(true);
    At("BGType").SetAlpha(Asleep);
    for (std::size_t i = 0; i < Balls.size(); i++)
        SetChosen(Ball(i), false);
    PlaceBalls(0);
    ShowCounts();
}

void Dragon::PlaceBalls(double turns) {
    for (std::size_t i = 0; i < Balls.size(); i++) {
        // The balls share the circle evenly, and i is converted first because a whole-number
        // division would put them all on one spot. Ball 0 at rest has the offset (0, -176).
        double angle = 2 * std::numbers::pi * (turns + static_cast<double>(i) / Balls.size());
        Ball(i).SetOffset(
            {static_cast<float>(Radius * std::sin(angle)), static_cast<float>(-Radius * std::cos(angle))});
    }
}

void Dragon::ShowCounts() {
    const Player& role = *Player::current;
    for (std::size_t i = 0; i < Balls.size(); i++) {
        double count = role.bag.Count(Balls[i]);
        Ball(i).SetAlpha(count >= 1 ? 1 : Missing);
        Ball(i).At("Count").SetText("×" + ConvertNum2(count));
    }
    int sets = CompleteSets(role), atOnce = WishesAtOnce(role);
    std::string enough = sets > 0 ? "龙珠够许" + ConvertNum2(sets) + "个愿" : "七颗龙珠还没有集齐";
    SetText("Sets", enough);
    SetText("ShowItem/Sets", enough + (atOnce > 1 ? "，每点一下连许" + numbers::Text(atOnce) + "次" : ""));
}

// Indexes start at 0, but the objects are named from 1.
Object& Dragon::Ball(std::size_t index) {
    return At(std::to_string(index + 1));
}
