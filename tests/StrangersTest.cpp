// A shared record may have been written by anybody's program. Each value of each record is replaced by absurd ones in
// turn, and all rules are run on it. The save is then compared with the one that the sound record leads to. With the
// sanitizers this also finds overflows.
#include "game_server/Json.h"
#include "guild/BossRewards.h"
#include "guild/Bosses.h"
#include "guild/Buildings.h"
#include "guild/Donations.h"
#include "guild/GangGoods.h"
#include "guild/Melee.h"
#include "guild/MeleeContest.h"
#include "guild/Posts.h"
#include "model/GangBonus.h"
#include "model/SharedLimits.h"
#include "online_events/CityWorldBoss.h"
#include "online_events/Contest.h"
#include "online_events/Island.h"
#include "online_events/Raids.h"
#include "online_events/Teams.h"
#include "online_events/Twilight.h"
#include "persistence/EncryptionCode.h"
#include "tests/Growth.h"
#include <regex>

namespace {

const DateTime Tuesday(2026, 1, 6, 19);

// Each number of a save by its path, and the length of each text. The entries of a list add up.
using Numbers = std::map<std::string, double>;

// Walks the whole tree and adds what it finds at each node under that node's path. A member
// lengthens the path, a list entry doesn't, so {"a":[{"b":1},{"b":2}]} gives 3 at "/a/b".
void Collect(const Json& value, const std::string& path, Numbers& numbers) {
    for (const auto& [name, member] : value.Members())
        Collect(member, path + "/" + name, numbers);
    for (const Json& entry : value.Entries())
        Collect(entry, path, numbers);
    numbers[path] += value.Number();
    numbers["length of " + path] += static_cast<double>(value.String().size());
}

class Strangers : public Growth {
protected:
    Strangers() {
        role->id = "1";
        role->nickName = "李白";
        role->level = 520;
        role->attack2 = role->maxHp2 = role->ce = role->ce2 = 1e17F;
        role->log->signlist = {"2026-01-06"};
        role->log->battleGang = role->log->battleHH = 2;
        other.id = other.nickName = "2";
    }

    std::int64_t Now() override { return Tuesday - DateTime::InChina(0); }
    Entrant Me(DateTime now = Tuesday) { return {*role, 1, 1, now}; }
    Entrant Other() { return {other, 2, 1, Tuesday}; }

    // Replaces each value of the sound record by absurd ones in turn, plays, and expects no harm. The role begins anew
    // for each of them.
    template <class Record>
    void Spoil(const Record& sound, const std::function<void(Record&)>& play) {
        // Finds the numbers and texts that stand as values, each alone in group 1. In
        // {"id":"1","n":5} it finds "1" and 5: "id" follows a brace, and the lookahead drops "n"
        // because a colon comes after it. A list without entries offers nothing to find, so the
        // tests below fill the sound record before they call Spoil.
        static const std::regex value(R"([:\[,](-?[0-9][0-9.eE+-]*|"[^"]*"(?!:)))");
        // The ends of a 32-bit int, and 3e38, which lies just below the largest float. The texts
        // bring their own quotes, since group 1 takes them in as well.
        const std::vector<std::string> numbers{"2147483647", "-2147483648", "0", "-1", "3e38", "-3e38"},
            texts{R"("")", R"("_<-")", R"("9999-12-31 23:59")", R"("2026-01-06 18:00_)" + std::string(5000, 'x') + '"'};
        const std::string json = ToJson(sound), before = ToJson(*role);
        // Plays one written record and returns the save that it leads to. The save must be taken
        // before the role is read back from its first state and the bag is emptied. A text that
        // FromJson refuses isn't played and leaves the save as it was.
        auto savedAfter = [&](const std::string& written) {
            if (Record record; FromJson(written, record))
                play(record);
            Numbers saved = Saved();
            FromJson(before, *role);
            bag.itemList.clear();
            return saved;
        };
        // Two yardsticks, since a spoilt record may rightly change nothing or do as much as the
        // sound one does.
        const Numbers atFirst = Saved(), usual = savedAfter(json);
        // A text gives way to texts and a number to numbers, so that the value is wrong and not
        // its type.
        for (std::sregex_iterator found(json.begin(), json.end(), value), end; found != end; ++found)
            for (const std::string& absurd : found->str(1).starts_with('"') ? texts : numbers) {
                // Starts from the sound text again, so that one value is wrong at a time and the
                // positions found in json stay right.
                std::string spoilt = std::string(json).replace(found->position(1), found->length(1), absurd);
                SCOPED_TRACE(spoilt);
                ExpectNoHarm(savedAfter(spoilt), atFirst, usual);
            }
    }

    Numbers Saved() {
        Numbers saved;
        Collect(Json::Parse(ToJson(*role)).value(), "", saved);
        for (const auto& stack : bag.itemList)
            saved[stack->nickName] = stack->Count();
        return saved;
    }

