#pragma once
#include <string>
#include <vector>

class Player;

// The results in shared records that a role remembers having been paid for: the guild's boss, the twilight, the melee.
//
// A record numbers its results from 0, so the same numbers occur again on another server, or after an operator went
// back to an older version. So a mark also identifies the server, by the role's number there and the second of its
// registration, and the date of the result: "3_120 2026-01-05 10:00 100001.1767578400".
namespace shared_claims {

std::string ClaimMark(const Player& role, const std::string& number, const std::string& date);
// Whether a mark is among the claims. Of the bare numbers that older games noted, only the last counts, whatever the
// server.
bool IsNoted(const std::vector<std::string>& claims, const std::string& mark);
void Note(std::vector<std::string>& claims, const std::string& mark);

}
