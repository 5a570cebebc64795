/*
 * Runs the game in one of four ways and turns the outcome into an exit code for scripts. For a
 * tour, random play or a new home, the words are read into Options, the random numbers are seeded,
 * and a Case or Tester is built from them. Naming missed controls needs none of that: it merges
 * the ledgers of earlier runs. Wrong words throw the usage text, which main prints like any other
 * error.
 */
#include "RandomPlayer.h"
#include "Tester.h"
#include "Tour.h"
#include "engine/Application.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include <iostream>
#include <span>

namespace {

constexpr auto Usage = R"(Plays the game without knowing it, and says what is wrong.

  monkey tour [NAME=VALUE …]     presses everything that can be reached, once
  monkey random [NAME=VALUE …]   presses and types at random, with restarts
  monkey home DIR [NAME=VALUE …] only makes the case, in a new folder: ./drive --shared --home DIR
  monkey missed LEDGER …         names what none of those runs has pressed, and fails if there is any

  role=late       or nameless, early, middle; veteran is a late one in the midst of everything
  level=N         for a middle or late role, in place of 130 or 749
  home=DIR        a copy of the game in that folder, in place of a role; with company=1 if it has any
  company=0       other players on the server, in every ranking, guild, team and event; 48 at most
  leads=false     the late role leads their guild
  later=0         days after the role's own, which is a Monday for the late role and a Friday for the middle one
  size=540x960
  seed=1
  presses=100000  at most
  variants=20     how often a tour presses one control for another item or question
  items=false     a tour then uses every item of the role and the partner too
  ledger=FILE     keeps what was pressed and what not, in place of printing "never pressed"
  pictures=DIR    keeps one of each screen

Any other name is a setting of the game: payments=true.
)";

// Takes "540x960" apart into 540 and 960. With "540" only one number is found, so the usage text
// is thrown.
void ReadSize(const std::string& size, Options& options) {
    if (std::sscanf(size.c_str(), "%dx%d", &options.width, &options.height) != 2)
        throw std::runtime_error(Usage);
}

// Splits at the first '=', so a value may hold further ones: "a=b=c" sets a to "b=c".
void Read(const std::string& word, Options& options) {
    auto sign = word.find('=');
    if (sign == word.npos)
        throw std::runtime_error(Usage);
    std::string name = word.substr(0, sign), value = word.substr(sign + 1);
    if (name == "role")
        options.role = value;
    else if (name == "level")
        options.level = numbers::ParseInt(value);
    else if (name == "home")
        options.home = value;
    else if (name == "company")
        options.company = numbers::ParseInt(value);
    else if (name == "leads")
        options.leads = value == "true";
    else if (name == "later")
        options.later = numbers::ParseInt(value);
    else if (name == "seed")
        options.seed = static_cast<std::uint64_t>(numbers::ParseInt(value));
    else if (name == "presses")
        options.presses = numbers::ParseInt(value);
    else if (name == "variants")
        options.variants = numbers::ParseInt(value);
    else if (name == "items")
        options.items = value == "true";
    else if (name == "ledger")
        options.ledger = value;
    else if (name == "pictures")
        std::filesystem::create_directories(options.pictures = value);
    else if (name == "size")
        ReadSize(value, options);
    else
        Application::Set(name, value);
}

// True if something was never pressed in all the ledgers together, so main turns true into 1, the
// opposite of how it treats SumUp.
bool TellMissed(std::span<char*> ledgers) {
    Coverage together;
    for (const char* ledger : ledgers)
        together.Add(ledger);
    return together.TellNeverPressed();
}

}

int main(int count, char** words) {
    try {
        std::string way = count > 1 ? words[1] : "";
        if (way == "missed" && count > 2)
            return TellMissed({words + 2, words + count}) ? 1 : 0;
        // Without a folder behind it, "home" counts as an unknown way and leads to the usage text.
        bool home = way == "home" && count > 2;
        if (way != "tour" && way != "random" && !home)
            throw std::runtime_error(Usage);
        Options options;
        // With "home" the folder is words[2], so the settings begin one word later.
        for (int i = home ? 3 : 2; i < count; i++)
            Read(words[i], options);
        // Comes before the Case or Tester is built, so that whatever they draw already follows
        // from the seed.
        Random::Seed(options.seed);
        if (home) {
            Case(options).CopyTo(words[2]);
            return 0;
        }
        Tester tester(options);
        (way == "tour" ? Tour : PlayAtRandom)(tester);
        return tester.SumUp() ? 0 : 1;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
