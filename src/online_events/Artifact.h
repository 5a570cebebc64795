#pragma once
#include "online_events/EventPanel.h"
#include "online_events/EventRecord.h"
#include "online_events/Raids.h"

// The house of the raids in the outer city. It is named for the artifact shards that they pay.
class Artifact : public EventPanel {
public:
    void Start() override;

private:
    using Record = EventRecord<raids::TeamBoss>;

    Task Fetch() override;
    void Fill() override;
    void FillRaid(Object& card, const raids::BOSSItem& raid, const Entrant& me);
    void SetDrop();
    void Turn(int pages);

    // Reads the record. Also notes the role's raid if its attack was booked but the answer was lost.
    TaskOf<bool> Read();
    Task Creat();
    void ChangeCopyLV(int difficulty);
    Task CreatTeam(int difficulty);
    void OfferToJoin(const raids::BOSSItem& raid);
    Task Join(raids::BOSSItem raid);
    TaskOf<bool> ReadUnattached();
    bool SpendAttack();
    TaskOf<bool> WaitOV(raids::BOSSItem raid, Record::Rule rule);
    TaskOf<bool> ReadOwn();
    Task ViewMy();
    Task GetReward();

    Record tboss{{.name = "30218894Y702148", .area = 1, .readCode = 1117, .failure = "DDD"}};
    int page = 0;
    bool netError = false; // an attack was made or refused in this start of the game
};
