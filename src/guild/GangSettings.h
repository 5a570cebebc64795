#pragma once
#include "guild/GangJoin.h"
#include "guild/GangPage.h"
#include <map>

// What a master may change: the notice, the level asked of newcomers, the boss, and who leads.
class GangSettings : public GangPage {
public:
    void Start() override;
    bool MayOpen() override;
    void Fill(const Gang& gang) override;

private:
    void ShowIn(const std::string& field, const std::string& text);
    void Notice(const std::string& typed);
    void ChangeLimitLV(const std::string& typed);
    void Rename();
    void Transfer();

    // Makes the change if the role is still a master, and then runs `done`. One after the other: he may type the next
    // while the last is on its way.
    static Task Edit(GangJoin::Change change, std::function<void()> done, std::function<Deed()> deed = {});

    std::map<std::string, std::string> shown; // in each field, before he typed
};

// Makes that member the guild's one leader. Returns why not, or "".
std::string HandOver(Gang& gang, std::string_view id);
// The role's side, when the server has taken the guild's.
void PayForHandingOver();
