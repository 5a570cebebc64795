#pragma once
#include "engine/Component.h"
#include <string>
#include <vector>

class Player;
struct NoticeText;

// A component that hears what happens in the game, also while it is hidden. The shell knows no panel by name: it tells
// all of them, in the order of the scene file, and each takes what concerns it.
class Panel : public Component {
public:
    Panel();
    ~Panel() override;

    // There is no stored role, and the new one still has no name.
    virtual void NewRole() {}
    // Once, when the role and its bag are there. The place to wire buttons that lie outside the panel.
    virtual void Enter() {}
    // Before the tab changes. Who refuses tells the player why.
    virtual bool AllowsTab(const std::string& /*tab*/) { return true; }
    // A tab of the bottom bar was chosen, also when it was open already.
    virtual void TabChosen(const std::string& /*tab*/) {}
    // Before the game runs faster. Who refuses tells the player why.
    virtual bool AllowsSpeed() { return true; }
    // Each second, when energy has come back.
    virtual void EnergyReturned() {}
    // Each minute of play.
    virtual void MinutePassed() {}
    // The role's values have changed. With `details` the player asks what they are made of.
    virtual void RoleChanged(bool /*details*/) {}
    // The role must choose its sect.
    virtual void SectWanted() {}
    // The last moment to write into the role what the panel holds.
    virtual void BeforeSave(Player& /*role*/) {}
    // The upload of a save has ended.
    virtual void Uploaded(bool /*taken*/) {}
    virtual void NoticeRead(const NoticeText& /*notice*/) {}
    // The whole screen is covered for the time of a batch, or free again.
    virtual void Covered(bool /*covered*/) {}
    // The village head speaks of the quick tools.
    virtual void ToolsPointedAt() {}
    // Each minute from the first time on. Nothing lifts the lock while the game runs.
    virtual void LockForMaintenance() {}

    // All of that kind in the scene.
    template <class Kind = Panel>
    static std::vector<Kind*> All() {
        std::vector<Kind*> found;
        for (Panel* panel : panels)
            if (auto* one = dynamic_cast<Kind*>(panel); one && one->node.Alive())
                found.push_back(one);
        return found;
    }
    // `Panel::Tell(&Panel::TabChosen, tab)`
    template <class... Parameters, class... Arguments>
    static void Tell(void (Panel::*news)(Parameters...), Arguments&&... arguments) {
        for (Panel* panel : All())
            (panel->*news)(arguments...);
    }

private:
    static std::vector<Panel*>& panels;
};

// A page of the bottom bar. Its button is "DownFunction/<name>", its second bar "UpFunction/FunctionBar_<name>".
class TabPage : public Panel {
public:
    // Asked when its button is pressed. Who refuses tells the player why.
    virtual bool MayOpen() { return true; }
    // Each time its tab is chosen, also when it is open already.
    virtual void Open() {}

    void NewRole() override { node.Hide(); }
    void LockForMaintenance() override;

    Object& Bar() const;
};

// What lies outside a panel, by its path from the scene's canvas.
Object& OnCanvas(std::string_view path);
