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

    // Makes the change if the role is still a master, and then runs `done`. Changes wait for each other, since the
    // player may type the next while the last is on its way.
    static Task Edit(GangJoin::Change change, std::function<void()> done, std::function<Deed()> deed = {});

    std::map<std::string, std::string> shown; // what each field showed before the player typed
};

// Makes that member the guild's one leader. Returns why not, or "".
std::string HandOver(Gang& gang, std::string_view id);
// Takes the seal that a handover costs, once the server has accepted it.
void PayForHandingOver();
