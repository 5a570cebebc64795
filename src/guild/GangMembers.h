#pragma once
#include "guild/GangPage.h"

// The list of the guild's members, the role first and then the latest fighters, and the view of a single one.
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
