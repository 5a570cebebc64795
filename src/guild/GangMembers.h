#pragma once
#include "guild/GangPage.h"

// The guild's members, those who fought last first, and a look at one of them.
class GangMembers : public GangPage {
public:
    void Start() override;
    void Shown() override;
    void Fill(const Gang& gang) override;

private:
    void FillRow(Object& row, const Gang& gang, const GangGroup& member);
    Task MemberInfo(std::string id);

    std::shared_ptr<Player> viewed;
};
