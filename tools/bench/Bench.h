#pragma once
#include <functional>
#include <string>

// The processor time of this thread in milliseconds. Other work on the machine hardly affects it.
double ProcessorTime();

// Prints the processor time that `run` takes, as the median of many runs. `input` says what it worked on ("1054
// items"), so that figures stay comparable when the game grows.
void Time(const std::string& name, const std::function<void()>& run, const std::string& input = "");

constexpr double FrameLength = 1.0 / 60;
// Advances the game by one frame, and draws it.
void Frame();

// Each of these functions measures one subsystem, and has a file of its own here. `main` calls them.
void MeasureGame();
void MeasureRules();
void MeasureBag();
void MeasureBattle();
void MeasureServer();
void MeasureEngine();
