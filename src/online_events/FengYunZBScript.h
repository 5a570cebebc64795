#pragma once
#include "online_events/Contest.h"
#include "online_events/EventPanel.h"
#include "online_events/EventRecord.h"
#include "online_events/PartnerVoice.h"

// The contest's page among the partner's events.
class FengYunZBScript : public EventPanel {
public:
    void Start() override;

private:
    Task Fetch() override;
    void Fill() override;
    void FillPodium(std::string_view button, std::string_view nick, const contest::FengYunPlayer& entrant);

    // Reads the record, works out a battle that is due, and pays the role. False when the page can't go on.
    TaskOf<bool> GetFengYunZB();
    Task UpdateFengYunZBFTIE();
    Task Sign();
    Task RankIndex();
    Task BattleMore();
    void ShowList(const contest::Report& report);

    EventRecord<contest::FengYun> pb{{.name = "FYZB0001",
                                      .area = 222,
                                      .unreadable = "世界BOSS系统异常，请联系群主解决2",
                                      .showMessage = TellAsPartner}};
};
