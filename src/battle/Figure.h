#pragma once
#include "battle/FightLog.h"
#include "engine/Component.h"

// One who stands on the land of a fight ("fighter.xml"): he strikes, flinches, dodges and falls. All of it is shown in
// real time and never faster than an eye can follow; what comes while he is still moving is left to the log.
class Figure : public Component {
public:
    // Unhurt, as that sprite's character; as the one before when it is empty.
    void Stand(std::string_view portrait);
    // A blow whose line lasts so many real seconds. False when it isn't shown.
    bool Take(FightLog::Blow::Kind blow, const std::string& damage, double seconds);
    void Strike();
    // Before the blow that fells him, which is then shown if at all possible.
    void Fall();

    void Created() override;
    void Shown() override;
    void Update() override;

private:
    static constexpr double Never = -1e9;
    bool Busy(FightLog::Blow::Kind with) const;
    void MoveBody();
    void MoveBlow();

    float forward = 1;                                                 // to the right
    double struck = Never, lunged = Never, rose = Never, fell = Never; // real times
    double lasts = 1;                                                  // the blow that he took
    FightLog::Blow::Kind kind = FightLog::Blow::Hit;
    bool fallen = false, moving = true;
};
