/*
 * Keeps a role's balances, experience, caps and scores, and mends what a stored role may hold.
 * AddGold, AddMB and the experience methods raise gains by a factor and leave spending as it is;
 * experience then passes to GainExp, which may raise the level and cuts what is too much. MAXEXP,
 * `eMax` and `articlemaxlv` are derived, so their methods must run again when the rebirth stage,
 * VIP level or hearts change. MendStored belongs before the other work on a loaded role, since
 * that relies on the ranges it restores.
 */
#include "model/Player.h"
#include "engine/Numbers.h"
#include "engine/RecordCode.h"
#include "model/Factors.h"
#include "model/Limits.h"
#include "model/LoadConfig.h"
#include "model/Map.h"
#include "model/NumberFormat.h"
#include "model/Sects.h"
#include "model/SharedLimits.h"
#include "model/VipScores.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>
#include <set>

LARGE_RECORD_CODE(Player)

namespace {

constexpr int FirstLevelCap = 59;
// The level cap after each breakthrough.
constexpr int LevelCaps[] = {89,  119, 149, 179, 209, 239, 255, 299, 349, 399, 449,
                             499, 549, 599, 649, 699, 749, 799, 849, 899, 949, 999};

constexpr int FirstEnergyCeiling = 10'000'000;
constexpr int RebirthThatRaisesEnergy = 9;

constexpr std::size_t DateLength = 10; // of "2026-01-05"

constexpr const char* EndlessStage = "5070095";
constexpr int ChainEnd = 5070229; // the number after the last secret realm
constexpr int FloorsThatCount = 100;
constexpr float HighestChainScore = 6900;

// A sum that isn't finite would spoil the balance for good.
double FiniteAmount(double count) {
    return std::isfinite(count) ? count : numbers::ToFloat(count);
}

// A bonus never makes a gain smaller.
double WithBonus(double gain, float factor) {
    return Times(gain, std::max(factor, 1.f));
}

// Older games didn't check a guild's levels, so these may have left absurd bonuses and balances in the role.
void MendGuildsMarks(Player& role) {
    constexpr float HighestFactor = 0.5f * shared_limits::HighestBuilding; // twice what any guild gives
    // A factor out of range goes back to 1 instead of to the nearest bound, so a wrong bonus is
    // dropped altogether; the levels below are only clamped.
    for (float* factor : {&role.speExp, &role.speGold})
        if (*factor < 1 || *factor > HighestFactor)
            *factor = 1;
    for (int* level : {&role.speBattleCry, &role.speNoDie, &role.speGreenFire})
        *level = std::clamp(*level, 0, shared_limits::HighestBuilding);
    if (role.Exp() < 0)
        role.SetExp(0);
    if (role.Gold() < 0)
        role.SetGold(0);
    role.log->gx = std::max(role.log->gx, 0);
}

}

void Player::MendStored() {
    // The taking back of gains was interrupted. In that state the bag doesn't refuse to give what it lacks.
    if (mo->LJDAY3 == MMOrpg::TakingBack)
        mo->LJDAY3 = MMOrpg::TakenBack;
    // ApplyRebirth uses this value as an index into its table of sects, so a number outside the
    // enumeration must not stay.
    if (art < Art::ShaoLin || art > Art::GaiBang)
        art = Art::NONE;
    // Code that reads one line of body refining relies on all of them being there.
    const std::vector<LianTi> lines = LianTi::All();
    // Only missing lines are appended, each from its own place: with two stored, the third comes
    // from lines[2].
    while (mo->LT.size() < lines.size())
        mo->LT.push_back(lines[mo->LT.size()]);
    if (xo->szZhuLing.size() < XianJieAtt::Infusions)
        xo->szZhuLing.resize(XianJieAtt::Infusions);
    // UpdateChain counts up from `startfloor` one by one, which could take for ever with a wrong number.
    startfloor = std::clamp(startfloor, Player().startfloor, ChainEnd);
    MendGuildsMarks(*this);
}

// Duplicates count once, so three entries with two different dates give 2. One entry shorter than
// a date makes the whole answer 1, and an empty list gives 0.
int Player::GetSignt() const {
    const std::vector<std::string>& days = log->signlist;
    if (std::any_of(days.begin(), days.end(), [](const auto& day) { return day.size() < DateLength; }))
        return 1;
    return static_cast<int>(std::set(days.begin(), days.end()).size());
}

std::optional<DateTime> Player::GetSignTime() const {
    // For an empty list, 0 - 1 turns into the largest size_t, and the comparison below then gives
    // no date.
    std::size_t last = GetSignt() - 1;
    return last < log->signlist.size() ? DateTime::Parse(log->signlist[last]) : std::nullopt;
}

