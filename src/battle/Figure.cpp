#include "battle/Figure.h"
#include "engine/Clock.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include <algorithm>

namespace {
using Blow = FightLog::Blow;

// Seconds
constexpr double ShortestBlow = 0.4, LongestBlow = 1.6, Glimpse = 0.15;
constexpr double Drawing = 0.09, StrokeStays = 0.42, Flinch = 0.26, Lunge = 0.24;
constexpr double FallsAfter = 0.12, Falling = 0.8, Rising = 0.18;

constexpr float LungesBy = 30, NumberRises = 16;
constexpr Color Hurt{255, 128, 112};

struct BlowStyle {
    const char *onEnemy, *onRole; // sprites of the brush stroke
    const char* number;           // the style of the damage number
    float back;                   // how far the struck fighter gives way
};
// Indexed by Blow::Kind.
constexpr BlowStyle BlowStyles[] = {{"Ink/slash", "Ink/claw", "damage", 9},
                                    {"Ink/cross", "Ink/cross", "damage crit", 16},
                                    {"Ink/wind", "Ink/wind", "damage missed", 24}};

const Registered<Figure> registered{"Figure"};

// How much of the `takes` seconds since `began` has passed, from 0 to 1.
float ElapsedPart(double began, double takes) {
    return static_cast<float>(std::clamp((Clock::Real() - began) / takes, 0.0, 1.0));
}

// How far a jolt has gone at that part of its time: quickly to 1, and slowly back to 0.
float Jolt(float part) {
    return 6.75f * part * (1 - part) * (1 - part);
}

// The opacity of something that is fully visible up to `until` and gone at the end.
float Opacity(float part, float until) {
    return std::min(1.f, (1 - part) / (1 - until));
}
}

void Figure::Created() {
    forward = node.name == "Enemy" ? -1 : 1;
}

void Figure::Stand(std::string_view portrait) {
    if (!portrait.empty())
        At("Icon").SetSprite(portrait);
    if (std::exchange(fallen, false) && ElapsedPart(fell, Falling) > 0.5f)
        rose = Clock::Real();
    Shown();
}

void Figure::Fall() {
    fell = Clock::Real() + FallsAfter;
    fallen = moving = true;
}

bool Figure::IsBusy(Blow::Kind next) const {
    bool matters = fallen || (next == Blow::Crit && kind != Blow::Crit);
    return Clock::Real() - struck < (matters ? Glimpse : ShortestBlow);
}

bool Figure::Take(Blow::Kind blow, const std::string& damage, double seconds) {
    if (IsBusy(blow) || !node.IsVisible())
        return false;
    moving = true;
    struck = Clock::Real();
    lasts = std::clamp(seconds, fallen ? Falling : ShortestBlow, LongestBlow);
    kind = blow;
    const BlowStyle& style = BlowStyles[kind];
    At("Stroke").SetSprite(forward < 0 ? style.onEnemy : style.onRole);
    SetText("Damage/Text", kind == Blow::Miss ? "闪避" : damage);
    Layouter::SetStyles(At("Damage/Text"),
                        style.number + std::string(forward > 0 && kind == Blow::Hit ? " danger" : ""));
    Show("Damage/Seal", kind == Blow::Crit);
    return true;
}

void Figure::Strike() {
    lunged = Clock::Real();
    moving = true;
}

void Figure::Shown() {
    moving = true;
    Update();
}

void Figure::Update() {
    if (!moving)
        return;
    MoveBody();
    MoveBlow();
    moving = Clock::Real() < std::max({struck + lasts, lunged + Lunge, rose + Rising, fell + Falling});
}

void Figure::MoveBody() {
    float flinch = Jolt(ElapsedPart(struck, kind == Blow::Miss ? ShortestBlow : Flinch));
    Point moved{forward * (LungesBy * Jolt(ElapsedPart(lunged, Lunge)) - BlowStyles[kind].back * flinch), 0};
    float there = fallen ? 1 - ElapsedPart(fell, Falling) : 0.45f + 0.55f * ElapsedPart(rose, Rising);
    float hurt = kind == Blow::Miss ? 0 : flinch;
    auto reddened = [&](std::uint8_t part) { return static_cast<std::uint8_t>(255 - hurt * (255.f - part)); };

    Object& body = At("Icon");
    body.SetOffset(moved);
    body.SetAlpha(kind == Blow::Miss ? 1 - 0.5f * flinch : 1);
    body.SetFill(there);
    body.Get<Image>()->SetColor({reddened(Hurt.red), reddened(Hurt.green), reddened(Hurt.blue)});
    At("Shadow").SetOffset(moved);
    At("Shadow").SetAlpha(there);
}

void Figure::MoveBlow() {
    // A little of the stroke is there in the very first frame.
    At("Stroke").SetFill(0.2f + ElapsedPart(struck, Drawing));
    At("Stroke").SetAlpha(Opacity(ElapsedPart(struck, std::min(lasts, StrokeStays)), 0.55f));
    float slowed = 1 - ElapsedPart(struck, ShortestBlow);
    At("Damage").SetOffset({forward * 22, NumberRises * slowed * slowed * slowed});
    At("Damage").SetAlpha(Opacity(ElapsedPart(struck, lasts), 0.75f));
}
