#pragma once
#include "activities/Menu.h"
#include "engine/Component.h"

// The hub of the activities, a page of the role's tab. It shows either the list "Main" of the activities that are on,
// or "Node", which frames one activity's page. Activity n has the button "NormalLevelItem<n+1>" and the page
// "Panle_<n+1>"; those that are only a text share "Panle_4".
class Activitys : public Component {
public:
    void Start() override;
    void Shown() override;

private:
    Task FetchTime();
    void ShowList();
    void Choose(Activity activity);
    void Open(const MenuEntry& entry, DateTime now);
    // Shows the list of activities or, if `list` is false, the frame without a page in it.
    void SelectOther(bool list);
    // Whether the server's operator has switched the activities off. If so, tells the player and leaves the hub.
    bool ClosesForMaintenance();
    void Leave();
};