void Player::ResetAct() {
    MMOrpg& m = *mo;
    for (int* counter : {&m.YB1, &m.YB2, &m.YB3, &m.YB4, &m.YB5, &m.YB6,   &m.JJ1,  &m.JJ2,  &m.JJ3, &m.JJ4,
                         &m.JJ5, &m.JJ6, &m.MX1, &m.MX2, &m.MX3, &m.MX4,   &m.LJ0,  &m.LJ1,  &m.LJ2, &m.LJ3,
                         &m.LJ4, &m.LJ5, &m.LJ6, &m.LJ7, &m.LJ8, &m.LJALL, &m.Crmb, &m.AGWL1})
        *counter = 0;
}

void Player::AddYB(double count, int source) {
    count = FiniteAmount(count);
    SetyB(yB() + std::trunc(count));
    Game().UpdateTopUI(false, false);

    // Spending arrives as a negative count, so -50 from source 120 lowers MB by 50, and a gain of
    // 50 from 174 does the same.
    switch (source) {
    case 104: // entries of copies, food, the drops of a reset card
    case 120: // shop
    case 175: // nine-grid luck
    case 176: // nine-grid reset
    case 300: // flipping puzzle, gem exchange
        MB += count;
        break;
    case 174: // offerings: what they bring counts as spent
        MB -= count;
        break;
    }
}

void Player::AddMB(double count) {
    count = FiniteAmount(count);
    // Ten gains of 3.9 must pay a price of 39.
    constexpr double Parts = 1000;
    // Only gains of at least 1 get the membership factor: at level 3, whose factor is 1.5, 10
    // becomes 15, but -10 stays -10.
    Setkkb(std::round((kkb() + (count < 1 ? count : Times(count, GetVIPMB()))) * Parts) / Parts);
    Game().UpdateTopUI(false, false);
}

void Player::AddLingShi(int count) {
    // The sum is made in double, as two large ints could overflow before ToInt sees them.
    SetLingShi(numbers::ToInt(static_cast<double>(LingShi()) + count));
    Game().UpdateTopUI(false, false);
}

void Player::AddGold(double count, int) {
    count = FiniteAmount(count);
    SetGold(Gold() + (count > 0 ? WithBonus(count, speGold) : count));
}

void Player::AddKillCount(double count, bool boss) {
    if (boss)
        SetKillbosscount(Killbosscount() + count);
    else
        SetKillcount(Killcount() + count);
}

void Player::AddEnergy(double count, int) {
    constexpr float worthSaying = 1000;
    SetEnergy(numbers::ToFloat(Energy() + count));
    if (Energy() <= Maxenergy())
        return;
    if (count > worthSaying && level > 10)
        Game().ShowTip("精力已经回复满");
    SetEnergy(Maxenergy());
}

bool Player::FullEnergy() {
    if (Energy() < Maxenergy())
        return false;
    Game().ShowTip("已经吃饱啦");
    return true;
}

void Player::AddExp(double count, int) {
    // Fractions are dropped, so 0.9 adds nothing, though GainExp still runs and may spend stored
    // experience on a level.
    count = std::trunc(FiniteAmount(count));
    GainExp(count >= 1 ? WithBonus(count, speExp) : count);
}

void Player::AddExp2(double count, int) {
    count = FiniteAmount(count);
    GainExp(count > 0 ? WithBonus(count, speExp) : count);
}

// With 900 points, a need of 1000 and a gain of 2500, the role goes up one level and keeps 2400
// points. At a level cap the points pile up to the limit at the end. If the table has no next row,
// `maxExp` stays as it was and no level is gained.
void Player::GainExp(double gain) {
    SetExp(Exp() + gain);

    const LevelUp* next = LoadConfig::instance->Level(numbers::ToInt(level) + 1);
    if (next)
        maxExp = next->level;
    // Kept apart because `maxExp` moves on to the following level's need, while the price and the
    // limit below use the old one.
    float needed = maxExp;
    if (next && Exp() >= needed && level < LevelCap() && level < maxLV) {
        SetExp(Exp() - needed);
        level++;
        lvv += level;
        if (const LevelUp* after = LoadConfig::instance->Level(numbers::ToInt(level) + 1))
            maxExp = after->level;
        Levelup();
    }

    CountMaxExp();
    double most = static_cast<double>(needed) * MAXEXP;
    if (Exp() > most)
        SetExp(most);
}

// Stage 1 reads the first entry, 89. Stage 0, or one beyond the table, gets 59. Caps above maxLV
// have no effect in GainExp, which stops at 749.
int Player::LevelCap() const {
    int stage = static_cast<int>(rb);
    return stage >= 1 && stage <= static_cast<int>(std::size(LevelCaps)) ? LevelCaps[stage - 1] : FirstLevelCap;
}

bool Player::IsBottleneck(int reached) {
    return reached == FirstLevelCap ||
           std::find(std::begin(LevelCaps), std::end(LevelCaps), reached) != std::end(LevelCaps);
}

void Player::UpdateVIP() {
    SetVip(static_cast<int>(std::count_if(std::begin(VipScores), std::end(VipScores),
                                          [this](double needed) { return Vipscore2() >= needed; })));
}

