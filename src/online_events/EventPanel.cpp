/*
 * Runs the requests of an event page one at a time and redraws the page after each. Enqueue puts
 * an errand into `errands` and starts Work if it isn't running; Work empties the queue and then
 * ends. The address of `errands` also identifies the running task, by which it is found and
 * stopped.
 */
#include "online_events/EventPanel.h"
#include "battle/Fighters.h"
#include "model/GameConfig.h"
#include "online_events/Assault.h"
#include "shell/BossBanner.h"
#include "shell/ZederAvar.h"

namespace {
constexpr std::size_t MostWaiting = 2; // more presses than that are only impatience
}

void EventPanel::Shown() {
    filledDay = fetchedDay = DayNumber();
    Fill();
    Enqueue(Fetch());
}

void EventPanel::Update() {
    // The exchange notes the new day at once, so the page is refilled just once, while the fetch
    // is put off until no dialog is open. That calls this class's own Shown, so a derived page
    // doesn't start over, for instance at its first page.
    if (int today = DayNumber(); std::exchange(filledDay, today) != today)
        Fill();
    // Not while a dialog is open: what the server answers could replace a question.
    if (fetchedDay != filledDay && !ZederAvar::instance->notifier->OpenDialog())
        EventPanel::Shown();
}

bool EventPanel::Enqueue(Task errand) {
    // Work takes an errand out before running it, so one can run while two wait.
    if (errands.size() >= MostWaiting)
        return false;
    errands.push_back(std::move(errand));
    if (!Tasks::HasUnfinished(&errands))
        Tasks::Run(&errands, Work());
    return true;
}

void EventPanel::Collect(Task reward) {
    // The flag counts only while a task is unfinished; left over from a claim that was cut off, it
    // would otherwise block later ones.
    if (collecting && Tasks::HasUnfinished(&errands))
        return;
    collecting = true;
    // A refused claim never reaches Answer, so the flag is cleared here.
    if (!Enqueue(Answer(std::move(reward))))
        collecting = false;
}

Task EventPanel::Answer(Task reward) {
    co_await reward;
    collecting = false;
}

Task EventPanel::Work() {
    while (!errands.empty()) {
        Task next = std::move(errands.front());
        errands.pop_front();
        co_await next;
        Fill();
    }
}

void EventPanel::ShowConditions(const Conditions& conditions) {
    std::size_t next = 0;
    for (Object* line : At("Conditions").Children()) {
        // Lines left over are hidden. Conditions beyond the number of lines in the page are not
        // shown.
        line->Show(next < conditions.size());
        if (next >= conditions.size())
            continue;
        const Condition& condition = conditions[next++];
        line->SetText((condition.met ? "<color=#8fd0bb>√ " : "<color=#f08a7a>× ") + condition.text + "</color>");
    }
}

void EventPanel::ShowBoss(const Foe& boss, const std::string& state) {
    // A boss without a maximum gets an empty bar instead of a division by zero.
    double life = boss.maxLife > 0 ? boss.life / boss.maxLife : 0;
    ShowBossBanner(At("Banner"), {PortraitOf(boss.name), boss.Title(), state, boss.introduce, life});
}

void EventPanel::ShowAttack(std::string_view button, bool pressed, const Conditions& conditions,
                            std::string_view next) {
    ShowConditions(conditions);
    // The editor may strike repeatedly. Unmet conditions change only the caption and don't disable
    // the button.
    bool spent = pressed && !GameConfig::EditorVersion();
    At(button).SetInteractable(!spent);
    SetText(button, AllMet(conditions) ? std::string(next) + (spent ? "重进游戏再战" : "出战") : "条件未满足");
}
