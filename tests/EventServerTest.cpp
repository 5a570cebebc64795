// The events' rules as the games apply them, against the way the server merges what they write at the same moment.
#include "model/World.h"
#include "online_events/CityWorldBoss.h"
#include "online_events/Contest.h"
#include "online_events/Deification.h"
#include "online_events/Island.h"
#include "online_events/Raids.h"
#include "online_events/Teams.h"
#include "online_events/Twilight.h"
#include "tests/AtOnce.h"
#include <array>
#include <cmath>

namespace {

// These tests have three roles make the same change to one event record and then check what the
// server has stored. The fixture template ties a record, found by account and area, to `AtOnce`
// and also serves as the `World`, so the event rules read the test's clock. A test usually calls
// `CountBooked` or a helper built on it, which asks the event's refusal rule first and applies the
// event's own change after it. It then compares the number of accepted changes and the record from
// `Stored()` with the expected outcome. Time moves through `Pass`, which the day and week rules
// depend on.
template <class Record>
class EventAtOnce : public AtOnce<Record>, World {
protected:
    using Rule = std::function<std::string(const Record&, const Entrant&)>;

    // The destructor takes the registration back, so that no pointer to a destroyed fixture stays
    // behind for the next test.
    EventAtOnce(std::string account, int area) : AtOnce<Record>(std::move(account), area) { World::Set(this); }
    ~EventAtOnce() override { World::Set(nullptr); }

    std::int64_t Now() override { return now - DateTime::InChina(0); }
    void Pass(std::int64_t seconds) {
        // Both clocks move together. If only `now` advanced, the rules would judge by another time
        // than the server has.
        now = now + seconds;
        this->server->Command("clock " + now.Format("yyyy-MM-dd HH:mm:ss"));
    }
    // Ids count from 1 and `roles` from 0, so id 3 is `roles[2]`. An id of 0 would read before the
    // first role.
    Entrant Who(int id) { return {this->roles[id - 1], id, 1, now}; }
    // Lets each of the three roles make the change, unless `rule` gives a refusal. Returns how many changes were
    // booked.
    int CountBooked(const Rule& rule, const std::function<void(Record&, const Entrant&)>& change) {
        // The rule sees the very record that the change would alter, so a change booked earlier
        // can make it refuse a later role. An empty text from the rule means that the role may go
        // on, and an empty `rule` lets everybody through.
        return this->CountAccepted([&](Record& record, const Player& role) {
            Entrant me = Who(std::stoi(role.id));
            if (rule && !rule(record, me).empty())
                return false;
            change(record, me);
            return true;
        });
    }

    // A Monday at ten in the morning. The tests that speak of Monday, Saturday or the evening
    // count from here, so another start date would break them.
    DateTime now{2026, 1, 5, 10};
};

struct TwilightAtOnce : EventAtOnce<twilight::WorldBoss> {
    // Starts on Tuesday, 6 January.
    TwilightAtOnce() : EventAtOnce("OVERLOAD2", 0) { Pass(DateTime::Day); }
    int AllDeal(double damage) {
        twilight::Attack attack;
        attack.damage = damage;
        attack.rounds = 30;
        return CountBooked(twilight::AttackRefusal,
                           [&](auto& wb, const Entrant& me) { twilight::ApplyAttack(wb, me, attack); });
    }
};

struct CityAtOnce : EventAtOnce<city_boss::CityWolrdBoss> {
    CityAtOnce() : EventAtOnce("27084361Y5Vale8", 1) {}
    int AllDeal(std::int64_t hit) {
        // The damage and the hit must describe the same blow, so one is derived from the other: a
        // hit of 20'000'000'000 is a damage of 2e26.
        city_boss::Attack attack{{.fight = {}, .damage = static_cast<double>(hit) * 1e16}, hit};
        return CountBooked(city_boss::AttackRefusal,
                           [&](auto& cwb, const Entrant& me) { city_boss::ApplyAttack(cwb, me, attack); });
    }
    // Lets all attack on each day from Monday on, growing from one power to the other. Returns on how many days all
    // were paid.
    int CountPaidDays(const std::array<float, 3>& from, const std::array<float, 3>& to) {
        constexpr int days = 7;
        int paid = 0;
        for (int day = 0; day < days; day++) {
            // Grows by the same factor each day and would reach `to` on day 7, which is day 0 of
            // the next call. With a growth of 3.2 the power is about 1.18 times `from` on day 1
            // and 2.71 times on day 6. A `from` of zero would divide by zero.
            for (std::size_t i = 0; i < from.size(); i++)
                roles[i].ce = from[i] * std::pow(to[i] / from[i], static_cast<float>(day) / days);
            // A day counts only if all three were booked; two of three add nothing. The fight is
            // against the monster of the level that the record holds when the change is applied.
            paid += 3 == CountBooked(city_boss::AttackRefusal, [](auto& cwb, const Entrant& me) {
                        city_boss::ApplyAttack(cwb, me, city_boss::Fight(me.role, city_boss::GetMonster(cwb, cwb.lv)));
                    });
            // Read after Sunday's attacks but before the clock moves on to Monday and the next
            // boss. A level in `timer` marks a kill, which counts as no life left.
            if (day == days - 1)
                bossLifeLeft = Stored().timer.empty() ? Stored().cHp : 0;
            // Seven passes make a whole week, so calls in a row all begin on a Monday.
            Pass(DateTime::Day);
        }
        return paid;
    }
    int CountPaidDays(float from, float growth = 1) {
        return CountPaidDays({from, from, from}, {from * growth, from * growth, from * growth});
    }

