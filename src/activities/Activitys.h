#pragma once
#include "activities/Menu.h"
#include "engine/Component.h"

// The hub of the activities, a page of the role's tab: the list "Main" of what the calendar has on, and in its place
// "Node", which frames one activity's page. Activity n has the button "NormalLevelItem<n+1>" and the page "Panle_<n+1>".
class Activitys : public Component {
public:
    void Start() override;
    void Shown() override;

private:
    Task FetchTime();
    void ShowList();
    void Choose(Activity activity);
    void Open(const MenuEntry& entry, DateTime now);
    // True shows the list, false the frame; neither with a page.
    void SelectOther(bool list);
    // Tells the player and leaves the hub, when who runs the server has switched the activities off.
    bool ClosesForMaintenance();
    void Leave();
};
