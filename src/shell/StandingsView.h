#pragma once
#include "engine/Component.h"
#include "shell/Standings.h"

// Shows a ranking in "standings.xml", a page at a time.
class StandingsView : public Component {
public:
    void Start() override;
    void Set(Standings newer);

private:
    void Turn(int pages);
    void Draw();

    Standings standings;
    int page = 0;
    int rows = 0; // row objects made so far
};
