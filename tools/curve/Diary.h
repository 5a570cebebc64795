#pragma once
#include <array>
#include <map>
#include <string>
#include <vector>

class Player;

inline constexpr int RealmLines = 6; // of the immortal copies

inline constexpr double Minute = 60, Hour = 3600, Day = 86400;

// The currencies that a player earns and spends. The last three come late.
enum class Purse { Gold, Ingots, StarStones, IceStones, PartnerCoins, Contribution, MagicCoins, SpiritStones, Merit };
inline constexpr std::array Purses{Purse::Gold,       Purse::Ingots,       Purse::StarStones,
                                   Purse::IceStones,  Purse::PartnerCoins, Purse::Contribution,
                                   Purse::MagicCoins, Purse::SpiritStones, Purse::Merit};
std::string NameOf(Purse purse);
double Balance(const Player& role, Purse purse);

// The values of a role by which the monsters of its level are measured.
struct Strength {
    double attack, defence, life, hit, dodge, crit, critResistance, hearts;

    static Strength Of(const Player& role);
};

// What has happened to a player. Times are seconds since his role was made.
class Diary {
public:
    struct Account {
        double held = 0, earned = 0, spent = 0;
        double aim = 0;      // the dearest thing he was saving for
        bool lacked = false; // he couldn't pay for something that was open to him
    };

    struct Page {
        double level = 0, power = 0, hearts = 0, bosses = 0, partnerLevel = 0;
        double partnerShare = 0; // of the role's attack
        double fights = 0;       // on normal levels, swept or not
        double towerFloor = 0, dreamFloor = 0;
        double immortalStages = 0; // share of the immortal realm that he has won
        std::array<Account, Purses.size()> accounts;

        Account& Of(Purse purse) { return accounts[static_cast<std::size_t>(purse)]; }
        const Account& Of(Purse purse) const { return accounts[static_cast<std::size_t>(purse)]; }
    };

    // Something he did for the first time.
    struct Opening {
        enum Kind { Feature, Place } kind;
        std::string name;
        double time;

        int OnDay() const { return static_cast<int>(time / Day) + 1; }
    };

    struct Arrival {
        double time;
        Strength strength;
    };

    // A stretch of play: the experience that an hour of it brought, and that an hour away would bring at the level
    // reached.
    struct Sitting {
        int level;
        double played, away;
    };

    struct Door {
        double reached = 0, passed = 0;       // `passed` is 0 while he stands before it
        std::map<std::string, double> lacked; // what he lacked, and until when
    };

    Diary(Player& role, const double& now) : role(role), now(now) {}

    void NoteOpening(const std::string& name, Opening::Kind kind = Opening::Feature);
    void NoteSavingGoal(Purse purse, double price);
    void NoteWantedPrice(Purse purse, double price);

    // Books what was earned and spent since the last call. If a purse did both in between, only the difference shows.
    void BookPurses();
    void NoteLevel();
    void TurnPage();

    bool EverEarned(Purse purse) const;

    Page today;
    std::vector<Page> days;
    std::vector<Opening> openings;
    std::vector<Sitting> sittings;
    std::map<int, Arrival> levels;
    std::map<int, Door> doors;         // of the breakthroughs, by level
    double experience = 0;             // won by playing
    std::map<std::string, int> spoilt; // his numbers that have left their range, and on which day

private:
    void CheckNumbers();

    Player& role;
    const double& now;
};
