/*
 * Turns a fight that has been computed into bars, figures and text at a readable pace. Begin
 * stores both maximum lives, which later life bars are measured against, so it has to run before
 * the first line is shown. PlayBack hands one line after another to ShowLine, which looks up the
 * blow of that line, passes it to ShowBlow and then appends the text. ShowRollTip and ClearLog
 * share the count of characters that limits the log.
 */
#include "battle/FightView.h"
#include "battle/Figure.h"
#include "engine/Clock.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include <algorithm>
#include <limits>

namespace {
constexpr int LongestLog = 10000; // characters
constexpr auto LogText = "FightLog/Viewport/Content";
constexpr int LongestNumber = 10; // characters

const Registered<FightView> registered{"FightView"};

// The filled part of a bar, from 0 to 1: 150 of 100 gives 1. Zero, negative and NaN values fail
// the comparisons and give 0, so there is no division by zero.
float Part(double of, double all) {
    return all > 0 && of > 0 ? numbers::ToFloat(of < all ? of / all : 1) : 0;
}
}

void FightView::SetPlace(std::string_view land, std::string words) {
    At("Battle").SetSprite(land);
    SetText("Battle/Place", std::move(words));
}

void FightView::Begin(const Side& role, const Side& enemy) {
    maxLife = {role.maxLife, enemy.maxLife};
    for (Fighter who : {Fighter::Role, Fighter::Enemy}) {
        const Side& side = who == Fighter::Role ? role : enemy;
        PartsOf(who).At("Name").SetText(side.name);
        PartsOf(who).Get<Figure>()->Stand(side.portrait);
        ShowLife(who, side.maxLife);
    }
    if (!keepsLog)
        ClearLog();
}

// The log is taken by value, because the coroutine still reads it after the caller has moved on.
Task FightView::PlayBack(FightLog fight, std::size_t from) {
    for (std::size_t line = from; line < fight.log.size(); line++) {
        co_await Seconds(speed);
        ShowLine(fight, line);
    }
}

Task FightView::Conclude(std::vector<std::string> lines) {
    constexpr double SecondsPerLine = 0.05;
    for (const std::string& line : lines) {
        co_await Seconds(SecondsPerLine);
        ShowRollTip(line);
    }
}

void FightView::ShowLine(const FightLog& fight, std::size_t line) {
    if (line >= fight.log.size())
        return;
    // The binary search needs `logvalue` sorted by line. A line without a blow finds a later one
    // or the end, and then only its text is shown.
    auto blow = std::ranges::lower_bound(fight.logvalue, line, {}, &FightLog::Blow::line);
    if (blow != fight.logvalue.end() && blow->line == line) {
        // Some fighters can't lose, and fight on without life.
        if (blow->life < 1 && blow + 1 == fight.logvalue.end())
            PartsOf(blow->struck).Get<Figure>()->Fall();
        ShowBlow(*blow);
    }
    ShowRollTip(fight.log[line]);
}

void FightView::ShowBlow(const FightLog::Blow& blow) {
    ShowLife(blow.struck, blow.life);
    // Figures count in real seconds, so at a scale of 2 a pause of 0.07 becomes 0.035. A scale of
    // 0 can't divide and leaves the pause as it is.
    double seconds = Clock::Scale() > 0 ? speed / Clock::Scale() : speed;
    // The other fighter lunges only if the blow is really shown, so that the two movements belong
    // together.
    if (PartsOf(blow.struck).Get<Figure>()->Take(blow.kind, Number(blow.damage), seconds))
        PartsOf(blow.struck == Fighter::Role ? Fighter::Enemy : Fighter::Role).Get<Figure>()->Strike();
}

void FightView::ShowLife(Fighter who, double life) {
    double most = maxLife[static_cast<std::size_t>(who)];
    life = life >= 1 ? life : 0;
    PartsOf(who).At("HP").SetFill(Part(life, most));
    PartsOf(who).At("Text").SetText(Number(life) + "/" + Number(most));
}

void FightView::ShowRollTip(const std::string& info) {
    // Checked before the line is added, so the log can exceed the limit by one line.
    if (characters > LongestLog)
        ClearLog();
    At(LogText).Get<Text>()->Append(characters > 0 ? "\n" + info : info);
    Hide("Silence");
    // The 1 stands for the line break. It also makes the count positive after an empty first line,
    // so that the next line gets its break.
    characters += static_cast<int>(CountCharacters(info)) + 1;
    At("FightLog").Get<ScrollView>()->ScrollTo(1);
}

void FightView::ClearLog() {
    SetText(LogText, "");
    Show("Silence");
    characters = 0;
}

void FightView::ShowExp(double exp, double maxExp) {
    ShowBar("Exp", exp, maxExp);
}

void FightView::ShowProgress(double done, double all, std::string what) {
    SetText("MapProgress/What", std::move(what));
    ShowBar("MapProgress", done, all);
}

void FightView::ShowBar(std::string_view bar, double part, double all) {
    Show(bar);
    At(bar).At("Image").SetFill(Part(part, all));
    At(bar).At("Text").SetText(Number(part) + "/" + Number(all));
}

Object& FightView::PartsOf(Fighter who) {
    return At(who == Fighter::Role ? "Battle/Player" : "Battle/Enemy");
}

// Writes a number in the units of this kind of fight, or in those of ConvertNum2 if it would be too long.
std::string FightView::Number(double number) const {
    // Written as a negation so that NaN ends here too.
    if (!(number <= std::numeric_limits<float>::max())) // no side has more
        return "∞";
    std::string text = numberText(number);
    return CountCharacters(text) <= LongestNumber ? text : ConvertNum2(number);
}
