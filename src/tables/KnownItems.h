#pragma once
#include <string_view>

// The items that the game's code asks for by name or id. A designer may change everything else about them.
namespace tables {

// A line "[use] tab/kind: names". The table must hold each name with that bag tab and shelf, usable as said.
extern const std::string_view KnownItems;

// "id name", for what is asked for by id.
extern const std::string_view KnownIds;

}
