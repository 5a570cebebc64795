#include "Chart.h"
#include "engine/Numbers.h"
#include "model/NumberFormat.h"
#include <algorithm>
#include <cmath>
#include <fstream>

namespace {

constexpr double Width = 720, Height = 150, Left = 90, Right = 20, Above = 48;

std::string Label(double x, double y, const std::string& anchor, const std::string& text) {
    return "<text x='" + numbers::Fixed(x, 0) + "' y='" + numbers::Fixed(y, 0) + "' text-anchor='" + anchor + "'>" +
           text + "</text>\n";
}

}

void Chart::Write(const std::string& file, const std::vector<Chart>& charts) {
    double height = charts.size() * (Height + Above) + Above;
    std::ofstream out(file);
    out << "<svg xmlns='http://www.w3.org/2000/svg' width='" << Width << "' height='" << height
        << "' font-family='LXGW WenKai' font-size='14' fill='#3a332b'>\n<rect width='100%' height='100%' "
           "fill='#f6f0e2'/>\n";
    double top = Above;
    for (const Chart& chart : charts) {
        out << chart.Draw(top);
        top += Height + Above;
    }
    out << "</svg>\n";
}

// What grows fiftyfold is drawn by its powers of ten.
std::string Chart::Draw(double top) const {
    if (values.empty())
        return "";
    double lowest = *std::ranges::min_element(values), highest = *std::ranges::max_element(values);
    bool powers = lowest > 0 && highest / lowest > 50;
    auto scaled = [&](double value) { return powers ? std::log10(value) : value; };
    double bottom = powers ? std::floor(scaled(lowest)) : 0, range = std::max(scaled(highest) - bottom, 1e-9);
    double step = (Width - Left - Right) / std::max<double>(values.size() - 1, 1);
    auto y = [&](double value) { return top + Height - (scaled(value) - bottom) / range * Height; };

    std::string points;
    for (std::size_t i = 0; i < values.size(); i++)
        points += numbers::Fixed(Left + step * i, 1) + "," + numbers::Fixed(y(values[i]), 1) + " ";
    std::string drawn = "<polyline fill='none' stroke='#a3352b' stroke-width='2' points='" + points + "'/>\n" +
                        Label(Left, top - 6, "start", title);
    for (double share : {0., 0.5, 1.}) {
        double value = bottom + share * range, line = top + Height * (1 - share);
        drawn += "<path stroke='#cdbfa3' d='M" + numbers::Fixed(Left, 0) + " " + numbers::Fixed(line, 0) + "H" +
                 numbers::Fixed(Width - Right, 0) + "'/>\n" +
                 Label(Left - 8, line + 5, "end", ConvertNum2(powers ? std::pow(10, value) : value));
    }
    for (std::size_t day = 0; day < values.size(); day += 5)
        drawn += Label(Left + step * day, top + Height + 16, "middle", "第" + numbers::Text(day + 1.) + "天");
    return drawn;
}