    // Expects no number of the save to be absurd. The highest boss and the highest buildings give some hundred times
    // what the lowest do.
    static void ExpectNoHarm(const Numbers& saved, Numbers atFirst, Numbers usual) {
        constexpr double MostTimes = 1000;
        for (const auto& [path, number] : saved) {
            // Both maps are copies because [] adds a missing path with 0, such as an item that
            // came from the spoilt record alone. The braces are needed too: given a list, minmax
            // returns values, while its form for two arguments returns references. With 0.0 in the
            // list, least can't be above 0 nor most below it.
            auto [least, most] = std::minmax({atFirst[path], usual[path], 0.0});
            // The 1 leaves room where both yardsticks are 0: such a number may rise to 1000, and
            // one that is 5 at most may rise to 6000. A length may grow by no more than
            // LongestName.
            double above = path.starts_with("length") ? most + shared_limits::LongestName : MostTimes * (most + 1);
            if (number < MostTimes * least || number > above)
                ADD_FAILURE() << path << " is " << number << ", and " << usual[path] << " after the sound record";
        }
    }

    const GangBonus* Gang() override { return bonus ? &*bonus : nullptr; }

    std::optional<GangBonus> bonus;
    Player other;
};

}

TEST_F(Strangers, NoAbsurdValueInTheGuildHarmsTheRole) {
    ::Gang sound;
    sound.numberOfWIN = {"0_100"};
    sound.next = "2026-01-09";
    GangGroup& own = sound.gangNumberList.emplace_back();
    own.id = "1";
    own.cycleCount = 60;
    Spoil<::Gang>(sound, [&](::Gang& gang) {
        // Packs the guild with its absurd value into old, so that rules that read old meet that
        // value there too.
        gang.old = Pack(gang);
        AddMaster(gang, {"1"}, Tuesday);
        NumPepole(gang);
        Posts().GetPost(gang);
        DamageRoster(gang, 20, true);
        for (const Building& building : Buildings()) {
            building.Described(gang);
            Upgrade(gang, building, "1");
        }
        CreditDonation(gang, *role, {30}, Tuesday);
        BossReward reward = BossRewardOf(gang, *role);
        reward.NoteRounds(*role);
        if (reward.refusal.empty()) {
            reward.Credit(gang, "1");
            reward.Pay(*role);
        }
        // Notes purchases first, so that a spoilt limit below what was bought would show as a
        // negative number left.
        role->log->buylog.fill(1);
        ShopTerms terms(gang);
        for (const GangGood& good : GangGoods())
            EXPECT_GE(terms.Left(good, *role), 0);
        if (FightBossRefusal(gang, *role, Tuesday).empty())
            FightBoss(gang, *role, Tuesday, Random::Dice(), true).Settle(*role);

        // From here on Gang() returns the buildings of the spoilt guild, and the role's
        // attributes, gold and experience are worked out with them.
        bonus = {.gangNickname = "", .gangBuild = gang.gangBuild};
        role->CalculateBaseAttribute();
        role->AddGold(100, 0);
        role->AddExp(100, 0);
    });
}

