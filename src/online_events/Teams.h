#pragma once
#include "online_events/Entrant.h"

// The teams that gather against the fallen immortal. They have no fight yet.
namespace teams {

class TeamPerson {
    RECORD(TeamPerson)
    FIELD(std::string, teamID);
    FIELD(int, lv); // VIP level
    FIELD(std::string, id);
    FIELD(std::string, nick);
    FIELD(int, level);
    FIELD(float, ce);
    FIELD(int, area);
};

class TeamCopy {
    RECORD(TeamCopy)
    FIELD(std::string, id);
    FIELD(std::vector<TeamPerson>, numberList);
    FIELD(int, level);
    FIELD(float, teamCE);
    FIELD(std::string, leader);
    FIELD(std::string, leaderNick);
};

class TeamALL {
    RECORD(TeamALL)
    FIELD(int, copyIndex); // how many ids were handed out
    FIELD(bool, error);    // maintenance: no list, and nobody leaves
    FIELD(bool, Eexit);    // no team can be disbanded
    FIELD(bool, Etransfer);
    FIELD(std::vector<TeamCopy>, teamList);
};

Conditions TeamConditions(const Entrant& me);
// The role's team, or none. When the role is in several, the smallest; of equally small ones, the latest.
const TeamCopy* OwnTeam(const TeamALL& all, const Entrant& me);
bool Leads(const TeamCopy& team, const Entrant& me);

std::string Maintenance(const TeamALL& all, const Entrant& me);
std::string DisbandRefusal(const TeamALL& all, const Entrant& me);
std::string JoinRefusal(const TeamALL& all, const std::string& teamId);

void Create(TeamALL& all, const Entrant& me);
void Join(TeamALL& all, const Entrant& me, const std::string& teamId);
// Takes the role out of its team, which stays even when it is empty.
void Leave(TeamALL& all, const Entrant& me);
void Disband(TeamALL& all, const Entrant& me);

}
