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
    // Reads the record, and pays for a fight if the server's answer to it was lost. False when it has told the player
    // about that, or about a failure.
    TaskOf<bool> Read();
    void Fill() override;
    Task StartFight();
    // Pays for the fight in `note`, never by the record's numbers: anybody may have written the role's entry.
    static std::string Pay(const std::string& note);
    static Task ShowLog(Foe foe, FightLog fight);

    EventRecord<island::NiHongBOSS> monster{{.name = "PoMieACC1000",
                                             .area = 222,
                                             .unreadable = "泥洪系统异常，请联系群主解决2",
                                             .showMessage = TellAsPartner}};
    island::Siege siege; // as of the last read
};
