/*
 * Shows a card for each place where the role can gather, starts and ends the jobs there, and
 * counts the running ones down. A press on a card leads through Choose either to the question for
 * hours or to Collect, depending on the job found there. CountDown redraws the cards once a
 * second, and starting or ending a job redraws them at once. The job itself is looked up afresh
 * for each drawing; the page keeps only sinceRead, the seconds by which the bar runs ahead of the
 * server's clock.
 */
#include "challenges/CollectionR.h"
#include "battle/StartBattle.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "model/Calendar.h"
#include "model/Player.h"
#include "server/LoginRole.h"
#include "shell/TypedNumber.h"
#include "shop/RewardCards.h"

using namespace gathering;

namespace {
constexpr int SecondsPerRead = 20;

const Registered<CollectionR> registered{"CollectionR"};

// The bar fills as the rest shrinks: with 1800 of 7200 seconds left it stands at 0.75. The floor
// of 1 under the total keeps a job without length from dividing by zero.
void ShowProgress(Object& bar, const Job& job, DateTime now) {
    auto all = static_cast<double>(job.end - job.start);
    std::int64_t left = std::clamp<std::int64_t>(job.end - now, 0, DateTime::Day);
    bar.At("Image").SetFill(numbers::ToFloat(1 - static_cast<double>(left) / std::max(all, 1.0)));
    // A full day would wrap round to 00 in the hour format, so 24 is written by hand.
    std::string hours = left == DateTime::Day ? "24" : (DateTime() + left).Format("HH");
    bar.At("Text").SetText("(Loading...)-" + hours + (DateTime() + left).Format(":mm:ss"));
}

std::string StateOf(const Place& place, const std::optional<Job>& job, DateTime now) {
    std::string work = place.work;
    if (!job)
        return IsWorking(*Player::current, now) ? "人在别处忙着，收工后再来" : "可以在这里" + work;
    return job->IsOverAt(now) ? "<color=#f1c550>" + work + "结束，收获等你来取</color>"
                              : work + "中，" + job->end.Format("M月d日 HH:mm") + " 收工";
}
}

void CollectionR::Start() {
    for (const Place& place : Places) {
        Object& card = CardOf(place);
        card.At("Text").SetText(place.name);
        card.At("Start").SetText(place.work);
        card.OnClick([this, &place] { Choose(place); });
        // Both buttons end the job; EndJob gets the time and works out what is due.
        for (const char* button : {"Button", "Cancel"})
            card.At(button).OnClick([this, &place] { Collect(place); });
    }
}

void CollectionR::Shown() {
    Run(CountDown());
}

// A press on a card whose job still runs does nothing. Stopping early takes the Cancel button.
void CollectionR::Choose(const Place& place) {
    auto job = JobAt(*Player::current, place.name);
    if (!job)
        AskForHours(place);
    else if (job->IsOverAt(ServerTime()))
        Collect(place);
}

void CollectionR::AskForHours(const Place& place) {
    LoginRole::instance->RefreshTime();
    auto start = [this, &place](const std::string& hours) {
        // The hours are judged by CR2. If it refuses, the window stays open for another try.
        if (!CR2(*Player::current, place.name, TypedNumber(hours), ServerTime()))
            return;
        OnCanvas("Fight/ClearUp").Hide();
        ShowPlaces();
    };
    StartBattle::instance->AskForAmount({.deed = place.work,
                                         .text = std::string("你要") + place.work + "多久呢(小时)",
                                         .placeholder = "0.5-24小时",
                                         .proposal = "24",
                                         .note = [] { return "不耽误打怪，下线也算，随时可以提前收工"; },
                                         .answer = start});
}

void CollectionR::Collect(const Place& place) {
    // Without a haul the rules stay in view, but the cards are still redrawn below.
    if (auto haul = EndJob(*Player::current, place.name, ServerTime()); haul && !haul->empty()) {
        Hide("Rules");
        Show("Haul");
        ShowRewards(At("Haul/Goods"), *haul);
    }
    ShowPlaces();
}

// Updates the cards each second. The server's clock moves only when it is asked, so the bar counts on in between; what
// is paid goes by the clock alone.
Task CollectionR::CountDown() {
    DateTime read = ServerTime();
    for (sinceRead = 0;; sinceRead++) {
        // Compares the last reading with the present one and stores the present one in the same
        // step. When they differ, the clock has moved and the bar's own count starts over.
        if (std::exchange(read, ServerTime()) != ServerTime())
            sinceRead = 0;
        // Asks on passes 19, 39, 59 and so on until the clock moves, and only while a job is
        // running.
        if (sinceRead % SecondsPerRead == SecondsPerRead - 1 && IsWorking(*Player::current, ServerTime()))
            LoginRole::instance->RefreshTime();
        ShowPlaces();
        co_await RealSeconds(1);
    }
}

void CollectionR::ShowPlaces() {
    DateTime now = ServerTime();
    for (const Place& place : Places) {
        Object& card = CardOf(place);
        auto job = JobAt(*Player::current, place.name);
        // Judged by the clock alone, without sinceRead. A bar may thus stand full for a while
        // before the card offers the harvest.
        bool runs = job && !job->IsOverAt(now);
        card.At("State").SetText(StateOf(place, job, now));
        card.At("Start").Show(!job);
        Layouter::SetStyles(card.At("Start"), IsWorking(*Player::current, now) ? "tag" : "tag tag-open");
        card.At("Button").Show(job && !runs);
        card.At("Cancel").Show(runs);
        card.At("Progress").Show(runs);
        if (runs)
            ShowProgress(card.At("Progress"), *job, now + sinceRead);
    }
}

Object& CollectionR::CardOf(const Place& place) {
    // The index comes from the address, so place must be an element of Places itself and not a
    // copy. The third element gives CopyItem2.
    return At("CopyItem" + std::to_string(&place - Places.data()));
}
