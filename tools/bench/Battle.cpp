/*
 * Measures fighting in two ways: as frames of a running chain of fights on the screen, and as bare
 * calculations of fights, sweeps and drops. The frames come first and leave the fight before the
 * calculations start. All of it works on the same late role, which keeps what it gains from one
 * step to the next.
 */
#include "Bench.h"
#include "LateScene.h"
#include "battle/Drops.h"
#include "battle/Fight.h"
#include "battle/Stages.h"
#include "battle/StartBattle.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include <cstdio>

namespace {

// Measures a chain of fights at three speeds, with all that it shows, pays and saves.
void MeasureFrames() {
    // 600 frames are ten seconds of the game.
    constexpr int frames = 600;
    Player::current->SetFightspeed(20);
    StartBattle::instance->SetFightSpeed();
    BeginFights();
    // The first number is the place in the dropdown, the second the speed printed for it.
    for (auto [option, speed] : {std::pair{1, 1}, {7, 10}, {11, 20}}) {
        OnCanvas("Fight/BGClick/CutSpeed").Get<Dropdown>()->Set(option);
        double longest = 0, begun = ProcessorTime();
        for (int i = 0; i < frames; i++) {
            double start = ProcessorTime();
            Frame();
            longest = std::max(longest, ProcessorTime() - start);
        }
        // Scales the cost to a minute of play: 1500 ms for these ten seconds print as 9 s a
        // minute.
        std::printf("%10.4f ms  the longest frame of fights at speed %d, %.2f s a minute\n", longest, speed,
                    (ProcessorTime() - begun) / 1000 * 60 / (frames * FrameLength));
    }
    StartBattle::instance->ExitFight();
}

}

void MeasureBattle() {
    LateScene scene;
    MeasureFrames();
    Player& role = *Player::current;
    Maps levels = MapsInReach(role, MapType::NormalLevel);
    auto monster = GetMonsters(*levels.back(), role).front();
    Time(
        "a thousand fights",
        [&] {
            for (int i = 0; i < 1000; i++) {
                // Each fight gets a fresh copy, so that none starts with an opponent worn down by
                // the last.
                Monster opponent = *monster;
                ComputeFight(role, opponent, UsualRounds);
            }
        },
        monster->nickName);
    Time("a sweep of a million kills", [&] { PayExpectedDrops(role, *monster, *levels.back(), 1'000'000); });
    auto drops = DropsOf(*monster);
    Time(
        "two thousand kills drawn",
        [&] {
            // Made anew in each run, or the heap of gathered things would grow from run to run.
            Gathered gathered;
            for (int i = 0; i < 2000; i++)
                gathered.AddKill(role, *monster, drops, *levels.back());
        },
        numbers::Text(static_cast<int>(drops.size())) + " kinds of drops");
    Time(
        "a one-key clear of all copies and secret realms",
        [&] {
            // A clear uses up visits and energy, so both are restored before each one. Otherwise
            // the runs after the first would find little left to do.
            for (LogCopy& stage : role.logCopy)
                stage.SetAlreadyCount(0);
            role.SetEnergy(1e9f);
            StartBattle::instance->OneKeyCopy(false);
            StartBattle::instance->OneKeyFam(false);
        },
        numbers::Text(static_cast<int>(role.logCopy.size())) + " stages");
}
