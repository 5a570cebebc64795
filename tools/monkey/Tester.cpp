/*
 * Presses controls as a finger would, checks what the game then shows, and keeps the findings
 * where a crash can't wipe them out. Use notes each step before the tap, which also restarts the
 * hang timers and rewrites the steps file. Examine and AwaitRelease hand what they find to
 * ReportFault, which prints it once. RunInCopy plays in a process of its own, whose memory is lost
 * at its end, so what must outlast it goes through the tallies and that file. SumUp reads the
 * totals from there.
 */
#include "Tester.h"
#include "Company.h"
#include "Possessions.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Input.h"
#include "engine/Inspection.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/Panel.h"
#include "shell/UIManager.h"
#include <algorithm>
#include <cmath>
#include <fstream>
#include <iostream>
#include <sys/time.h>
#include <unistd.h>

namespace {

// Seconds after which a game counts as hanging: of processor time, and of real time, of which it needs more on a busy
// machine.
constexpr int LongestWork = 120, LongestStep = 1200;
constexpr int LongestHold = 300; // seconds of play, after which a cover or switch is stuck
constexpr int MostLooksAtAnEmptyPage = 20;
constexpr double BetweenLooks = 0.1; // seconds of play
constexpr std::size_t StepsTold = 8;

// Each call starts both timers afresh. They fire once, and their signals end a process by default,
// so a step has to be noted at least this often.
void WatchForAHang() {
    itimerval work{.it_interval = {}, .it_value = {LongestWork, 0}};
    setitimer(ITIMER_PROF, &work, nullptr);
    alarm(LongestStep);
}

// Excuses a cut text only if the quote holds OverlongName up to its first 十, or the whole name if
// it has none.
bool MayStay(const inspection::Flaw& flaw) {
    std::string_view name = OverlongName; // a flaw quotes only the beginning of a text
    return flaw.what == "is cut" && Contains(flaw.detail, name.substr(0, name.find("十")));
}

// The cover or switch that a running batch or request holds; "" for none.
std::string Held() {
    if (!Tester::HasRole() || Application::IsQuitting())
        return "";
    for (const char* cover : {"Occlusion", "waitResult", "Panel"})
        if (OnCanvas(cover).IsShown())
            return std::string("the cover ") + cover;
    if (!World::save)
        return "saving, off,";
    // The third flag counts the other way round: silence holds while selllog is false, or while
    // either of the others is true.
    return World::noshowtip || World::nolog || !World::selllog ? "silence" : "";
}

}

// Works on bytes, which leaves UTF-8 letters whole, as theirs are never ASCII. "gold is -3.5" and
// "gold is -12" both become "gold is -", so a sign still tells texts apart.
std::string WithoutDigits(std::string text) {
    std::erase_if(text, [](char letter) { return (letter >= '0' && letter <= '9') || letter == '.'; });
    return text;
}

bool Tester::HasRole() {
    return UIManager::instance && Player::current && !Player::current->log->version.empty();
}

std::vector<Object*> Tester::Controls() {
    auto objects = inspection::UncoveredObjects();
    std::erase_if(objects, [](Object* object) {
        auto* control = object->Get<Control>();
        return !control || !control->IsInteractable();
    });
    return objects;
}

bool Tester::Use(Object& control, const std::string& text) {
    try {
        Driver::Reach(control);
    } catch (const Driver::Refused&) {
        // A refused control leaves no step and no press behind, so a caller can try another.
        return false;
    }
    bool typed = control.Get<InputField>();
    // Noted before the tap, so that the step and the press are on record if the tap crashes the
    // game.
    NoteStep(control.Path() + (typed ? " := " + text : ""));
    progress.Add("press");
    coverage.NotePress(control);
    Driver::Tap(control);
    // Asks which field is being edited now, not whether the control is one. It is emptied first,
    // so that the text replaces the old one.
    if (InputField* field = Input::EditedField()) {
        field->Set("");
        Input::Type(text);
        Input::EndEditing();
    }
    // A real game lays out each frame, and some things follow the layout in the next.
    Screen::Arrange();
    Scene::Advance(0);
    return true;
}

