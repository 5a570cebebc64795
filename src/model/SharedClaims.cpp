/*
 * Builds the marks of paid results and keeps them in a list, the oldest first: ClaimMark makes the
 * string that Note appends and IsNoted looks for.
 */
#include "model/SharedClaims.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include <algorithm>

namespace shared_claims {

namespace {
// Far more results than an operator goes back by.
constexpr std::ptrdiff_t MostKept = 50;
}

std::string ClaimMark(const Player& role, const std::string& number, const std::string& date) {
    return number + " " + date + " " + role.id + "." + numbers::Text(role.registeredAt);
}

bool IsNoted(const std::vector<std::string>& claims, const std::string& mark) {
    // Searches from the back for the last entry without a space, a bare number. The space added
    // below keeps "3_12" from matching "3_120 2026-01-05".
    auto older = std::find_if(claims.rbegin(), claims.rend(), [](const auto& claim) { return !Contains(claim, " "); });
    return Has(claims, mark) || (older != claims.rend() && mark.starts_with(*older + " "));
}

void Note(std::vector<std::string>& claims, const std::string& mark) {
    claims.push_back(mark);
    // Drops the oldest: of 51 claims one goes, of 50 none.
    claims.erase(claims.begin(), claims.end() - std::min(std::ssize(claims), MostKept));
}

}
