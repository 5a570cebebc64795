/*
 * Builds a folder's tables in memory and makes LoadConfig read its texts from them; destruction
 * puts a fresh LoadConfig in their place. The role sheet stays at hand for looking up strengths
 * and levels.
 */
#include "Sheets.h"
#include "tools/tables/Builder.h"

Sheets::Sheets(const std::filesystem::path& folder)
    : builder(std::make_unique<Builder>(folder)), ordinary(builder->library.Read("balance/role")) {
    builder->Build();
    LoadConfig::Init(Texts());
}

Sheets::~Sheets() {
    LoadConfig::instance = std::make_shared<LoadConfig>();
}

LoadConfig::Texts Sheets::Texts() const {
    // The function captures this object, so it must not be called once the object is gone.
    return [this](std::string_view path) { return builder->Content(path); };
}

void Sheets::Write(const std::filesystem::path& folder) const {
    builder->Write(folder);
}

Strength Sheets::Ordinary(double level) const {
    auto at = [&](std::string_view column) { return AsNumber(ordinary.At(ordinary.PlaceOf(level), column)); };
    return {at("attack"), at("defence"),         at("life"),  at("hit"), at("dodge"),
            at("crit"),   at("crit_resistance"), at("hearts")};
}

std::vector<int> Sheets::OrdinaryLevels() const {
    std::vector<int> levels;
    for (const Sheet::Row& row : ordinary.rows)
        levels.push_back(static_cast<int>(AsNumber(row.cells.front())));
    return levels;
}
