#pragma once
#include "partner/Bout.h"
#include "partner/Partner.h"

// The partner's three chains of fights. The millions of a stage's number tell its chain: the normal monsters, five to a
// place, start at 5000001, the copies at 1000001, the bosses at 2000001.
namespace partner {

inline constexpr int FirstCopy = 1'000'001, FirstBoss = 2'000'001, FirstNormal = 5'000'001;
inline constexpr int MonstersPerPlace = 5;
inline constexpr int FullyPaidWins = 1000; // a day

enum class Chain { Copy, Boss, Normal };
Chain ChainOf(int stage);
// The first stage of the chain that isn't won.
int NextStage(const PlayerCopy& pc, Chain chain);

// The monster of the stage; none past the chain's end.
std::optional<Monster2> MonsterAt(const PartnerTables& tables, int stage);
const MapNormal* PlaceOf(const PartnerTables& tables, int stage);
// What a copy or a boss pays, in words.
std::string PrizeText(int stage, const Monster2& monster);

// Fights at the stage, pays a win, and ends with FinishFight, which doesn't always save. Returns none for a stage that
// doesn't exist or isn't open: of copies and bosses only the next one is.
std::optional<Bout> FightStage(Partner& p, int stage);

// The copies or bosses on offer: the next one, and the six before it. Those six can each be swept once a day, which
// pays their prize again without a fight.
std::vector<int> StagesOnOffer(const PlayerCopy& pc, Chain chain);
bool SweptToday(const PlayerCopy& pc, int stage);
void Sweep(Partner& p, int stage);
void SweepAll(Partner& p, Chain chain);

}
