#pragma once
#include <functional>
#include <string>

// Milliseconds of this thread alone, so that what else the machine does hardly moves the figures.
double ProcessorTime();

// Prints the processor time of a run, the median of many. The input says what the run worked on ("1054 items"), so that
// figures can be compared when the game has grown.
void Time(const std::string& name, const std::function<void()>& run, const std::string& input = "");

constexpr double FrameLength = 1.0 / 60;
// One frame of the game, drawn.
void Frame();

// One function a subsystem, in a file of its own here, called by main.
void MeasureGame();
void MeasureRules();
void MeasureBag();
void MeasureBattle();
void MeasureServer();
void MeasureEngine();
