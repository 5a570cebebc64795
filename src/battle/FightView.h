#pragma once
#include "battle/FightLog.h"
#include "engine/Component.h"

class Monster;
class Player;

// Tells a fight that is already decided: both sides with their life, and the log line by line. The object has the
// parts of "fight-view.xml"; every kind of fight shows itself with one.
class FightView : public Component {
public:
    struct Side {
        std::string name;
        double maxLife = 0;
        std::string portrait = {}; // a sprite; the one before stays when it is empty
    };
    static Side RoleSide(const Player& role);
    static Side EnemySide(const Monster& monster);

    // Seconds a line. Read before each line, so it may change while a fight is told.
    double speed = 0.07;
    // How a life is written.
    std::string (*lifeText)(double life) = WholeLife;
    static std::string WholeLife(double life);

    // Both sides before the first blow, and an empty log.
    void Begin(Side role, Side enemy);
    // Tells the log from that line on, each after its pause.
    Task PlayBack(FightLog fight, std::size_t from);
    void ShowRollTip(const std::string& info);

    void ShowExp(const Player& role);
    void ShowProgress(float done, float all);

private:
    void ShowLife(bool ofRole, double life);

    double roleLife = 1, enemyLife = 1; // at most
    int characters = 0;                 // in the log
};
