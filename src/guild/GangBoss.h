#pragma once
#include "guild/GangPage.h"

// The page of the guild's boss: how it stands, what both sides can do, who has hit it hardest, and the reward.
class GangBoss : public GangPage {
public:
    void Start() override;
    void Shown() override;
    void Fill(const Gang& gang) override;

    // Asks a master whether to open a boss of the level that he has typed.
    static void ChangBossLV(const std::string& typed);

private:
    void ShowBoss(const Gang& gang);
    void ShowTexts(const Gang& gang);
    void Press();
    Task GetFightInfo();
    static Task GetReward();
    static Task Open(int level);

    bool ownSkills = false; // the role's skills are shown instead of the boss's
};
