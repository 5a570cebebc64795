/*
 * Draws a player's diary as one SVG text. `Plots` chooses the curves, `Draw` turns each plot into
 * markup with an `Axis` fitted to its values, and `Chart` sets the plots out in two columns with a
 * list of openings below. The height depends on how many lines that list takes, so the enclosing
 * element is written last.
 */
#include "Chart.h"
#include "engine/Numbers.h"
#include "model/NumberFormat.h"
#include <algorithm>
#include <cmath>
#include <functional>

using numbers::Fixed;

namespace {

constexpr double Width = 1080, Margin = 24;
constexpr int Columns = 2;
// A cell is (1080 - 24) / 2 = 528 wide, which leaves 528 - 76 - 12 = 440 for the plot.
constexpr double CellWidth = (Width - Margin) / Columns, CellHeight = 200;
constexpr double PlotLeft = 76, PlotTop = 36, PlotWidth = CellWidth - PlotLeft - 12, PlotHeight = 130;
constexpr double LineHeight = 21, OpeningsLeft = 150;
constexpr std::size_t LongestLine = 180; // in bytes, three a character

constexpr auto Paper = "#f6f0e2", Ink = "#3a332b", Faint = "#8a7f6c", Rule = "#ddd2b8", Cinnabar = "#a3352b",
               Jade = "#2f7a62";

struct Curve {
    std::string name;
    const char* colour;
    std::function<double(const Diary::Page&)> value;
};

enum class Scale { Plain, PowersOfTen };

struct Plot {
    std::string title;
    Scale scale;
    std::vector<Curve> curves;
};

std::string Coordinates(double x, double y) {
    return Fixed(x, 1) + " " + Fixed(y, 1);
}

// The text goes in as markup, which lets callers pass spans with a colour or size of their own.
std::string Label(double x, double y, const std::string& text, const std::string& anchor = "start",
                  const std::string& colour = Ink) {
    return "<text x='" + Fixed(x, 0) + "' y='" + Fixed(y, 0) + "' text-anchor='" + anchor + "' fill='" + colour + "'>" +
           text + "</text>\n";
}

std::string Path(const std::string& steps, const std::string& colour, double width) {
    return "<path fill='none' stroke-linecap='round' stroke-linejoin='round' stroke='" + colour + "' stroke-width='" +
           Fixed(width, 1) + "' d='" + steps + "'/>\n";
}

// The vertical axis of a plot, from its foot to its top, in the units of its scale.
class Axis {
public:
    // Fits the range to the values and rounds it to whole steps. A plain axis up to 255 gets steps
    // of 50 and ends at 300. Values from 1200 to 4.5 billion span the powers 3 to 10, get steps of
    // 2 and so end at 11.
    Axis(const Plot& plot, const Diary& diary) : scale(plot.scale) {
        for (const Curve& curve : plot.curves)
            for (const Diary::Page& day : diary.days)
                if (double value = curve.value(day); value >= 1) {
                    low = std::min(low, std::floor(Scaled(value)));
                    high = std::max(high, std::ceil(Scaled(value)));
                }
        // Keeps the range at least one wide, since `Y` divides by it. If all values are 1000, both
        // ends would be 3, so it starts at 2; without any value it runs from 0 to 1.
        low = scale == Scale::Plain ? 0 : std::min(low, high - 1);
        step = scale == Scale::Plain ? 50 * std::ceil(high / 300) : std::ceil((high - low) / 5);
        high = low + step * std::ceil((high - low) / step);
    }

    // SVG counts downwards, so the highest value lies at `PlotTop`.
    double Y(double value) const { return PlotTop + PlotHeight * (high - Scaled(value)) / (high - low); }

    std::string Draw() const {
        std::string drawn;
        // Ends and step are whole numbers, so the marks meet the top exactly.
        for (double mark = low; mark <= high; mark += step) {
            double value = scale == Scale::Plain ? mark : std::pow(10, mark);
            drawn += Path("M" + Coordinates(PlotLeft, Y(value)) + "h" + Fixed(PlotWidth, 0), Rule, 1) +
                     Label(PlotLeft - 8, Y(value) + 5, ConvertNum0(value), "end", Faint);
        }
        return drawn;
    }

private:
    // On the scale of powers this needs a value above zero; callers pass none below 1.
    double Scaled(double value) const { return scale == Scale::Plain ? value : std::log10(value); }

