/*
 * Lets the role attack two shared bosses when their conditions allow it. The twilight boss is kept
 * in `dusk` between visits: attacks are applied to it while it invades, and a later visit settles
 * it. For the city's boss only the day of the last attack is kept.
 */
#include "Events.h"
#include "Chores.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "game_server/Json.h"
#include "model/Calendar.h"
#include "online_events/CityWorldBoss.h"

// Starts with the record that servers ship with: an empty one would say that the event is under maintenance.
Events::Events(Simulation& simulation) : simulation(simulation) {
    // The record is a text inside the parsed JSON, so it is decoded in a second step.
    auto shipped = Json::Parse(Resources::Text("Server/shared_records"));
    if (!shipped || !FromJson((*shipped)["OVERLOAD2"].Text(), dusk))
        throw std::runtime_error("the twilight boss isn't among the server's first records");
}

void Events::Visit() {
    Entrant me{.role = simulation.role, .id = 1, .area = 1, .now = ServerTime()};
    MeetTwilight(me);
    MeetCityBoss(me);
    simulation.diary.BookPurses();
}

void Events::MeetTwilight(const Entrant& me) {
    using namespace twilight;
    if (WorldBossInvades(me.now)) {
        if (!AllMet(AttackConditions(me)) || !AttackRefusal(dusk, me).empty())
            return;
        Foe boss = GetMonster(dusk);
        Attack attack = Fight(me.role, boss, EntryOf(dusk, me));
        Conclude(me.role, attack, boss, ApplyAttack(dusk, me, attack));
        return simulation.diary.NoteOpening("黄昏");
    }
    // Clearing this list at the end keeps later visits from closing the same boss again. With two
    // entries in numberOfWIN and copyLV at 5, closing adds "2_5" and leaves copyLV at 6.
    if (dusk.gangNumberList.empty())
        return;
    // Does what the server does at midnight: closes this boss and brings the next.
    dusk.numberOfWIN.push_back(numbers::Text(std::ssize(dusk.numberOfWIN)) + "_" + numbers::Text(dusk.copyLV++));
    if (ClaimRefusal(dusk, me).empty())
        Claim(dusk, me);
    dusk.gangNumberList.clear();
    dusk.mIndex = 1;
}

void Events::MeetCityBoss(const Entrant& me) {
    using namespace city_boss;
    if (!chores::MayEnterCity(me.role) || !AllMet(AttackConditions(me)) || cityDay == me.now.Midnight())
        return;
    // Noted before the fight, so an attack without a hit uses up the day too.
    cityDay = me.now.Midnight();
    Foe boss = GetMonster(CityWolrdBoss{}, 0);
    Attack attack = Fight(me.role, boss);
    Pay(me.role, attack);
    simulation.diary.NoteOpening(attack.hit > 0 ? "世界BOSS上榜" : "世界BOSS");
}
