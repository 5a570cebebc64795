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

    Monster2 monster;        // of the fight shown last
    bool nextOffered = true; // false after a defeat, until the player has looked at the stages again

    // Fights at that stage. After a normal one the partner goes on with the best monster it has beaten.
    void EnterBattleState(int stage);
    void NextFight();
    // Fights the best monster that the partner has beaten, again and again.
    void HangUp();
    void Exit();
    bool IsFighting() const { return doing != Doing::Nothing; }

    // Lends the view to fights that aren't stages: the tower, an event. Farming waits, and goes on when the task is
    // done; a fight in a copy or with a boss isn't shown any further. The task ends early when the player stops the
    // fights or starts another. Returns false while the view is lent.
    bool Interrupt(Task guest);
    bool IsInterrupted() const { return doing == Doing::Guest; }
    FightView& View();
    void ShowView();
    // Plays back a fight of the partner, in the place that the view shows.
    Task ShowBout(Bout bout);

private:
    enum class Doing { Nothing, Farming, OneStage, Guest };

    void Begin(Doing what, Task task);
    void End();
    Task ShowStageBout(int stage, Bout bout);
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
