#pragma once
#include "battle/Sweeps.h"
#include "tools/curve/GrowingRole.h"

// Plays the game's own rules as somebody with patience does: fights where it pays most for his energy, sweeps what he
// can, eats what he finds, and sits down four times a day.
class PatientPlayer {
public:
    explicit PatientPlayer(GrowingRole& growing) : growing(growing), role(*growing.role) {}

    void PlayDay();
    double Larder() const; // the energy in the bag's food

    // After how many seconds he reached each level, and did something for the first time.
    std::map<int, double> reached;
    std::vector<std::pair<std::string, double>> firsts;
    // By the level of a breakthrough: what he lacked for it when he was there, and until when.
    std::map<int, std::map<std::string, double>> lacked;
    std::string place; // the normal level that pays most
    double fights = 0; // on normal levels, swept or not
    double earned = 0; // experience, by playing

private:
    void ComeBack(double away);
    void Sit(double seconds);
    void Rounds();

    // Says false when nothing can be done for now.
    bool Earn();
    void Choose();
    void Fight(const std::shared_ptr<Map>& map);
    void Sweep(const SweepOffer& offer, int count);
    void Enter(const std::shared_ptr<Map>& map);
    bool Beat(Monster& monster, const Map& map, int rounds);

    bool Eat();
    void Cook();
    void RaiseHearts();
    void BreakThrough();
    void First(const std::string& what);

    GrowingRole& growing;
    Player& role;
    std::shared_ptr<Map> best;
    double earnedBefore = 0; // when the hearts were raised last
    float chosenAt = -1;     // the level at which the place was chosen
};
