#pragma once
#include "battle/FightView.h"
#include "partner/Bout.h"
#include "shell/Panel.h"

namespace partner {

// The partner's fights, one after the other. Its object is never hidden, so they go on whatever the player looks at;
// the page "Partner/Fight/Fighting" only shows them.
class StartBattle2 : public Panel {
public:
    void Enter() override;
    bool AllowsSpeed() override;
    void LockForMaintenance() override { StopTasks(); }

    Monster2 monster;        // of the fight told last
    bool nextOffered = true; // not after a defeat, until the player has looked at the stages again

    // Fights that stage. After a normal one the partner goes on with the best monster it has beaten.
    void EnterBattleState(int stage);
    void NextFight();
    // Goes on with that monster, without a challenge first.
    void HangUp();
    void Exit();
    bool Fighting() const { return doing != Doing::Nothing; }

    // Lends the view to fights that aren't stages: the tower, an event. The stages wait, and go on when the task is
    // done; it ends early when the player stops the fights or starts another. False while somebody else has the view.
    bool Interrupt(Task guest);
    bool Interrupted() const { return doing == Doing::Guest; }
    FightView& View();
    void ShowView();
    // Tells a fight of the partner, on the land that the view has.
    Task Tell(Bout bout);

private:
    enum class Doing { Nothing, Farming, OneStage, Guest };

    void Begin(Doing what, Task task);
    void End();
    Task TellStage(int stage, Bout bout);
    Task Challenge(int stage, Bout bout);
    Task Host(Task guest, Doing before);
    Task Farm();
    Task Pause();
    void GoTo(int stage, const Monster2& opponent);
    void Face(const Monster2& opponent);
    void ShowBars();

    Doing doing = Doing::Nothing;
};

}