std::string Player::GetVIP() const {
    constexpr int highest = 13;
    int level = Vip();
    std::string open = level <= 3        ? "<color=#00ff00ff>V"
                       : level == 4      ? "<color=#FFFF00ff>v"
                       : level <= 8      ? "<color=#ff00ffff>v"
                       : level < highest ? "<color=#FF6103ff>V"
                                         : "<color=#ff0000ff>";
    return open + (level < highest ? numbers::Text(level) : "<size=30>神壕</size>") + "</color>";
}

// Overwrites the limit as well as the count, so a limit changed since the last reset is lost.
void Player::ResetEntries(int maptype, float entries) {
    for (LogCopy& stage : logCopy)
        if (stage.maptype == maptype) {
            stage.SetAlreadyCount(0);
            stage.SetLimitCount(entries);
        }
}

void Player::ResetCopy() {
    ResetEntries(MapType::Copy, limits::CopyEntries);
}

void Player::ResetSecret() {
    ResetEntries(MapType::Fam, limits::RealmEntries);
}

void Player::ResetBoss() {
    for (LogCopy& stage : logCopy)
        if (stage.maptype == MapType::BOSS)
            stage.birthtime.clear();
}

// Rebirth stage 3 and VIP 5 give 140; a score of 200,000 adds 4, and a `mo->maxExp` of 2 doubles
// that to 288.
void Player::CountMaxExp() {
    constexpr double scoreThatCounts = 150'000, scorePerStep = 50'000;
    MAXEXP = (static_cast<int>(rb) + Vip()) * 5 + 100;
    if (Vipscore2() > scoreThatCounts)
        MAXEXP += numbers::ToInt(Vipscore2() / scorePerStep);
    MAXEXP = numbers::ToInt(mo->maxExp * static_cast<float>(MAXEXP));
}

std::string Player::getME() const {
    return ConvertNum2(MAXEXP * 100.0) + "%";
}

// Without the heart and its second skill the old value stays. Level 400 would give 26 and is cut
// to 20.
void Player::SetArtivalMax() {
    if (heart5.use && heart5.skill2.use)
        articlemaxlv = std::min(20, numbers::ToInt(heart5.CurrentLevel() * 0.065f));
}

void Player::InitArt() {
    artstr = SectName(art);
}

void Player::EnterArt() {
    if (art != Art::NONE)
        return;
    tip = "加入门派";
    Game().ChangeArt();
}

// From stage 9 on, the cap follows stage and wishes: stage 9 with 3 wishes gives 14,000,000,
// unless EnergyCeiling is lower. Before that, wishes are counted but change nothing.
void Player::Cmax() {
    int stage = static_cast<int>(rb);
    double raised = (static_cast<double>(stage) + eCount) * 1'000'000 + 2'000'000;
    eMax =
        stage < RebirthThatRaisesEnergy ? FirstEnergyCeiling : std::min(numbers::ToInt(raised), limits::EnergyCeiling);
}

void Player::SetECOUNT() {
    eCount++;
    Cmax();
}

void Player::TotalScore() {
    float chain = 0;
    std::set<int> counted;
    for (LogCopy& stage : logCopy) {
        if (stage.id == EndlessStage)
            EndlessScore2 = std::max(EndlessScore2, stage.maxFloor + 1.f);
        int id = numbers::ParseInt(stage.id);
        // The stage after the highest one won counts too, with the floors reached so far. A
        // repeated id counts once, with its first entry.
        if (id < startfloor || id > maxfloor + 1 || !counted.insert(id).second)
            continue;
        stage.maxFloor = std::min(stage.maxFloor, FloorsThatCount);
        chain += stage.maxFloor;
    }
    // The score otherwise only rises, but one above 6900 is replaced by the new sum, even by a
    // lower one.
    if (AnswerScore2 < chain || AnswerScore2 > HighestChainScore)
        AnswerScore2 = chain;
}

float Player::GetP() const {
    // The bonus from which each ten items counts on, from the second ten on. Each ten adds more per item.
    constexpr float reached[] = {18,  43,  73,  108, 148, 193, 243, 298,  358, 423,
                                 493, 565, 639, 716, 797, 883, 974, 1070, 1170};
    // The table's 19 entries last up to 200 items, so a higher limits::AttackArts would need more
    // of them.
    int items = std::min(mo->ajms, limits::AttackArts);
    if (items <= 0)
        return 0;
    if (items <= 10)
        return 2 * items - 2;
    // With 11 items `ten` is 0, which gives 18 + 2 * 2.5 = 23 per cent; with 21 it is 1, which
    // gives 43 + 2 * 3 = 49.
    int ten = (items - 11) / 10;
    return reached[ten] + (items - (10 * ten + 9)) * (2.5f + 0.5f * ten);
}

float Player::CountHJ() const {
    return log->maxexpHJ + log->maxgoldHJ + log->maxvipHJ + log->maxybHJ + log->maxzbHJ;
}
