#include "battle/Figure.h"
#include "engine/Clock.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include <algorithm>
#include <cmath>

namespace {
using Blow = FightLog::Blow;

// Seconds
constexpr double ShortestBlow = 0.4, LongestBlow = 1.6, Glimpse = 0.15;
constexpr double Drawing = 0.09, StrokeStays = 0.42, Flinch = 0.26, Lunge = 0.24;
constexpr double FallsAfter = 0.12, Falling = 0.8, Rising = 0.18;

constexpr float LungesBy = 30, NumberRises = 16;
constexpr Color Hurt{255, 128, 112};

struct Manner {
    const char *onEnemy, *onRole; // the marks of the brush
    const char* number;           // its style
    float back;                   // how far he gives way
};
constexpr Manner Manners[] = {{"Ink/slash", "Ink/claw", "damage", 9},
                              {"Ink/cross", "Ink/cross", "damage crit", 16},
                              {"Ink/wind", "Ink/wind", "damage missed", 24}};

const Registered<Figure> registered{"Figure"};

// How far something that began then and takes so long has come, from 0 to 1.
float Since(double began, double takes) {
    return static_cast<float>(std::clamp((Clock::Real() - began) / takes, 0.0, 1.0));
}

// Quickly there, slowly back.
float Jolt(float part) {
    return 6.75f * part * (1 - part) * (1 - part);
}

// All there until then, and gone at the end.
float Staying(float part, float until) {
    return std::min(1.f, (1 - part) / (1 - until));
}
}

void Figure::Created() {
    forward = node.name == "Enemy" ? -1 : 1;
}

void Figure::Stand(std::string_view portrait) {
    if (!portrait.empty())
        At("Icon").SetSprite(portrait);
    if (std::exchange(fallen, false) && Since(fell, Falling) > 0.5f)
        rose = Clock::Real();
    Shown();
}

void Figure::Fall() {
    fell = Clock::Real() + FallsAfter;
    fallen = moving = true;
}

bool Figure::Busy(Blow::Kind with) const {
    bool matters = fallen || (with == Blow::Crit && kind != Blow::Crit);
    return Clock::Real() - struck < (matters ? Glimpse : ShortestBlow);
}

bool Figure::Take(Blow::Kind blow, const std::string& damage, double seconds) {
    if (Busy(blow) || !node.Visible())
        return false;
    moving = true;
    struck = Clock::Real();
    lasts = std::clamp(seconds, fallen ? Falling : ShortestBlow, LongestBlow);
    kind = blow;
    const Manner& manner = Manners[kind];
    At("Stroke").SetSprite(forward < 0 ? manner.onEnemy : manner.onRole);
    SetText("Damage/Text", kind == Blow::Miss ? "闪避" : damage);
    Layouter::SetStyles(At("Damage/Text"),
                        manner.number + std::string(forward > 0 && kind == Blow::Hit ? " danger" : ""));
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
    float flinch = Jolt(Since(struck, kind == Blow::Miss ? ShortestBlow : Flinch));
    Point moved{forward * (LungesBy * Jolt(Since(lunged, Lunge)) - Manners[kind].back * flinch), 0};
    float there = fallen ? 1 - Since(fell, Falling) : 0.45f + 0.55f * Since(rose, Rising);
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
    // A little of it is there in the very first picture.
    At("Stroke").SetFill(0.2f + Since(struck, Drawing));
    At("Stroke").SetAlpha(Staying(Since(struck, std::min(lasts, StrokeStays)), 0.55f));
    float slowed = 1 - Since(struck, ShortestBlow);
    At("Damage").SetOffset({forward * 22, NumberRises * slowed * slowed * slowed});
    At("Damage").SetAlpha(Staying(Since(struck, lasts), 0.75f));
}
