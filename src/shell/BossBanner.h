#pragma once
#include <string>

class Object;

struct BossLook {
    std::string portrait, name, state, note;
    double life; // from 0 to 1
};

// Fills a "shell/boss-banner.xml". A boss without life is shown faintly.
void ShowBossBanner(Object& banner, const BossLook& boss);
std::string LifeLeftText(double life);
