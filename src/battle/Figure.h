#pragma once
#include "battle/FightLog.h"
#include "engine/Component.h"

// A fighter in front of the landscape ("fighter.xml"): he strikes, flinches, dodges and falls. All of it is shown in
// real time and never faster than an eye can follow; what comes while he is still moving is left to the log.
class Figure : public Component {
public:
    // Shows the fighter unhurt, with this portrait or, if it is empty, with the last one.
    void Stand(std::string_view portrait);
    // Shows a blow that strikes the fighter and whose line lasts that many real seconds. Returns false if it isn't
    // shown, because the last one still is or the fighter is out of sight.
    bool Take(FightLog::Blow::Kind blow, const std::string& damage, double seconds);
    void Strike();
    // Lets the fighter fall. Called before the blow that fells him, so that this one is shown if at all possible.
    void Fall();

    void Created() override;
    void Shown() override;
    void Update() override;

private:
    static constexpr double Never = -1e9;
    bool IsBusy(FightLog::Blow::Kind next) const;
    void MoveBody();
    void MoveBlow();

    float forward = 1; // the way he faces: 1 is to the right, -1 to the left
    double struck = Never, lunged = Never, rose = Never, fell = Never; // real times
    double lasts = 1; // real seconds for which the last blow taken is shown
    FightLog::Blow::Kind kind = FightLog::Blow::Hit;
    bool fallen = false, moving = true;
};
