#pragma once
#include <string>
#include <vector>

// A curve with a value a day.
class Chart {
public:
    explicit Chart(std::string title) : title(std::move(title)) {}

    void Add(double value) { values.push_back(value); }

    // Draws the curves below each other as an SVG picture.
    static void Write(const std::string& file, const std::vector<Chart>& charts);

private:
    std::string Draw(double top) const;

    std::string title;
    std::vector<double> values;
};
