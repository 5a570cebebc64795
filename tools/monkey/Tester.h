#pragma once
#include "Case.h"
#include "Coverage.h"
#include "Tally.h"

class Control;

// What the tour and the random player share: hands, eyes, and a notebook that outlives the game's processes.
class Tester {
public:
    explicit Tester(const Options& options) : options(options) {}

    static bool HasRole(); // the main scene is there, and its role has a name
    // All controls that a finger could reach now, including by scrolling.
    static std::vector<Object*> Controls();
    // Presses the control as a finger would, or types the text into an input field. Returns false when no finger can
    // reach it.
    bool Use(Object& control, const std::string& text);
    void NoteStep(const std::string& step); // for the report of what follows
    // Reports the screen's flaws, errors and impossible balances.
    void Examine();
    // Waits for the end of a batch or request, and reports the cover or switch that stays on.
    void AwaitRelease();
    // Whether these controls are seen together for the first time. If so, this also keeps a picture when those are
    // wanted.
    bool NoteScreen(const std::vector<Object*>& controls);
    // Runs the function in a copy of the process, and reports it if that crashes or hangs.
    void RunInCopy(const std::function<void()>& run);

    // Prints the fault with the steps that led there, unless it was printed before, even if with other numbers.
    void ReportFault(const std::string& what);
    // A control that never had an effect is listed at the end. That can be right, as for a tab that was already chosen.
    void NoteEffect(const std::string& path, bool seen) { (seen ? working : idle).AddIfNew(path); }

    void NoteItem(const std::string& name, bool usedUp) { (usedUp ? itemsUsed : itemsKept).AddIfNew(name); }

    int Presses() { return progress.Count("press"); }
    bool Done() { return Presses() >= options.presses; }
    void NoteAllControls() { coverage.NoteScene(); }
    // Prints what was done and, unless that goes to a ledger, what was never pressed. Returns true when no fault was
    // found.
    bool SumUp();

    const Options& options;

private:
    std::string LastSteps() const;

    TemporaryFolder folder;
    Tally progress, faults, screens, reached, working, idle, itemsUsed, itemsKept;
    Coverage coverage;
    std::vector<std::string> steps;
};

// Removes the digits, which makes the rows of a list alike, and texts that differ only in their amounts.
std::string WithoutDigits(std::string text);
