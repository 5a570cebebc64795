#pragma once
#include "model/LoadConfig.h"
#include "tools/curve/Diary.h"
#include <filesystem>
#include <memory>

class Builder;
struct Sheet;

// The sheets of a folder as they stand, as the game's tables for as long as this lives.
class Sheets {
public:
    explicit Sheets(const std::filesystem::path& folder);
    ~Sheets();

    // The role that the monsters of a level are made for: balance/role.tsv.
    Strength Ordinary(double level) const;
    std::vector<int> OrdinaryLevels() const; // that have a row there

    LoadConfig::Texts Texts() const;
    void Write(const std::filesystem::path& folder) const; // the same, as resources

private:
    std::unique_ptr<Builder> builder;
    const Sheet& ordinary;
};
