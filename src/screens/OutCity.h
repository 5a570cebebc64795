#pragma once
#include "engine/Component.h"
#include <string>
#include <string_view>

class Player;

// The outer city: a door for each house of the late game. A house is a panel under "CityPanel"; it belongs to its own
// feature and fills itself when it is shown.
class OutCity : public Component {
public:
    void Start() override;
    void Shown() override;
    void Hidden() override;

    // What keeps the role out, in the words of the guard's list; "" when nothing does.
    static std::string Lacking(const Player& role, int accountAge);
    // Lets the role in, or says what the guards ask for.
    void Enter();
    // Shows the house, and hides all others.
    void OpenCity(std::string_view house);

private:
    struct Door;
    static const Door Doors[];

    void Knock(const Door& door);
    void WarnOfLargeStacks();

    bool tipd = true; // the dream lands have yet to give their warning
};
