#pragma once
#include "battle/FightLog.h"
#include "engine/Component.h"
#include "model/NumberFormat.h"
#include <array>

// Tells a fight that is already decided: both sides on their land, blow by blow, and the log line by line. The object
// holds "fight-view.xml"; every kind of fight shows itself with one, whoever fights and whatever he wins.
class FightView : public Component {
public:
    // "battle/Fighters.h" makes them of roles and monsters.
    struct Side {
        std::string name;
        double maxLife = 0;
        std::string portrait = {}; // a sprite, whose character stands on the land; the one before stays when empty
    };

    // Seconds a line. Read before each line, so it may change while a fight is told.
    double speed = 0.07;
    // How life, damage and experience are written.
    std::string (*numberText)(double number) = ConvertNum2;
    // A new fight goes on below the last one's lines.
    bool keepsLog = false;

    // A sprite such as "Land/cave/废弃矿洞", and a few words on the place.
    void SetPlace(std::string_view land, std::string words = "");
    // Both sides before the first blow.
    void Begin(const Side& role, const Side& enemy);
    // Tells the log from that line on, each after its pause.
    Task PlayBack(FightLog fight, std::size_t from = 0);
    // What is said after it, at a quicker pace.
    Task Conclude(std::vector<std::string> lines);
    // One line at once, with its blow, for who keeps a pace of his own.
    void ShowLine(const FightLog& fight, std::size_t line);
    // For who doesn't begin with all of it.
    void ShowLife(Fighter who, double life);
    void ShowRollTip(const std::string& info);
    void ClearLog();

    // The two bars below the log are hidden until they are given something to show.
    void ShowExp(double exp, double maxExp);
    void ShowProgress(double done, double all, std::string what = "波次");

private:
    void ShowBlow(const FightLog::Blow& blow);
    Object& PartsOf(Fighter who);
    std::string Number(double number) const;
    void ShowBar(std::string_view bar, double part, double all);

    std::array<double, 2> maxLife{1, 1};
    int characters = 0; // in the log
};
