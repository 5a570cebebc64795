#pragma once
#include "online_events/Assault.h"
#include "online_events/Entrant.h"

// The island on the partner's screen: the role fights its pirates once a day, and their master when enough have fallen.
// The server begins its list anew each month.
namespace island {

class NiHongPlayer {
    RECORD(NiHongPlayer)
    FIELD(int, lv, 1);
    FIELD(int, id, 2);
    FIELD(std::string, nick);
    FIELD(int, score);
    FIELD(int, server);
    FIELD(int, round);
    FIELD(std::int64_t, Whit);             // the damage of his latest fight only
    FIELD(std::vector<std::string>, time); // the days he fought
};

class NiHongBOSS {
    RECORD(NiHongBOSS)
    FIELD(int, lv, 1);
    FIELD(std::int64_t, hp); // nothing reads it: SiegeOf works it out for each viewer
    FIELD(std::string, nick);
    FIELD(std::int64_t, maxhp);
    FIELD(std::vector<NiHongPlayer>, player);
    FIELD(bool, erro); // maintenance
};

// How the island stands for one viewer: a fight counts up to a cap, which grows with his partner's level.
struct Siege {
    static constexpr std::int64_t BossFrom = 25'000'000;

    std::int64_t total = 0, maxLife = 0;

    bool BossHasCome() const { return total >= BossFrom; }
    Foe Enemy() const;
    std::string Progress() const;
    float BarFill() const;
};
Siege SiegeOf(const NiHongBOSS& record, int partnerLevel);

Condition OpenTo(const Entrant& me);
bool FoughtToday(const NiHongBOSS& record, const Entrant& me);
// Whether the role may have fought on the day with that tag. The record holds this month's fights alone, so for a day
// of another month the answer is always true.
bool MayHaveFought(const NiHongBOSS& record, const Entrant& me, const std::string& day);
std::string Maintenance(const NiHongBOSS& record, const Entrant& me);
std::string AttackRefusal(const NiHongBOSS& record, const Entrant& me, const Siege& siege);

Assault Fight(const Player& role, const Siege& siege);
void UpdatePlayeyNiHong(NiHongBOSS& record, const Entrant& me, double damage);

inline constexpr auto PrizeId = "65032"; // in the partner's catalogue
int PrizeCount(double damage);

}
