#pragma once
#include "engine/Component.h"
#include "model/Enums.h"

// The window in which a role joins a sect, or changes it.
class SelectArt : public Component {
public:
    enum class Occasion { FirstChoice, ByToken = 2 };

    void Start() override;
    void ChangeArt(Occasion newOccasion);

private:
    void ShowSect(int index);
    void Join();

    Occasion occasion = Occasion::FirstChoice;
    int chosen = 0;
};