TEST_F(Strangers, WhatIsPackedInsideTheGuildHasItsLimits) {
    // Packs a list of `count` members, the first an empty object and the others `entry`, and
    // returns how many Snapshot reads, or -1 if it refuses. So members(2, x) has x once.
    auto members = [](int count, const std::string& entry) {
        std::string json = R"({"gangNumberList":[{})";
        for (int i = 1; i < count; i++)
            json += "," + entry;
        ::Gang gang;
        gang.old = EncryptionCode::CompressString(json + "]}");
        std::optional<::Gang> snapshot = gang.Snapshot();
        return snapshot ? std::ssize(snapshot->gangNumberList) : -1;
    };
    EXPECT_EQ(members(10'000, ToJson(GangGroup())), 10'000);
    // The text begins with an escaped quote. A count that took this for the end of the text would
    // see half a million commas, and so as many values, behind it.
    EXPECT_EQ(members(2, R"({"nickname":"\")" + std::string(500'000, ',') + R"("})"), 2) << "a text is one value";
    EXPECT_EQ(members(500'000, "{}"), -1);
    // Few members, but lists half a million deep, on which a reader that calls itself for each
    // level would run out of stack.
    EXPECT_EQ(members(2, std::string(500'000, '[') + std::string(500'000, ']')), -1);
    // Nine texts of 1 MiB each: few values, but too much text.
    EXPECT_EQ(members(10, R"({"nickname":")" + std::string(1 << 20, 'x') + R"("})"), -1);
}

TEST_F(Strangers, AMemberWhoIsListedOftenLeadsOnce) {
    ::Gang gang;
    gang.gangNumberList.resize(3, GangGroup{.id = "1"});
    AddMaster(gang, {"1"}, Tuesday);
    EXPECT_EQ(gang.Master.size(), 1);
}

TEST_F(Strangers, NoAbsurdValueInTheMeleeHarmsTheRole) {
    ZhaTianBang sound;
    EnterMelee(sound, *role, 1);
    // Holds the contest between two rounds of entries, so that the sound record has both an
    // outcome and new entrants whose values can be spoilt.
    HoldContest(sound);
    EnterMelee(sound, *role, 1);
    EnterMelee(sound, other, 1);
    Spoil<ZhaTianBang>(sound, [&](ZhaTianBang& melee) {
        role->xo->sanguoYa = 1000;
        // Comes from the sound record, so that the claim may look for a place that the spoilt
        // record no longer has.
        role->xo->sgYA = sound.Places()[0];
        ClaimReward(melee, *role, Tuesday);
        // Now the value comes from the spoilt record, so that an absurd one gets into the role
        // itself.
        role->xo->sgYA = melee.Places()[1];
        MeleeRanking(melee, Tuesday);
        HoldContest(melee);
        MeleeRanking(melee, Tuesday + 4 * DateTime::Day);
    });
}

TEST_F(Strangers, NoAbsurdValueInTheTwilightBossHarmsTheRole) {
    using namespace twilight;
    WorldBoss sound;
    sound.sw = false;
    sound.copyLV = 10;
    sound.numberOfWIN = {"0_9"};
    // This is noon of the same day, so the role has already fought when it attacks again at 19:00.
    ApplyAttack(sound, Me(Tuesday - 7 * DateTime::Hour), Fight(*role, GetMonster(sound), {}));
    Spoil<WorldBoss>(sound, [&](WorldBoss& boss) {
        StateOf(boss, Me());
        if (AttackRefusal(boss, Me()).empty()) {
            Attack attack = Fight(*role, GetMonster(boss), EntryOf(boss, Me()));
            Conclude(*role, attack, GetMonster(boss), ApplyAttack(boss, Me(), attack));
        }
        role->activity.overloadreward = true;
        if (Entrant me = Me(Tuesday + DateTime::Day); ClaimRefusal(boss, me).empty())
            Claim(boss, me);
    });
}

TEST_F(Strangers, NoAbsurdValueInTheCitysBossHarmsTheRole) {
    using namespace city_boss;
    CityWolrdBoss sound;
    sound.lv = 1;
    ApplyAttack(sound, Other(), Fight(*role, GetMonster(sound, 1)));
    Spoil<CityWolrdBoss>(sound, [&](CityWolrdBoss& boss) {
        if (AttackRefusal(boss, Me()).empty()) {
            Attack attack = Fight(*role, GetMonster(boss, boss.lv));
            ApplyAttack(boss, Me(), attack);
            Pay(*role, attack);
        }
        Rank(boss, Me());
    });
}

TEST_F(Strangers, NoAbsurdValueInTheRaidsHarmsTheRole) {
    using namespace raids;
    TeamBoss sound;
    ApplyAttack(sound, NewRaid(0, Other()), Other(), 1);
    sound.boss[0].minPeople = 2;
    sound.boss[0].mIndex = 0.001F;
    Spoil<TeamBoss>(sound, [&](TeamBoss& record) {
        // A copy, so that raid stays valid whatever ApplyAttack and GetReward do to the record's
        // list.
        BOSSItem raid = record.boss.at(0);
        Progress(raid);
        Rank(raid, Me());
        if (!JoinRefusal(record, raid, Me()).empty())
            return;
        ApplyAttack(record, raid, Me(), Fight(*role, GetMonster(raid)).damage);
        SetOwnRaid(*role->log, &raid);
        // GetReward is given no raid, so the role's log must name it beforehand.
        GetReward(record, Me());
        SetOwnRaid(*role->log, &raid); // as it is kept until then
    });
}

TEST_F(Strangers, NoAbsurdValueInTheTeamsHarmsTheRole) {
    using namespace teams;
    TeamALL sound;
    Create(sound, Other());
    Spoil<TeamALL>(sound, [&](TeamALL& all) {
        // The id comes from the sound record, so that Join finds Other's team unless the id itself
        // was spoilt.
        Join(all, Me(), sound.teamList[0].id);
        Leave(all, Me());
        Create(all, Me());
        Disband(all, Me());
    });
}

TEST_F(Strangers, NoAbsurdValueInTheIslandHarmsTheRole) {
    using namespace island;
    NiHongBOSS sound;
    sound.maxhp = 200'000'000;
    UpdatePlayeyNiHong(sound, Other(), 30'000'000);
    Spoil<NiHongBOSS>(sound, [&](NiHongBOSS& record) {
        Siege siege = SiegeOf(record, 5000);
        siege.Progress();
        // A maxhp of 0 is among the absurd values. Should it lead to 0/0, the NaN fails both
        // comparisons and with them the test.
        EXPECT_TRUE(siege.BarFill() >= 0 && siege.BarFill() <= 1);
        if (AttackRefusal(record, Me(), siege).empty())
            UpdatePlayeyNiHong(record, Me(), Fight(*role, siege).damage);
    });
}

TEST_F(Strangers, NoAbsurdValueInTheContestHarmsTheRole) {
    using namespace contest;
    FengYun sound;
    SignFengYun2(sound, Me());
    SignFengYun2(sound, Other());
    Spoil<FengYun>(sound, [&](FengYun& record) {
        Camps(record, Me());
        Rank(record, Me());
        Battle(record);
        // Two have signed up, so one can beat the other once at most; a spoilt count must not
        // outlive the battle.
        EXPECT_THAT(record.first.kill, testing::AnyOf(0, 1));
        ReportOf(record, Me());
        Claim(record, Me());
    });
}
