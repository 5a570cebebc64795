// The guild's rules as the games apply them, against the way the server merges what they write at the same moment.
#include "guild/Bosses.h"
#include "guild/Buildings.h"
#include "guild/Donations.h"
#include "guild/GangSettings.h"
#include "guild/Melee.h"
#include "guild/MeleeContest.h"
#include "guild/Posts.h"
#include "tests/AtOnce.h"

namespace {

const DateTime Monday(2026, 1, 5, 10);

// The three roles join the guild at the same moment, and each change names all three as masters.
// The expectation of 3 in the constructor makes sure that no entry was lost before a test starts.
class GuildAtOnce : public AtOnce<Gang> {
protected:
    GuildAtOnce() : AtOnce("VuzuZodurud2", 1) {
        EXPECT_EQ(CountAccepted([](Gang& gang, const Player& role) {
                      gang.gangNumberList.emplace_back().id = role.id;
                      AddMaster(gang, {"1", "2", "3"}, Monday);
                      NumPepole(gang);
                      return true;
                  }),
                  3);
    }
    // OpenBoss answers with a reason, so an empty text means that the change was made. A change
    // that gives false is not counted.
    int AllOpen(int level) {
        return CountAccepted(
            [=](Gang& gang, const Player& role) { return OpenBoss(gang, level, role.id, Monday).empty(); });
    }
    // Lets all three fight the boss. Each deals about 3 × 10^10 or more.
    int AllFight() {
        return CountAccepted([](Gang& gang, const Player& role) {
            // Each fight gets a new source with the same seed, so the three roles roll alike and
            // deal equal damage. Other tests rely on this to foretell the hits.
            Random::Source dice(5);
            if (!FightBossRefusal(gang, role, Monday).empty())
                return false;
            FightBoss(gang, role, Monday, dice, false);
            return true;
        });
    }
};

class MeleeAtOnce : public AtOnce<ZhaTianBang> {
protected:
    MeleeAtOnce() : AtOnce("SanGUO", 7) {}
    int AllEnter() {
        // The entry that comes back has a null name if the role was not entered.
        return CountAccepted(
            [](ZhaTianBang& melee, const Player& role) { return EnterMelee(melee, role, 1).name != nullptr; });
    }
    int AllHold() {
        return CountAccepted([](ZhaTianBang& melee, const Player&) { return HoldContest(melee); });
    }
};

}

TEST_F(GuildAtOnce, DonationsCountForEachAndAnUpgradeIsPaidAtItsOwnPrice) {
    EXPECT_EQ(
        CountAccepted([](Gang& gang, const Player& role) { return CreditDonation(gang, role, {30}, Monday).empty(); }),
        3);
    // Three gifts of 3e13 add up. If one write replaced another, less would be here.
    EXPECT_EQ(Stored().gangGoldCurrent, 9e13);
    EXPECT_EQ(
        CountAccepted([](Gang& gang, const Player& role) { return Upgrade(gang, Buildings()[0], role.id).empty(); }),
        3);
    EXPECT_EQ(Stored().gangBuild.Level, 4);
    // Each raise costs what its own level asks: 2e12, 4e12 and 8e12. Three games paying the price
    // they first saw would have spent only 6e12.
    EXPECT_NEAR(Stored().gangGoldCurrent, 9e13 - 2e12 - 4e12 - 8e12, 1e6);
}

TEST_F(GuildAtOnce, EachBuildingCanBeRaised) {
    server->Command(R"(record VuzuZodurud2 1 {"gangGoldCurrent":1e14})");
    // The order matters. The guild's own level is the first building, and raising it makes room
    // for the others, which may not stand above it.
    for (const Building& building : Buildings())
        EXPECT_EQ(Write(
                      Borrow(),
                      [&](Gang& gang, const Player& role) { return Upgrade(gang, building, role.id).empty(); },
                      roles[0]),
                  "200")
            << building.button;
}

TEST_F(GuildAtOnce, ABossIsOpenedOnceAndEveryHitCounts) {
    EXPECT_EQ(AllOpen(80), 1);
    EXPECT_EQ(AllFight(), 3);
    Gang gang = Stored();
    // Equal dice make the hits equal, so the sum must be exactly three times one of them.
    EXPECT_EQ(AllHits(gang), 3.0 * gang.Member("1")->cycleHit);
    EXPECT_NEAR(gang.mIndex, 1 - AllHits(gang) / BossLife(80), 1e-6);
}

