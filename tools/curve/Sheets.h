#pragma once
#include "model/LoadConfig.h"
#include "tools/curve/Diary.h"
#include <filesystem>
#include <memory>

class Builder;
struct Sheet;

// Makes the sheets of a folder, as they are now, the game's tables for as long as this exists.
class Sheets {
public:
    explicit Sheets(const std::filesystem::path& folder);
    ~Sheets();

    // The strength of the role that the monsters of a level are made for, from balance/role.tsv.
    Strength Ordinary(double level) const;
    std::vector<int> OrdinaryLevels() const; // those with a row in balance/role.tsv

    LoadConfig::Texts Texts() const;
    void Write(const std::filesystem::path& folder) const; // the game's texts, as resources

private:
    std::unique_ptr<Builder> builder;
    const Sheet& ordinary;
};