    float bossLifeLeft = 1; // the share that the boss still had on the last Sunday
};

struct RaidsAtOnce : EventAtOnce<raids::TeamBoss> {
    RaidsAtOnce() : EventAtOnce("30218894Y702148", 1) {}
    int AllJoin(const raids::BOSSItem& raid, double damage) {
        // A raid is passed as the caller last saw it, while `record` may have changed since. The
        // rule gets both.
        return CountBooked([&](const auto& record, const Entrant& me) { return raids::JoinRefusal(record, raid, me); },
                           [&](auto& record, const Entrant& me) { raids::ApplyAttack(record, raid, me, damage); });
    }
};

struct TeamsAtOnce : EventAtOnce<teams::TeamALL> {
    TeamsAtOnce() : EventAtOnce("TEAMCOPY", 3) {}
};

struct DeificationAtOnce : EventAtOnce<deification::DeifyBase> {
    DeificationAtOnce() : EventAtOnce("DeifyRank", 7) {}
};

struct IslandAtOnce : EventAtOnce<island::NiHongBOSS> {
    IslandAtOnce() : EventAtOnce("PoMieACC1000", 222) {}
};

struct ContestAtOnce : EventAtOnce<contest::FengYun> {
    ContestAtOnce() : EventAtOnce("FYZB0001", 222) {}
    int AllBegin() {
        // Any text that isn't empty would do as the refusal. Once one role has booked the battle
        // it is no longer due, which turns the other two away.
        return CountBooked([](const auto& pb, const Entrant& me) { return contest::IsBattleDue(pb, me) ? "" : "over"; },
                           [](auto& pb, const Entrant&) { contest::Battle(pb); });
    }
};

}

TEST_F(TwilightAtOnce, OneIsTheFirstAndEveryHitCounts) {
    EXPECT_EQ(AllDeal(3e23), 3);
    // Two of the three hits count as damage, 6e23, beside a fixed 6.6666666e24. Together they are
    // 7.2666666e24 of 3e25, which leaves about 0.758.
    EXPECT_NEAR(Stored().mIndex, 1 - (6.6666666e24 + 6e23) / 3e25, 1e-6);
    Pass(6 * DateTime::Hour);
    EXPECT_EQ(AllDeal(3e23), 3);
    // Six hours later the same roles may attack again, and two more hits count: 12e23 in all,
    // leaving about 0.738.
    EXPECT_NEAR(Stored().mIndex, 1 - (6.6666666e24 + 12e23) / 3e25, 1e-6);
}

TEST_F(TwilightAtOnce, ItIsKilledOnceAndTheNextOneComesOnSaturday) {
    // Lowers the boss's life so that two rounds can kill it. Against the 3e25 of the test above,
    // the hits below would still leave about 0.73.
    server->Command(R"(record OVERLOAD2 0 {"maxhp":80000})");
    EXPECT_EQ(AllDeal(1e23), 3);
    Pass(6 * DateTime::Hour);
    // The first fighter's damage doesn't count any more. Of the other two the second one makes the kill.
    EXPECT_EQ(AllDeal(6e23), 3);
    EXPECT_EQ(Stored().lw, "3-1m6-");
    EXPECT_EQ(Stored().numberOfWIN.size(), 1U);
    Pass(DateTime::Day);
    EXPECT_TRUE(twilight::PrizeOf(Stored(), Who(2)).killed);
    EXPECT_EQ(AllDeal(1), 0);
    // It is now Saturday, 10 January.
    Pass(3 * DateTime::Day);
    EXPECT_EQ(AllDeal(1e30), 1);
    EXPECT_EQ(Stored().gangNumberList.size(), 1U);
    EXPECT_EQ(Stored().copyLV, 11);
}

