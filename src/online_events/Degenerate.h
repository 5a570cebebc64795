#pragma once
#include "online_events/EventPanel.h"
#include "online_events/EventRecord.h"
#include "online_events/Teams.h"

// The house of the fallen immortal in the outer city: the teams to join, or the role's own.
class Degenerate : public EventPanel {
public:
    void Start() override;
    void Shown() override;

private:
    using Record = EventRecord<teams::TeamALL>;

    Task Fetch() override;
    void Fill() override;
    void FillList();
    void FillTeam(const teams::TeamCopy& own, const Entrant& me);
    void Turn(int pages);
    void OfferToJoin(const teams::TeamCopy& other);
    void Offer(const std::string& question, const Record::Rule& rule, const Record::Change& change,
               const std::string& done);
    Task Change(Record::Rule rule, Record::Change change, std::string done);

    Record team{{.name = "TEAMCOPY", .area = 3, .readCode = 9, .android = true, .shortestPacked = 100}};
    int page = 0;
};
