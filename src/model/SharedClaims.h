#pragma once
#include <string>
#include <vector>

class Player;

// What a role remembers to have been paid by the records that players share: the guild's boss, the twilight, the melee.
//
// A record counts its results from 0, so their numbers come again on another server, and on the same one after its
// operator went back. A mark names the server too, by the role's number there and the second of its registration, and
// what dates the result: "3_120 2026-01-05 10:00 100001.1767578400".
namespace shared_claims {

std::string Mark(const Player& role, const std::string& number, const std::string& date);
// Of the bare numbers that older games noted only the last one counts, on whatever server.
bool Noted(const std::vector<std::string>& claims, const std::string& mark);
void Note(std::vector<std::string>& claims, const std::string& mark);

}