    Scale scale;
    double low = INFINITY, high = 1, step;
};

// The curves of a plot, its axes and its title. A day without a value leaves a gap in the curve.
std::string Draw(const Plot& plot, const Diary& diary) {
    const std::size_t days = diary.days.size();
    // Puts a day in the middle of its share of the width: the first of 10 days lies at a
    // twentieth.
    auto x = [&](std::size_t day) { return PlotLeft + PlotWidth * (static_cast<double>(day) + 0.5) / days; };
    Axis axis(plot, diary);
    std::string drawn = axis.Draw(), legend;
    for (const Curve& curve : plot.curves) {
        std::string steps;
        // A value below 1 counts as none, as it does for the axis.
        for (std::size_t day = 0; day < days; day++)
            if (double value = curve.value(diary.days[day]); value >= 1) {
                bool joined = day > 0 && curve.value(diary.days[day - 1]) >= 1;
                // A curve that starts anew gets a tiny stroke, so that a single day between gaps
                // still shows as a dot.
                steps += (joined ? "L" : "M") + Coordinates(x(day), axis.Y(value)) + (joined ? "" : "h0.1");
            }
        drawn += Path(steps, curve.colour, 2);
        legend += "<tspan dx='14' fill='" + std::string(curve.colour) + "'>━ " + curve.name + "</tspan>";
    }
    // Days count from 1 in the labels but from 0 in `x`.
    for (std::size_t every = days > 45 ? 15 : 5, day = every; day <= days; day += every)
        drawn += Label(x(day - 1), PlotTop + PlotHeight + 18, "第" + numbers::Text(day * 1.) + "天", "middle", Faint);
    return drawn + Label(PlotLeft, PlotTop - 12, "<tspan font-size='17'>" + plot.title + "</tspan>" + legend);
}

std::vector<Plot> Plots(const Diary& diary) {
    using Page = Diary::Page;
    std::vector<Plot> plots{
        {"等级", Scale::Plain, {{"角色", Cinnabar, &Page::level}, {"伙伴", Jade, &Page::partnerLevel}}},
        {"战力", Scale::PowersOfTen, {{"角色", Cinnabar, &Page::power}}}};
    // Purses that never earned anything get no plot.
    for (Purse purse : Purses)
        if (diary.EverEarned(purse))
            plots.push_back({NameOf(purse),
                             Scale::PowersOfTen,
                             {{"结余", Ink, [=](const Page& day) { return day.Of(purse).held; }},
                              {"一天的收入", Jade, [=](const Page& day) { return day.Of(purse).earned; }},
                              {"一天的用度", Cinnabar, [=](const Page& day) { return day.Of(purse).spent; }}}});
    return plots;
}

// The lines that say what opened on a day: features first, places fainter behind them.
std::vector<std::string> OpenedOn(const Diary& diary, int day) {
    std::vector<std::string> lines;
    // Starts out full, so the first opening begins a line and `back` is never called on an empty
    // list.
    std::size_t length = LongestLine;
    for (auto [kind, colour] : {std::pair{Diary::Opening::Feature, Cinnabar}, {Diary::Opening::Place, Faint}})
        for (const Diary::Opening& opening : diary.openings) {
            if (opening.OnDay() != day || opening.kind != kind)
                continue;
            // The gap counts like one wide character of three bytes. Names of 12 bytes thus take
            // 15 each, and twelve of them fill a line of 180 exactly; the thirteenth starts the
            // next.
            std::size_t room = opening.name.size() + std::string_view("　").size();
            if ((length += room) > LongestLine) {
                lines.emplace_back();
                length = room;
            }
            // The gap isn't a space character, since some viewers drop one that ends a span.
            lines.back() += "<tspan dx='14' fill='" + std::string(colour) + "'>" + opening.name + "</tspan>";
        }
    return lines;
}

}

std::string Chart(const Diary& diary) {
    std::string drawn;
    int cell = 0;
    for (const Plot& plot : Plots(diary)) {
        // Whole-number division gives the row: cell 3 stands in the second column of the second
        // row, at 528 and 224.
        drawn += "<g transform='translate(" +
                 Coordinates(cell % Columns * CellWidth, Margin + cell / Columns * CellHeight) + ")'>\n" +
                 Draw(plot, diary) + "</g>\n";
        cell++;
    }
    // Rounds the rows up, so five plots take three rows and the list begins at 48 + 600 = 648.
    double y = 2 * Margin + (cell + Columns - 1) / Columns * CellHeight;
    drawn += Label(Margin, y, "<tspan font-size='17'>哪一天开了什么</tspan>　（淡色的是副本、秘境和BOSS）");
    for (int day = 1; const Diary::Page& page : diary.days) {
        auto lines = OpenedOn(diary, day);
        // Placed one line below `y` without moving it, so that the day stands level with its first
        // line of openings. Days without openings take no room.
        if (!lines.empty())
            drawn += Label(OpeningsLeft - 16, y + LineHeight,
                           "第" + numbers::Text(day) + "天　" + numbers::Text(page.level) + "级", "end");
        for (const std::string& line : lines)
            drawn += Label(OpeningsLeft, y += LineHeight, line);
        day++;
    }
    return "<svg xmlns='http://www.w3.org/2000/svg' width='" + Fixed(Width, 0) + "' height='" + Fixed(y + Margin, 0) +
           "' font-family='LXGW WenKai, serif' font-size='14'>\n<rect width='100%' height='100%' fill='" + Paper +
           "'/>\n" + drawn + "</svg>\n";
}
