#pragma once
#include "engine/Component.h"
#include "model/Enums.h"
#include <functional>

// The window in which a role joins a sect, or changes it.
class SelectArt : public Component {
public:
    enum class Occasion { FirstChoice, ByToken = 2 };

    void Start() override;
    // Opens it. The role joins when the player has chosen and `price`, if there is one, could be paid.
    void ChangeArt(Occasion newOccasion, std::function<bool()> price = {});

private:
    void ShowSect(int index);
    void Join();

    Occasion occasion = Occasion::FirstChoice;
    std::function<bool()> pay;
    int chosen = 0;
};
