#pragma once
#include <string>
#include <string_view>
#include <vector>

// How the game's texts are written: which separators, which columns. The builder of the texts and their checker share
// this list; the code that reads the texts in the game must agree with it.
namespace tables {

enum class Kind {
    Number,
    Whole,    // a number without a fraction
    Text,     // may not be empty
    Drops,    // id*chance^id*chance
    Monsters, // id/count+id/count
    Amounts,  // id/count+id/count, of items
    Packed,   // a text that is stored compressed
};

struct Column {
    int index;
    std::string name;
    Kind kind;
};

struct Form {
    std::string path;      // as the game asks for it: "Config/BaseProp"
    std::string rowEnd;    // "" for a free text
    std::string columnEnd; // "" when a row is one piece
    int firstRow = 0;      // rows before it only name the columns
    int width = 1;         // columns that every row has, named or not; 0 when rows may differ in that
    std::vector<Column> columns;
    bool packed = false; // the whole text is stored compressed

    const Column* Find(std::string_view name) const;
    const Column* At(int index) const;
};

const std::vector<Form>& Forms();
const Form* FormOf(std::string_view path);

}
