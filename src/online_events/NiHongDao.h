#pragma once
#include "online_events/EventPanel.h"
#include "online_events/EventRecord.h"
#include "online_events/Island.h"
#include "online_events/PartnerVoice.h"

// The island's page among the partner's events.
class NiHongDao : public EventPanel {
public:
    void Start() override;

private:
    Task Fetch() override;
    void Fill() override;
    Task StartFight();
    static std::string Pay(double damage);
    static Task ShowLog(Foe foe, FightLog fight);

    EventRecord<island::NiHongBOSS> monster{
        {.name = "PoMieACC1000", .area = 222, .unreadable = "泥洪系统异常，请联系群主解决2", .voice = TellAsPartner}};
    island::Siege siege; // as of the last read
};