TEST_F(GuildAtOnce, HitsThatBeatABossOnlyTogetherBeatItOnce) {
    AllOpen(80);
    // A rehearsal on a copy that is never written back. It only tells how much one fight will
    // take.
    Gang tried = Stored();
    Random::Source dice(5);
    FightBoss(tried, roles[0], Monday, dice, false);
    // Somebody else has left the boss as much life as one and a half of those fights take.
    Write(
        Borrow(),
        [&](Gang& gang, const Player&) {
            gang.gangNumberList.emplace_back().cycleHit = BossLife(80) - 1.5f * tried.Member("1")->cycleHit;
            // mIndex is the share of life left and must match the hits, since later fights build
            // on both.
            gang.mIndex = 1 - gang.gangNumberList.back().cycleHit / BossLife(80);
            return true;
        },
        roles[0]);

    // The first fight leaves half a fight's worth of life, the second finishes the boss, and the
    // third is refused because nothing is left to fight. The win and its five lives of gold must
    // then be booked once.
    EXPECT_EQ(AllFight(), 2);
    EXPECT_EQ(Stored().numberOfWIN.size(), 1);
    EXPECT_EQ(Stored().gangGoldCurrent, 5 * BossLife(80));
}

TEST_F(GuildAtOnce, NothingIsRefusedToAFullAndRichGuild) {
    Gang full = Stored();
    // With the three roles of the fixture this makes 10,000 members. They all have hits, so that
    // the record is as long as it may well become.
    for (int id = 4; id <= 10'000; id++) {
        GangGroup& member = full.gangNumberList.emplace_back();
        member.id = std::to_string(id);
        member.cycleHit = 1e9f;
        member.idt = id < 10 ? GangGroup::Leader : GangGroup::Ordinary;
    }
    full.gangGoldCurrent = 1e29;
    full.gangGoldMax = 1e30;
    // EXP stands one below the guild's level, which leaves room for exactly one more raise.
    full.gangBuild.Level = 50;
    full.gangBuild.EXP = 49;
    server->Command("record VuzuZodurud2 1 " + ToJson(full));
    roles[0].attack2 = 1e30f;
    roles[0].SetGold(1e30);

    // The deeds build on one another: the boss must be open before the last one can beat it. Role
    // 1 still opens it after the guild has been handed to 2.
    for (const Change& deed : std::initializer_list<Change>{
             [](Gang&gang, const Player&role) { return CreditDonation(gang, role, {1'000'000}, Monday).empty(); },
             [](Gang&gang, const Player&role) { return Upgrade(gang, Buildings()[10], role.id).empty(); },
             [](Gang&gang, const Player&role) { return Upgrade(gang, Buildings()[0], role.id).empty(); },
             [](Gang&gang, const Player&) { return HandOver(gang, "2").empty(); },
             [](Gang&gang, const Player&role) { return OpenBoss(gang, HighestBoss, role.id, Monday).empty(); },
             [](Gang&gang, const Player&role) {
                 // The hits already equal the whole life, so the fight is sure to end in a win and
                 // to pack the snapshot of all members.
                 gang.Member(role.id)->cycleHit = BossLife(HighestBoss);
                 return FightBoss(gang, role, Monday, Random::Dice(), false).fightLog.thiswin;
             }})
        ASSERT_EQ(Write(Borrow(), deed, roles[0]), "200");
    EXPECT_EQ(Stored().Snapshot().value().gangNumberList.size(), 10'000U);
}

// Every game writes the whole record back. If a stranger's odd number then looks different, that must not count as the
// game's own change.
TEST_F(MeleeAtOnce, AnOddEntryKeepsNobodyOut) {
    // Ids start at 10 to keep clear of the roles that enter later.
    for (int id = 10; const char* odd : {R"("ce":1e-50)", R"("ce":0.1234567890123)", R"("ce":7.038531e-26)",
                                         R"("level":1e3)", R"("nick":"\u0000\udc00#")"}) {
        std::string list = ToJson(Stored().zha);
        // The entry is put in as text, because passing it through the game's own types first would
        // smooth out the very oddity under test. A comma is needed unless the list is still empty.
        list.insert(list.find("],\"sortType"), std::string(list.starts_with(R"({"numberlist":[])") ? "" : ",") +
                                                   R"({"id":")" + std::to_string(id++) + "\"," + odd + "}");
        EXPECT_EQ(Upload("update", Borrow().token, Save(R"({"zha":)" + list + "}")).code, "200") << odd;
    }
    EXPECT_EQ(AllEnter(), 3);
    // The contest can be held after five days, and one game alone may do it.
    server->Command("clock +5d");
    EXPECT_EQ(AllHold(), 1);
}

TEST_F(MeleeAtOnce, AllAreEnteredAndOneResultEmptiesTheirLists) {
    // Five days and then two make a week. The second round shows that the emptied lists take the
    // same roles again, and that num goes up by one with each contest.
    for (int week = 0; week < 2; week++) {
        EXPECT_EQ(AllEnter(), 3);
        EXPECT_EQ(Stored().CountEntrants(), 3);
        server->Command("clock +5d");
        EXPECT_EQ(AllHold(), 1);
        EXPECT_EQ(Stored().num, week);
        EXPECT_EQ(Stored().CountEntrants(), 0);
        server->Command("clock +2d");
    }
}
