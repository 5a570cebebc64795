#pragma once
#include "tables/Form.h"
#include <functional>

// The rules that the game's texts must follow. The builder checks them before it writes the texts, the game when it
// starts.
namespace tables {

struct Fault {
    std::string path;
    int row;    // as the game counts, from 0; -1 for the text as a whole
    int column; // -1 for the row as a whole
    std::string message;
};

std::string Describe(const Fault& fault);

// Returns the text of a path as the game reads it, unpacked; "" when there is none.
using TextSource = std::function<std::string(const std::string& path)>;

std::vector<Fault> Check(const TextSource& texts);

// Returns a text that this game comes with, by its path. To be given to Check.
std::string ResourceText(const std::string& path);

}