TEST_F(CityAtOnce, HitsAddUpToOneKillAndMondayBringsTheNext) {
    EXPECT_EQ(AllDeal(20'000'000'000), 3);
    // Each hit takes 0.2 of the life, so a full life is worth hits of 1e11 in all.
    EXPECT_NEAR(Stored().cHp, 0.4, 1e-6);
    EXPECT_EQ(AllDeal(20'000'000'000), 0);
    Pass(DateTime::Day);
    // From 0.4 the first hit leaves 0.1 and the second kills, so the third role finds nothing to
    // attack.
    EXPECT_EQ(AllDeal(30'000'000'000), 2);
    EXPECT_EQ(Stored().timer, std::vector{Stored().lv});
    Pass(6 * DateTime::Day);
    EXPECT_EQ(AllDeal(1'000'000'000), 3);
    // One point of `maxHp` takes 100 of `hit`: three hits of 1e9 are 3e9, or 3e7 points.
    EXPECT_NEAR(Stored().cHp, 1 - 3e7 / static_cast<double>(Stored().maxHp), 1e-6);
}

TEST_F(CityAtOnce, OnlyALeapInPowerBeatsTheBossWithinItsWeek) {
    CountPaidDays(1e16F);
    EXPECT_EQ(Stored().maxHp, 5000) << "the first late role would kill a smaller one";
    EXPECT_EQ(CountPaidDays(1e21F), 0) << "nothing foretold them";
    for (int steady = 0; steady < 3; steady++)
        EXPECT_EQ(CountPaidDays(1e21F), 7);
    EXPECT_LT(bossLifeLeft, 0.6) << "it must not stay out of reach";

    // A hundredfold in four weeks, beyond what 32 bits hold.
    float power = 1e27F;
    for (int learning = 0; learning < 3; learning++)
        CountPaidDays(power);
    // The power at the end of one week is that at the start of the next, and 3.2 to the fourth is
    // about 105. The first two weeks may pay fewer days, as the boss still has to catch up with
    // the growth.
    for (int growing = 0; growing < 4; growing++, power *= 3.2F)
        EXPECT_GE(CountPaidDays(power, 3.2F), growing < 2 ? 2 : 5) << growing;
}

TEST_F(CityAtOnce, EverybodyHasHisDaysAtTheBossAlsoAfterAHoliday) {
    // Three played roles on each Monday from their 243rd day on.
    constexpr std::array<float, 3> Played[] = {{1.5e22F, 1.1e22F, 1.2e22F}, {2.1e22F, 2.1e22F, 1.9e22F},
                                               {4.2e22F, 4.2e22F, 3.8e22F}, {5.0e22F, 4.9e22F, 4.4e22F},
                                               {6.8e22F, 6.6e22F, 6.0e22F}, {2.9e23F, 1.2e23F, 1.1e23F},
                                               {3.7e23F, 2.2e23F, 2.4e23F}, {4.6e23F, 2.8e23F, 3.1e23F}};
    for (int before = 0; before < 2; before++)
        EXPECT_EQ(CountPaidDays(Played[0], Played[0]), 7) << "not yet foretold: " << before;
    for (std::size_t week = 1; week < std::size(Played); week++) {
        if (week == 5)
            Pass(7 * DateTime::Day); // nobody comes
        // Each week grows from one row to the next. After the empty week the roles go on from the
        // row where they stopped.
        EXPECT_EQ(CountPaidDays(Played[week - 1], Played[week]), 7) << week;
    }
}

TEST_F(RaidsAtOnce, RaidsAreOpenedSideBySideAndEachIsClearedOnce) {
    EXPECT_EQ(CountBooked({}, [](auto& record,
                                 const Entrant& me) { raids::ApplyAttack(record, raids::NewRaid(0, me), me, 1e15); }),
              3);
    // A copy, so the joins below still name the raids as they were opened, although the stored
    // ones change meanwhile.
    auto opened = Stored().boss;
    ASSERT_EQ(opened.size(), 3U);
    EXPECT_EQ(AllJoin(opened[0], 1e15), 2);
    // The opener and the two who join deal 1e15 each, and each takes 0.2. A raid's life is thus
    // 5e15.
    EXPECT_NEAR(Stored().boss[0].mIndex, 0.4, 1e-6);
    EXPECT_EQ(AllJoin(opened[1], 3e15), 2);
    // 1e15 from the opener and 3e15 from the first to join leave 1e15, so the last one to join
    // makes the kill.
    EXPECT_TRUE(Stored().boss[1].IsCleared() && Stored().boss[1].kill.starts_with("3+"));
    EXPECT_EQ(AllJoin(opened[2], 1e16), 2) << "the first beats it, and it still lacks the second";
    // The kill stays with the first role, although the second is let in after it.
    EXPECT_TRUE(Stored().boss[2].IsClosed() && Stored().boss[2].kill.starts_with("1+"));
    Pass(2 * DateTime::Day + DateTime::Minute);
    EXPECT_TRUE(Stored().boss.empty());
}

TEST_F(RaidsAtOnce, EachDifficultyCanBeOpened) {
    // The range comes from the table itself, so a difficulty added there is tested too.
    for (int difficulty = 0; difficulty < std::ssize(raids::Difficulties()); difficulty++) {
        Pass(DateTime::Minute);
        EXPECT_EQ(CountBooked({},
                              [=](auto& record, const Entrant& me) {
                                  raids::ApplyAttack(record, raids::NewRaid(difficulty, me), me, 1e15);
                              }),
                  3)
            << difficulty;
    }
}

TEST_F(TeamsAtOnce, EachTeamHasItsOwnIdAndTheLastOneCanGo) {
    EXPECT_EQ(CountBooked({}, teams::Create), 3);
    // Equal ids would fall together in the set and make it smaller than three.
    std::set<std::string> ids;
    for (const auto& team : Stored().teamList)
        ids.insert(team.id);
    EXPECT_EQ(ids.size(), 3U);
    EXPECT_EQ(CountBooked(teams::DisbandRefusal, teams::Disband), 3);
    EXPECT_TRUE(Stored().teamList.empty());
}

TEST_F(DeificationAtOnce, EachHasOneEntry) {
    for (int day = 0; day < 2; day++) {
        for (Player& role : roles)
            role.ce2 *= 2;
        EXPECT_EQ(CountBooked({}, deification::Enter), 3);
    }
    ASSERT_EQ(Stored().numberlist.size(), 3U);
    // The power was doubled twice. 2e9 here would mean that the second entry had not replaced the
    // first.
    EXPECT_EQ(Stored().numberlist[2].ce, 4e9F);
}

TEST_F(IslandAtOnce, EveryHitCounts) {
    EXPECT_EQ(CountBooked({}, [](auto& record, const Entrant& me) { island::UpdatePlayeyNiHong(record, me, 500); }), 3);
    island::Siege siege = island::SiegeOf(Stored(), 100);
    // Three times 500. A hit lost in the merge would leave 1000 or less.
    EXPECT_EQ(siege.total, 1500);
    EXPECT_GT(siege.maxLife, island::Siege::BossFrom);
}

TEST_F(ContestAtOnce, AllAreEnteredAndOneBattleIsFoughtEachDay) {
    EXPECT_EQ(CountBooked(contest::SignRefusal, contest::SignFengYun2), 3);
    EXPECT_TRUE(contest::AreBothCampsManned(Stored())) << "each game saw two empty camps";
    Pass(8 * DateTime::Hour);
    for (std::size_t day = 1; day <= 2; day++) {
        EXPECT_EQ(AllBegin(), 1);
        EXPECT_EQ(Stored().upCount, 3);
        EXPECT_EQ(Stored().logWin.size(), day);
        EXPECT_EQ(Stored().lv, day + 1);
        // Signs up again after the battle, so that the next day's battle also has three entrants.
        EXPECT_EQ(CountBooked(contest::SignRefusal, contest::SignFengYun2), 3);
        Pass(DateTime::Day);
    }
}

TEST_F(ContestAtOnce, WhoSignsUpInTheEveningWhileTheBattleIsDueIsInIt) {
    // Holds back the second and third role, so that only the first is entered before the evening.
    auto early = [](const auto& pb, const Entrant& me) { return me.id == 1 ? contest::SignRefusal(pb, me) : "later"; };
    EXPECT_EQ(CountBooked(early, contest::SignFengYun2), 1);
    Pass(8 * DateTime::Hour);
    // The first role is refused because it is already entered.
    EXPECT_EQ(CountBooked(contest::SignRefusal, contest::SignFengYun2), 2);
    EXPECT_EQ(AllBegin(), 1);
    EXPECT_EQ(Stored().upCount, 3);
}

TEST_F(ContestAtOnce, NamesOfControlCharactersKeepNoBattleFromBeingBooked) {
    contest::FengYun full = Stored();
    // Ids from 10 on stay clear of the three roles, and odd and even ids put ten entrants in each
    // camp.
    for (int id = 10; id < 30; id++) {
        contest::FengYunPlayer& entrant = full.player.emplace_back();
        entrant.id = id;
        entrant.nick = std::string(shared_limits::LongestName, '\1');
        entrant.sign = id % 2 ? contest::Yun : contest::Zha;
        entrant.ce = 1e9;
    }
    server->Command("record FYZB0001 222 " + ToJson(full));
    Pass(8 * DateTime::Hour);
    EXPECT_EQ(AllBegin(), 1);
}
