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

    // Called when there is no stored role, and the new one still has no name.
    virtual void NewRole() {}
    // Called once, when the role and its bag are there. The place to wire buttons that lie outside the panel.
    virtual void Enter() {}
    // Whether the game may change to the tab. An override that returns false makes sure that the player knows why.
    virtual bool AllowsTab(const std::string& /*tab*/) { return true; }
    // Called when a tab of the bottom bar was chosen, even if it was open already.
    virtual void TabChosen(const std::string& /*tab*/) {}
    // Whether the game may run faster. An override that returns false tells the player why.
    virtual bool AllowsSpeed() { return true; }
    // Called each second, when energy has come back.
    virtual void EnergyReturned() {}
    // Called after each minute of play.
    virtual void MinutePassed() {}
    // Called when the role's values have changed. With `details`, the sheet with all values opens.
    virtual void RoleChanged(bool /*details*/) {}
    // Called when the role must choose its sect.
    virtual void SectWanted() {}
    // Called before each save: the last chance to write the panel's own state into the role.
    virtual void BeforeSave(Player& /*role*/) {}
    // Called when the upload of a save has ended, except an autosave. `taken` says whether the server has taken it.
    virtual void Uploaded(bool /*taken*/) {}
    virtual void NoticeRead(const NoticeText& /*notice*/) {}
    // Called when the whole screen has been covered for the time of a batch, or is free again.
    virtual void Covered(bool /*covered*/) {}
    // Called when the village head talks about the quick tools.
    virtual void ToolsPointedAt() {}
    // Called when maintenance has begun, perhaps again every minute. Nothing lifts the lock while the game runs.
    virtual void LockForMaintenance() {}

    // Returns all panels of one kind in the scene.
    template <class Kind = Panel>
    static std::vector<Kind*> All() {
        std::vector<Kind*> found;
        for (Panel* panel : panels)
            if (auto* one = dynamic_cast<Kind*>(panel); one && one->node.IsAlive())
                found.push_back(one);
        return found;
    }
    // Calls a function of all panels, as in `Panel::Tell(&Panel::TabChosen, tab)`.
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
    // Whether the page may open when its button is pressed. An override that returns false tells the player why.
    virtual bool MayOpen() { return true; }
    // Called each time the page's tab is chosen, even if it is open already.
    virtual void Open() {}

    void NewRole() override { node.Hide(); }
    void LockForMaintenance() override;

    Object& Bar() const;
};

// Returns what lies outside a panel, by its path from the scene's canvas.
Object& OnCanvas(std::string_view path);
