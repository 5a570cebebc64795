// The guild's rules as the games apply them, against the way the server merges what they write at the same moment.
#include "engine/Application.h"
#include "guild/Bosses.h"
#include "guild/Buildings.h"
#include "guild/Donations.h"
#include "guild/Melee.h"
#include "guild/MeleeContest.h"
#include "guild/Posts.h"
#include "model/Player.h"
#include "tests/ServerFixture.h"

namespace {

const DateTime Monday(2026, 1, 5, 10);

template <class Record>
class AtOnce : public GameServerTest {
protected:
    using Change = std::function<bool(Record&, const Player&)>;

    AtOnce(std::string account, int area) : account(std::move(account)), area(area) {
        for (int id = 0; Player & role : roles) {
            role.id = std::to_string(++id);
            role.attack2 = role.maxHp2 = role.ce2 = 1e9f;
            role.SetGold(1e15);
            role.log->signlist = {"2026-01-05"};
        }
    }

    PGData Borrow() const { return Login(Account(account, area, Application::Setting("password." + account))); }
    Record Stored() const { return Unpack<Record>(Borrow().roleInfo.playerData1).value(); }

    // All get the same copy, and who is told to look again does. Returns how many writes were taken.
    int All(const Change& change) {
        std::vector<PGData> copies;
        for (std::size_t i = 0; i < roles.size(); i++)
            copies.push_back(Borrow());
        int taken = 0;
        for (std::size_t i = 0; i < roles.size(); i++) {
            std::string code = Write(copies[i], change, roles[i]);
            if (code == "409")
                code = Write(Borrow(), change, roles[i]);
            EXPECT_TRUE(code == "200" || code.empty()) << code;
            taken += code == "200";
        }
        return taken;
    }
    std::string Write(const PGData& copy, const Change& change, const Player& role) const {
        Record record = Unpack<Record>(copy.roleInfo.playerData1).value();
        return change(record, role) ? Upload("update", copy.token, Save(ToJson(record))).code : "";
    }

    std::string account;
    int area;
    std::array<Player, 3> roles;
};

class GuildAtOnce : public AtOnce<Gang> {
protected:
    GuildAtOnce() : AtOnce("VuzuZodurud2", 1) {
        EXPECT_EQ(All([](Gang& gang, const Player& role) {
                      gang.gangNumberList.emplace_back().id = role.id;
                      AddMaster(gang, {"1", "2", "3"}, Monday);
                      NumPepole(gang);
                      return true;
                  }),
                  3);
    }
    int AllOpen(int level) {
        return All([=](Gang& gang, const Player& role) { return OpenBoss(gang, level, role.id, Monday).empty(); });
    }
    // Each deals about 3 × 10^10 or more.
    int AllFight() {
        return All([](Gang& gang, const Player& role) {
            Random::Source dice(5);
            if (!MayFightBoss(gang, role, Monday).empty())
                return false;
            FightBoss(gang, role, Monday, dice, false);
            return true;
        });
    }
};

class MeleeAtOnce : public AtOnce<ZhaTianBang> {
protected:
    MeleeAtOnce() : AtOnce("SanGUO", 7) {}
};

}

TEST_F(GuildAtOnce, DonationsCountForEachAndAnUpgradeIsPaidAtItsOwnPrice) {
    EXPECT_EQ(All([](Gang& gang, const Player& role) { return CreditDonation(gang, role, {30}, Monday).empty(); }), 3);
    EXPECT_EQ(Stored().gangGoldCurrent, 9e13);
    EXPECT_EQ(All([](Gang& gang, const Player& role) { return Upgrade(gang, Buildings()[0], role.id).empty(); }), 3);
    EXPECT_EQ(Stored().gangBuild.Level, 4);
    EXPECT_NEAR(Stored().gangGoldCurrent, 9e13 - 2e12 - 4e12 - 8e12, 1e6);
}

TEST_F(GuildAtOnce, ABossIsOpenedOnceAndEveryHitCounts) {
    EXPECT_EQ(AllOpen(80), 1);
    EXPECT_EQ(AllFight(), 3);
    Gang gang = Stored();
    EXPECT_EQ(AllHits(gang), 3.0 * gang.Member("1")->cycleHit);
    EXPECT_NEAR(gang.mIndex, 1 - AllHits(gang) / BossLife(80), 1e-6);
}

TEST_F(GuildAtOnce, HitsThatBeatABossOnlyTogetherBeatItOnce) {
    AllOpen(80);
    Gang tried = Stored();
    Random::Source dice(5);
    FightBoss(tried, roles[0], Monday, dice, false);
    // Somebody else has left it one and a half of those fights.
    Write(
        Borrow(),
        [&](Gang& gang, const Player&) {
            gang.gangNumberList.emplace_back().cycleHit = BossLife(80) - 1.5f * tried.Member("1")->cycleHit;
            gang.mIndex = 1 - gang.gangNumberList.back().cycleHit / BossLife(80);
            return true;
        },
        roles[0]);

    EXPECT_EQ(AllFight(), 2);
    EXPECT_EQ(Stored().numberOfWIN.size(), 1);
    EXPECT_EQ(Stored().gangGoldCurrent, 5 * BossLife(80));
}

TEST_F(MeleeAtOnce, AllAreEnteredAndOneResultEmptiesTheirLists) {
    for (int week = 0; week < 2; week++) {
        EXPECT_EQ(
            All([](ZhaTianBang& melee, const Player& role) { return EnterMelee(melee, role, 1).name != nullptr; }), 3);
        EXPECT_EQ(Stored().CountEntrants(), 3);
        EXPECT_EQ(All([](ZhaTianBang& melee, const Player&) { return HoldContest(melee); }), 1);
        EXPECT_EQ(Stored().num, week);
        EXPECT_EQ(Stored().CountEntrants(), 0);
    }
}
