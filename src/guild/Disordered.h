#pragma once
#include "engine/DateTime.h"
#include "guild/ZhaTianBang.h"
#include "shell/Panel.h"
#include <functional>
#include <optional>

// The outer city's house of the weekly melee. On the fight day the first player who looks in, and who could be an
// entrant, holds the contest.
class Disordered : public Panel {
public:
    void Start() override;
    void Shown() override;

private:
    // Reads the melee anew, and calls `action` unless that fails or the melee is closed.
    void WithFresh(std::function<void(const ZhaTianBang&)> action);
    Task WorshipKingIE(std::function<void(const ZhaTianBang&)> action);
    // Lets the role claim a prize of the melee, or bet on it. The screen is covered until the answer arrives: a second
    // press would show "taken already" in place of the prize, and a bet would be dropped with the page.
    Task Collect(std::function<void(const ZhaTianBang&, Player&, DateTime)> claim);
    void OpenNow();

    // These two write, so they run on the kept object.
    static Task SignUpDisorderedIE();
    static Task UpdateSanGuoIE();
    static void Refresh(); // the house, if the player is still in it

    void Fill();
    void ShowPlaces(const ZhaTianBang& melee);
    void ShowEntrants(const ZhaTianBang& melee);
    void ShowRanking(const ZhaTianBang& melee);
    void ShowLog(const ZhaTianBang& melee);

    void ALLIN(std::size_t place); // chooses the faction to bet on
    void ShowStakes(std::size_t place);
    void YaZhu(int stake);

    std::optional<ZhaTianBang> zhatian; // as last read
    std::string gangstate;              // the chosen faction, in the colour of its place
};
