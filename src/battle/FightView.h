#pragma once
#include "battle/FightLog.h"
#include "engine/Component.h"
#include "model/NumberFormat.h"
#include <array>

// Replays a fight that is already decided: both sides in front of a landscape, blow by blow, and the log line by line.
// Every kind of fight against a monster is shown by such a view, whose object holds "fight-view.xml".
class FightView : public Component {
public:
    // A fighter as the view shows him. "battle/Fighters.h" makes one from a role or a monster.
    struct Side {
        std::string name;
        double maxLife = 0;
        std::string portrait = {}; // a sprite; if it is empty, the last one stays
    };

    // Seconds per line. Read before each line, so it may change during a replay.
    double speed = 0.07;
    // How life, damage and experience are written.
    std::string (*numberText)(double number) = ConvertNum2;
    // Whether a new fight leaves the last one's lines in the log.
    bool keepsLog = false;

    // Shows where the fight takes place: `land` is a sprite such as "Land/cave/废弃矿洞", and `words` describe the
    // place.
    void SetPlace(std::string_view land, std::string words = "");
    // Shows both sides as they are before the first blow.
    void Begin(const Side& role, const Side& enemy);
    // Shows the fight from that line of its log on, with a pause before each line.
    Task PlayBack(FightLog fight, std::size_t from = 0);
    // Adds the lines that follow a fight, at a quicker pace.
    Task Conclude(std::vector<std::string> lines);
    // Shows one line at once, with its blow.
    void ShowLine(const FightLog& fight, std::size_t line);
    // Shows that a fighter has that much life, for those who don't begin with a full one.
    void ShowLife(Fighter who, double life);
    void ShowRollTip(const std::string& info);
    void ClearLog();

    // Each shows one of the two bars below the log, which are hidden until then.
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