void Tester::NoteStep(const std::string& step) {
    WatchForAHang();
    if (steps.size() == StepsTold)
        steps.erase(steps.begin());
    steps.push_back(Replace(step, "Canvas/", ""));
    // The stream closes at the end of this line, so the file is complete before the step itself
    // runs.
    std::ofstream(folder.path / "steps") << LastSteps();
}

std::string Tester::LastSteps() const {
    return Joined(steps, " › ", std::identity());
}

void Tester::Examine() {
    auto flaws = inspection::FindFlaws();
    auto isVoid = [](const inspection::Flaw& flaw) { return flaw.what.starts_with("is empty"); };
    // A fight's log is empty for a moment before each first blow.
    for (int look = 1; look < MostLooksAtAnEmptyPage && std::ranges::any_of(flaws, isVoid); look++) {
        // Up to 19 more looks, or 1.9 seconds of play. What is still empty then is reported.
        Driver::Play(BetweenLooks);
        flaws = inspection::FindFlaws();
    }
    for (const auto& flaw : flaws)
        if (!MayStay(flaw))
            ReportFault(flaw.Line());
    for (const std::string& error : Log::TakeErrors())
        ReportFault("error: " + error);
    for (Object* object : inspection::UncoveredObjects())
        if (object->Get<Control>() && reached.AddIfNew(object->Path()))
            coverage.NoteControl(*object);
    if (!HasRole())
        return;
    // NaN isn't below zero, so it takes the second test to catch it.
    for (const auto& [name, count] : CountPossessions())
        if (count < 0 || !std::isfinite(count))
            ReportFault(name + " is " + numbers::Text(count));
}

void Tester::AwaitRelease() {
    for (int waited = 0; !Held().empty(); waited++) {
        // Reached after 300 seconds of play. No step is noted while waiting, so the whole wait
        // runs on the timers of the last one.
        if (waited == LongestHold)
            return ReportFault(Held() + " is stuck");
        Driver::Play(1);
    }
}

bool Tester::NoteScreen(const std::vector<Object*>& controls) {
    std::set<std::string> paths;
    // Rows of a list count as one: "List/Row[1]" and "List/Row[2]" both become "List/Row[]", so a
    // longer list is no new screen.
    for (const Object* control : controls)
        paths.insert(WithoutDigits(control->Parent()->Path()));
    std::string screen;
    for (const std::string& path : paths)
        screen += path + "\n";
    if (!screens.AddIfNew(screen))
        return false;
    if (!options.pictures.empty()) {
        // Numbers start at 1001, which keeps the names in order up to 9999. At least one step must
        // have been noted before.
        std::string name = numbers::Text(1000 + progress.Add("picture")) + " " + Replace(steps.back(), "/", "-");
        Application::TakePicture(options.pictures + "/" + Replace(name, " ", "_") + ".png");
    }
    return true;
}

void Tester::RunInCopy(const std::function<void()>& run) {
    // The copy may take far longer than one step, so the real-time alarm must not run out here
    // meanwhile.
    alarm(0);
    Ending ending = InOwnProcess([&] {
        run();
        return 0;
    });
    if (ending.status != 0)
        ReportFault("the game broke off (" + ending.crash + ") after " +
                    Files::Read(folder.path / "steps").value_or(""));
}

void Tester::ReportFault(const std::string& what) {
    // The tally is shared, so a fault that one copy has printed stays quiet in the next.
    if (faults.AddIfNew(WithoutDigits(what)))
        std::cout << "FAULT " << what << "\n    " << LastSteps() << std::endl;
}

bool Tester::SumUp() {
    // A control that had an effect even once, in whichever copy, is left out.
    for (const std::string& path : idle.Lines())
        if (working.Count(path) == 0)
            std::cout << "no effect " << path << "\n";
    if (options.ledger.empty())
        coverage.TellNeverPressed();
    else
        coverage.Write(options.ledger);
    if (options.items)
        std::cout << itemsUsed.Lines().size()
                  << " items used up; kept: " << Joined(itemsKept.Lines(), " ", std::identity()) << "\n";
    std::cout << Presses() << " presses, " << screens.Lines().size() << " screens, " << reached.Lines().size()
              << " controls seen, " << faults.Lines().size() << " faults" << std::endl;
    return faults.Lines().empty();
}
