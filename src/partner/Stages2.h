#pragma once
#include "partner/Bout.h"
#include "partner/Partner.h"

// The partner's three chains of fights. A stage goes by its number, whose millions tell the chain: the normal monsters,
// five to a place, from 5000001; the copies from 1000001; the bosses from 2000001.
namespace partner {

inline constexpr int FirstCopy = 1'000'001, FirstBoss = 2'000'001, FirstNormal = 5'000'001;
inline constexpr int MonstersAPlace = 5;
inline constexpr int FullyPaidWins = 1000; // a day

enum class Chain { Copy, Boss, Normal };
Chain ChainOf(int stage);
// The first that isn't won.
int NextStage(const PlayerCopy& pc, Chain chain);

// Who waits there; none past the chain's end.
std::optional<Monster2> MonsterAt(const PartnerTables& tables, int stage);
const MapNormal* PlaceOf(const PartnerTables& tables, int stage);
// What a copy or a boss pays, in words.
std::string PrizeText(int stage, const Monster2& monster);

// Fights, pays and saves. None for a stage that isn't there, or isn't open: each copy and boss is fought until it is won.
std::optional<Bout> FightStage(Partner& p, int stage);

// The copies or bosses on offer: the next one, and the six before it, which can each be swept once a day.
std::vector<int> Listed(const PlayerCopy& pc, Chain chain);
bool SweptToday(const PlayerCopy& pc, int stage);
void Sweep(Partner& p, int stage);
void SweepAll(Partner& p, Chain chain);

}
