#include "RandomPlayer.h"
#include "Compass.h"
#include "Possessions.h"
#include "Tester.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Input.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Screen.h"
#include "model/Currency.h"
#include "model/Player.h"
#include "model/World.h"
#include "server/LoginRole.h"

namespace {

constexpr int StartsOfARole = 8, MostStepsOfAStart = 1500;
constexpr double Arrival = 2, Autosave = 61; // seconds
constexpr double Rounding = 1e-6;            // of a balance that is stored as a float
constexpr auto PossessionsFile = "possessions";

const std::vector<std::string> Nonsense = {
    "0", "1", "-1",  "7",    "50",       "999", "2000000000", "2147483649", "99999999999999999999999", "1e39", "0.5",
    "",  " ", "abc", "青山", "白云道人", "<b>", "#_|,\"\\",   "𠮷",         std::string(300, '9')};
// What the game takes away at its start, telling the player, when the role has no more use for it.
const std::set<std::string> Outgrown = {"筑基丹", "昊元丹", "培婴丹",       "化神丹",
                                        "造化丹", "虚灵丹", "技能·真·天罚", "技能·不死之身"};
const std::vector<int> HoursAway = {0, 0, 1, 5, 9, 24, 25, 24 * 7, 24 * 40};

class RandomPlayer {
public:
    RandomPlayer(Tester& tester, Case& here, Compass& compass, std::uint64_t seed)
        : tester(tester), here(here), compass(compass), dice(seed) {}

    void PlayOneStart() {
        tester.NoteStep("start");
        Random::Seed(dice());
        DrivenGame game = here.Start();
        Driver::Play(Arrival);
        tester.NoteAllControls();
        ComparePossessions();
        int most = std::clamp(tester.options.presses / 2, 1, MostStepsOfAStart); // a short run has its restarts too
        for (int steps = Random::Whole(dice, 1, most); steps > 0 && Playing(); steps--) {
            Step();
            if (OnceIn(3)) // at other times the next press gets in between
                tester.AwaitRelease();
            tester.Examine();
        }
        AwaitAutosave();
        KeepPossessions();
        Pause(2); // won fights are saved within a second
        here.MoveClock(OneOf(HoursAway));
    }

private:
    bool Playing() { return !Application::IsQuitting() && !tester.Done(); }
    bool OnceIn(int times) { return Random::Whole(dice, 1, times) == 1; }
    template <class T>
    const T& OneOf(const std::vector<T>& all) {
        return all[dice() % all.size()];
    }

    void Step() {
        if (OnceIn(200) && Tester::HasRole() && World::save)
            Windfall();
        else if (OnceIn(500))
            MoveClock();
        else if (OnceIn(300))
            Escape();
        else if (!UseAControl())
            Pause(10);
        if (OnceIn(20))
            Screen::Current()->Paint();
        Driver::Play(OnceIn(100) ? 30 : OnceIn(10) ? 2 : OnceIn(2) ? 0.2 : 0);
    }

    bool UseAControl() {
        auto controls = Tester::Controls();
        tester.NoteScreen(controls);
        compass.See(controls);
        while (!controls.empty()) {
            Object* chosen = compass.Choose(controls, dice);
            if (tester.Use(*chosen, OneOf(Nonsense)))
                return true;
            std::erase(controls, chosen);
        }
        return false;
    }

    void Pause(double seconds) {
        tester.NoteStep("wait");
        Driver::Play(seconds);
    }

    void Escape() {
        tester.NoteStep("Escape");
        Input::PressKey("Escape");
    }

    void MoveClock() {
        int hours = OneOf(HoursAway);
        tester.NoteStep("clock +" + numbers::Text(hours) + "h");
        here.MoveClock(hours);
    }

    void Windfall() {
        constexpr int FullBag = 5000;
        tester.NoteStep("windfall");
        GiveMoney(std::pow(10, Random::Whole(dice, 0, 7)));
        if (OnceIn(4))
            AddToBalance(*Player::current, Currency::Experience, Player::current->maxExp * 20, 0);
        GivePieces(OnceIn(10) ? 120 : 3);
        GiveItems(OnceIn(10) ? FullBag : 10, OnceIn(10) ? 1'000'000 : 100);
    }

    // The game is killed, not quit, since quitting saves. So this waits for the autosave, which comes every minute and
    // covers what presses brought. What fights bring after that must be saved at once.
    void AwaitAutosave() {
        if (Application::IsQuitting())
            return;
        if (Tester::HasRole()) // so that there is something to save
            Player::current->SetGold(Player::current->Gold() * (1 + 10 * Rounding) + 1);
        Pause(Autosave);
        tester.AwaitRelease();
    }

    // Writes down what the role has, so that the next start can be compared. A role that was reset has nothing to keep.
    void KeepPossessions() {
        bool kept = Tester::HasRole() && !Player::current->reset;
        Possessions has = kept ? CountPossessions() : Possessions();
        has.erase(std::string(NameOf(Currency::Energy))); // comes by the second, with no save of its own
        // At the next start a full bag turns gems into points, to make room for what the start brings.
        if (kept && std::ssize(Player::current->bag.itemList) >= numbers::ToInt(Player::current->log->maxItemBagCount))
            for (const auto& gem : Player::current->bag.FindGemPrice())
                has.erase(gem->nickName);
        Files::Replace(here.File(PossessionsFile + AreaSuffix()), ToText(has));
    }

    void ComparePossessions() {
        Possessions now = Tester::HasRole() ? CountPossessions() : Possessions();
        auto file = here.File(PossessionsFile + AreaSuffix());
        for (const auto& [name, before] : FromText(Files::Read(file).value_or("")))
            if (now[name] < before * (1 - Rounding) && !Outgrown.contains(name))
                tester.ReportFault("a restart loses " + name + ": " + numbers::Text(before) + " became " +
                                   numbers::Text(now[name]));
        std::filesystem::remove(file);
    }

    // Tells the files of the areas apart, since each area has a role of its own.
    static std::string AreaSuffix() { return numbers::Text(LoginRole::instance->pdd.areaId); }

    Tester& tester;
    Case& here;
    Compass& compass;
    Random::Source dice;
};

}

void PlayAtRandom(Tester& tester) {
    Compass compass;
    Random::Source seeds(tester.options.seed);
    while (!tester.Done()) {
        int before = tester.Presses();
        Case here(tester.options);
        for (int start = 0; start < StartsOfARole && !tester.Done(); start++) {
            RandomPlayer player(tester, here, compass, seeds());
            tester.RunInCopy([&] { player.PlayOneStart(); });
        }
        if (tester.Presses() == before)
            return; // the game doesn't start
    }
}
