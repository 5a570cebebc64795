#pragma once
#include "online_events/Entrant.h"

// The contest of two camps on the partner's screen. Players who sign up are put into one of them. The first game that
// looks after six in the evening works out their duels, and everybody who fought is paid honour.
namespace contest {

inline constexpr int Yun = 1, Zha = 2; // the camps

class FengYunPlayer {
    RECORD(FengYunPlayer)
    FIELD(int, lv, 1);
    FIELD(int, id, 2);
    FIELD(double, ce); // whole
    FIELD(std::string, nick);
    FIELD(int, kill); // duels won
    FIELD(int, server);
    FIELD(int, sign); // his camp; none on an empty place of the podium
    FIELD(std::string, icon, "1");

    bool IsInACamp() const { return sign == Yun || sign == Zha; }
};

class FengYun {
    RECORD(FengYun)
    FIELD(int, lv, 1);  // the number of the next contest; the server counts
    FIELD(bool, reset); // today's battle is over; the server clears it after midnight
    FIELD(bool, erro);  // open; false is maintenance
    // What follows, up to `log`, is the result of the last battle.
    FIELD(FengYunPlayer, first);
    FIELD(FengYunPlayer, second);
    FIELD(FengYunPlayer, third);
    FIELD(int, upCount);
    FIELD(int, win);
    FIELD(std::vector<std::string>, log);
    FIELD(std::vector<FengYunPlayer>, player); // the entrants of the next battle
    FIELD(std::vector<int>, logWin);
};

std::string CampName(int camp);
// The power in words, with two decimals from 万 on.
std::string PowerText(double power);
std::string Maintenance(const FengYun& pb, const Entrant& me);

// ---- signing up

// The role's camp; 0 when it hasn't signed up.
int CampOf(const FengYun& pb, const Entrant& me);
std::string SignRefusal(const FengYun& pb, const Entrant& me);
// Chooses the weaker camp when the other leads by a fifth; otherwise chance decides.
int ChooseCamp(double yunPower, double zhaPower);
void SignFengYun2(FengYun& pb, const Entrant& me);
// Notes in the role the camp that it signed up for. Returns whether that is news.
bool NoteCamp(const FengYun& pb, const Entrant& me);

// ---- the battle

bool IsBattleDue(const FengYun& pb, const Entrant& me);
// Why this role's game may not work out the battle; "" when it may.
std::string UmpireRefusal(const Entrant& me);
void Battle(FengYun& pb);
// Pays the role for the last battle, once a day, and returns the text on that; "" when there is nothing to pay.
std::string Claim(const FengYun& pb, const Entrant& me);

// ---- what is shown

std::string Card(const FengYunPlayer& entrant);
// Who leads how many in each camp, and where the role stands.
std::string Camps(const FengYun& pb, const Entrant& me);
bool AreBothCampsManned(const FengYun& pb);
struct Report {
    std::string title, lines, own;
};
Report Rank(const FengYun& pb, const Entrant& me);
std::optional<Report> ReportOf(const FengYun& pb, const Entrant& me);

}
