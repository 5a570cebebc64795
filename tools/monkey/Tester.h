#pragma once
#include "Case.h"
#include "Coverage.h"
#include "Tally.h"
#include <set>

class Control;

// What the tour and the random player share: hands, eyes, and a notebook that outlives the game's processes.
class Tester {
public:
    explicit Tester(const Options& options) : options(options) {}

    static bool RolePlays(); // the main scene is there, and its role has a name
    // Those that a finger might reach now, by scrolling too.
    static std::vector<Object*> Controls();
    // Through the hit test; an input field gets the text. False when a finger can't reach it.
    bool Use(Object& control, const std::string& text);
    void Did(const std::string& step); // for the report of what follows
    // Reports the screen's flaws, errors and impossible balances.
    void Examine();
    // Waits for the end of a batch or request, and reports the cover or switch that stays on.
    void AwaitRelease();
    // Whether these controls haven't been seen together before. Keeps a picture then, if pictures are wanted.
    bool NewScreen(const std::vector<Object*>& controls);
    // Runs it in a copy of the process, and reports it if that crashes or hangs.
    void Apart(const std::function<void()>& run);

    // Printed once, whatever its numbers, with the steps that led there.
    void Fault(const std::string& what);
    // A control that never shows an effect is named at the end. It may be meant so: a tab that was chosen already.
    void NoteEffect(const std::string& path, bool seen) { (seen ? working : idle).First(path); }

    void NoteItem(const std::string& name, bool usedUp) { (usedUp ? itemsUsed : itemsKept).First(name); }

    int Presses() { return progress.Count("press"); }
    bool Done() { return Presses() >= options.presses; }
    void NoteScene() { coverage.NoteScene(); }
    // What was done and, unless that goes to a ledger, what was never pressed. True when no fault was found.
    bool SumUp();

    const Options& options;

private:
    std::string LastSteps() const;

    TemporaryFolder folder;
    Tally progress, faults, screens, reached, working, idle, itemsUsed, itemsKept;
    Coverage coverage;
    std::vector<std::string> steps;
};

// So that the rows of a list, and texts that differ in their amounts, count as one.
std::string WithoutDigits(std::string text);
