// The rules of the online events, on their records alone.
#include "online_events/CityWorldBoss.h"
#include "online_events/Contest.h"
#include "online_events/Deification.h"
#include "online_events/Island.h"
#include "online_events/Raids.h"
#include "online_events/Teams.h"
#include "online_events/Twilight.h"
#include "tests/Days.h"
#include <cfloat>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

// Gives each test a strong player, as many others as it asks for, and a moment in time. An event's
// rules get them as an Entrant and change only the record that the test holds, with no server or
// page involved.
class Events : public Days {
protected:
    Events() {
        role->id = "1";
        role->nickName = "李白";
        role->level = 256;
        role->maxHp2 = 1e12F;
        role->attack2 = 1e12F;
        role->speGold = 1;
    }

    // Turns the moment into seconds counted from InChina(0), so code that asks the base for the
    // time sees the same moment as the entrants.
    std::int64_t Now() override { return now - DateTime::InChina(0); }
    // Takes the time as it is at the call, so a test that changes now has to ask for a new
    // Entrant.
    Entrant Me() { return {*role, 1, 1, now}; }
    // The same id gives the same player again, and what was set on it stays. Only id and name are
    // written anew at each call.
    Entrant Other(int id, int area = 1) {
        Player& other = others[id];
        other.id = other.nickName = std::to_string(id);
        return {other, id, area, now};
    }

    // Tuesday, the sixth of January 2026, ten in the morning; the expected dates and hours below
    // follow from it.
    DateTime now = Monday + DateTime::Day;
    // A map leaves its players where they are as it grows, so an Entrant made earlier still refers
    // to a living one.
    std::map<int, Player> others;
};

// A boss of level 10 that is open to attacks. Hit brings in a chosen damage without a fight, which
// keeps the numbers exact, and NextDay closes the boss so that its prizes can be claimed.
class Twilight : public Events {
protected:
    Twilight() {
        wb.sw = false;
        wb.copyLV = 10;
        wb.maxhp = 300'000;
    }
    twilight::Outcome Hit(const Entrant& who, double damage, int rounds = 30) {
        twilight::Attack attack;
        attack.damage = damage;
        attack.rounds = rounds;
        return twilight::ApplyAttack(wb, who, attack);
    }
    void NextDay() {
        now = now + DateTime::Day;
        // The entry is made of a running number and the level: the first is 0_10.
        wb.numberOfWIN.push_back(std::to_string(wb.numberOfWIN.size()) + "_10");
        role->activity.overloadreward = true;
    }

    twilight::WorldBoss wb;
};

class Raids : public Events {
protected:
    // Another player's raid of the first difficulty, which the role has joined.
    raids::BOSSItem JoinRaid(double damage) {
        // Three hitters, enough for a raid to be claimed, so the role's damage alone decides
        // whether it is beaten. The progress is kept in record.boss and not in the item that is
        // returned.
        raids::BOSSItem raid = raids::NewRaid(0, Other(2));
        raids::ApplyAttack(record, raid, Other(2), 1);
        raids::ApplyAttack(record, raid, Other(3), 1);
        raids::ApplyAttack(record, raid, Me(), damage);
        // A hit alone doesn't tie the role to the raid. This notes it in the role's log, where a
        // claim looks for it.
        raids::SetOwnRaid(*role->log, &raid);
        return raid;
    }

    raids::TeamBoss record;
};

contest::FengYun ContestOf(std::initializer_list<std::tuple<const char*, int, double>> entrants) {
    contest::FengYun pb;
    pb.erro = true;
    for (auto [nick, camp, power] : entrants) {
        auto& entrant = pb.player.emplace_back();
        // Read after the entrant was added, so ids run from 1 and the first entrant is the role of
        // Me().
        entrant.id = static_cast<int>(pb.player.size());
        entrant.nick = nick;
        entrant.sign = camp;
        entrant.ce = power;
    }
    return pb;
}

}

TEST(Untagged, LeavesNothingThatIsOrCouldBecomeATag) {
    for (auto [written, shown] : {std::pair{"<color=red>李白</color>", "李白"},
                                  {"<si<b>ze=80>大", "size=80大"},
                                  {"甲\n<size=80", "甲size=80"},
                                  {"<月色>", "月色"}})
        EXPECT_EQ(Untagged(written), shown);
    // Millions of open brackets must neither hang nor exhaust the stack.
    EXPECT_EQ(Untagged(std::string(7'000'000, '<')), "");
    // A Chinese letter takes three bytes in UTF-8. The length limit would fall inside the first
    // one, so the text ends before it.
    EXPECT_EQ(Untagged(std::string(510, 'x') + "李白"), std::string(510, 'x')) << "no letter is cut in two";
}

TEST_F(Events, WithoutASignInNobodyHasPlayedLongEnough) {
    role->log->signlist = {(now - 7 * DateTime::Day).Format("yyyy-MM-dd HH:mm")};
    EXPECT_TRUE(SignIns(Me(), 1).met);
    EXPECT_TRUE(twilight::MayLook(Me()).met);
    // One second less than seven days since the sign-in is too short.
    now = now - 1;
    EXPECT_FALSE(twilight::MayLook(Me()).met);
    role->log->signlist.clear();
    EXPECT_FALSE(twilight::MayLook(Me()).met || city_boss::MayLook(Me()).met);
}

// ---- the twilight boss

TEST_F(Twilight, TheFirstFighterIsRaisedAndTheOthersAreCapped) {
    EXPECT_TRUE(Hit(Me(), 1e12).alone);
    // A blow of 1e12 leaves 0.778, while the second fighter's 1e24, a trillion times more, takes
    // only another 0.03. The first is lifted to a useful size and the second is held at a limit.
    EXPECT_NEAR(wb.mIndex, 0.778, 0.0005);
    EXPECT_FALSE(Hit(Other(2), 1e24).alone);
    EXPECT_NEAR(wb.mIndex, 0.748, 0.0005);
    Hit(Me(), 1e22);
    EXPECT_NEAR(wb.mIndex, 0.748, 0.0005) << "his second attack must not heal it";
}

TEST_F(Twilight, AnAttackIsRefusedForItsReason) {
    using Change = std::function<void()>;
    // The changes add up from case to case, which also tests the order of the reasons. From the
    // fourth case on both attacks are spent, yet the sign-in, the fallen boss and the maintenance
    // are named in their place.
    for (const auto& [change, refusal] : std::initializer_list<std::pair<Change, const char*>>{
             {[&] { Hit(Me(), 1); }, "每天只能出手2次，每次出手后需要等待6小时，下一次出手时间为：2026/1/6 16:00:00"},
             {[&] { now = now + 6 * DateTime::Hour; }, ""},
             {[&] { Hit(Me(), 1), now = now + 6 * DateTime::Hour; },
              "每天只能出手2次，请明日再来\n今天不能再出手了，明天签到后领奖"},
             {[&] { role->log->battleHH = -1; }, "签到之后才可以参与攻打，每次活动只能打2次"},
             {[&] { wb.output = false; }, "黄昏已经被击退，快去领取奖励吧！"},
             {[&] { Hit(Other(2), 3e25); }, "黄昏已经被击退，快去领取奖励吧！！！"},
             {[&] { wb.sw = true; }, InMaintenance}}) {
        change();
        EXPECT_EQ(twilight::AttackRefusal(wb, Me()), refusal);
    }
}

TEST_F(Twilight, NoAttackIsPromisedThatWouldBeRefused) {
    Hit(Me(), 1);
    EXPECT_EQ(twilight::NextAttack(wb, Me()), "16:00后");
    now = now + 6 * DateTime::Hour;
    EXPECT_EQ(twilight::NextAttack(wb, Me()), "");
    // He attacks at 16:00 and fights only 20 rounds.
    Hit(Me(), 1, 20);
    EXPECT_EQ(twilight::NextAttack(wb, Me()), "22:00后") << "he fell early, and has ten rounds left";
    now = now + 6 * DateTime::Hour;
    // It is 22:00 now, and six hours of rest would end after midnight.
    Hit(Me(), 1, 5);
    EXPECT_EQ(twilight::NextAttack(wb, Me()), "下次黄昏") << "it is gone before he has rested";
    EXPECT_THAT(twilight::AttackRefusal(wb, Me()), HasSubstr("今天不能再出手了"));
    Hit(Other(2), 3e25);
    EXPECT_EQ(twilight::NextAttack(wb, Other(3)), "下次黄昏");
}

TEST_F(Twilight, RareSkillsComeWhenTheyAreDueAndNeverCostTheLastLife) {
    // Each counter is set so high that its skill is due at once, which makes a rare event certain.
    for (auto [counter, due, skill] : {std::tuple{&GangGroup::kill, 54, "天罚"},
                                       {&GangGroup::k2, 120, "你消耗了"},
                                       {&GangGroup::k3, 800, "独孤九剑"}}) {
        GangGroup entry;
        entry.*counter = due;
        twilight::Attack attack = twilight::Fight(*role, twilight::GetMonster(wb), entry);
        // The boss may dodge the first blow.
        auto landed = std::ranges::find_if(
            attack.fight.logvalue, [](const auto& blow) { return blow.struck == Fighter::Enemy && blow.damage > 0; });
        ASSERT_NE(landed, attack.fight.logvalue.end());
        // The skill must be told in the very line of the first blow that landed.
        EXPECT_THAT(attack.fight.log[landed->line], HasSubstr(skill));
        // By chance the heavy sword may take the turn of the light one, which is then still due.
        if (counter != &GangGroup::k2 || attack.nineSwords == 0)
            EXPECT_LE(attack.counters.*counter, 30);
    }
    for (int fight = 0; fight < 300; fight++) {
        twilight::Attack attack = twilight::Fight(*role, twilight::GetMonster(wb), {});
        double told = 0;
        for (const auto& blow : attack.fight.logvalue) {
            // Adds up the damage in the order of the blows. The sum must equal the attack's own
            // figure exactly, so the log and the record can't drift apart.
            told += blow.struck == Fighter::Enemy ? blow.damage : 0;
            if (blow.struck == Fighter::Role && attack.fight.log[blow.line].find("天罚") != std::string::npos) {
                // This skill costs the role life, but has to leave some of it.
                ASSERT_GT(blow.life, 0);
            }
        }
        ASSERT_EQ(told, attack.damage);
        ASSERT_THAT(attack.fight.log.back(), HasSubstr(attack.fell ? "击败" : "跟你打太无聊啦"));
        // A fight is shorter than 30 rounds only if the role fell.
        ASSERT_TRUE(attack.fell || attack.rounds == 30);
    }
}

TEST_F(Twilight, AFightEndsWhenTheRolesRoundsAreUsedUp) {
    GangGroup entry;
    entry.cycleCount = 65;
    twilight::Attack attack = twilight::Fight(*role, twilight::GetMonster(wb), entry);
    // With 65 rounds counted before, six more are fought and not thirty, and the fight closes with
    // its own message.
    EXPECT_EQ(attack.rounds, 6);
    EXPECT_EQ(attack.fight.log.back(), "攻打次数已经上限，请明日再来");
}

TEST_F(Twilight, PlacesGoByTheAverageRoundAmongTheAreasOfOneGuild) {
    Hit(Other(2, 23), 1);
    Hit(Me(), 3000);
    // These ten deal 2000 in 10 rounds, or 200 a round. The role's 3000 took 30 rounds, or 100,
    // which puts it behind all of them in spite of the larger sum.
    for (int id = 3; id <= 12; id++)
        Hit(Other(id, 22), 2000, 10);
    twilight::Prize prize = twilight::PrizeOf(wb, Me());
    EXPECT_EQ(prize.rank, 11);
    EXPECT_EQ(prize.gift, "8级黄昏礼包");
    // The ten are equal, so the first to attack leads.
    EXPECT_THAT(twilight::OverloadRank(wb, Me()).Best(1), HasSubstr("\n第1名 22区 Lv.1 3 2000"));

    Hit(Other(13, 41), 1e9);
    prize = twilight::PrizeOf(wb, Other(13, 41));
    // The largest damage of all, but area 41 isn't ranked with the others: it brings the lowest of
    // these gifts and no gold.
    EXPECT_EQ(prize.gift, "1级黄昏礼包");
    EXPECT_EQ(prize.gold, 0);
}

TEST_F(Twilight, TheFirstPlaceIsPaidOnceAndMoreAfterAKill) {
    Hit(Me(), 1);
    EXPECT_NEAR(twilight::PrizeOf(wb, Me()).gold, 1.022e13, 1e10);
    EXPECT_TRUE(Hit(Other(2), 2.4e25).kill);
    EXPECT_EQ(wb.lw, "2-1m6-");
    // On the day of the fight the boss is not closed yet, so the prize can't be claimed.
    EXPECT_THAT(twilight::ClaimRefusal(wb, Me()), StartsWith("奖励时间已过"));
    NextDay();
    EXPECT_EQ(twilight::ClaimRefusal(wb, Other(3)), "没有可领取的奖励3");

    LeavePlaces(-20);
    EXPECT_EQ(twilight::Claim(wb, Me()), "");
    ASSERT_EQ(twilight::ClaimRefusal(wb, Me()), "") << "a full bag loses nothing";
    LeavePlaces(20);
    double before = role->Gold();
    EXPECT_THAT(twilight::Claim(wb, Me()), HasSubstr("第1名"));
    // The kill makes the gold about a fifth larger than the 1.022e13 promised before.
    EXPECT_NEAR(role->Gold() - before, 1.227e13, 1e10);
    EXPECT_EQ(InBag(), (Counts{{"9级黄昏礼包", 1},
                               {"3级黄昏礼包", 1},
                               {"神器の碎片", 50},
                               {"vip积分卡", 520},
                               {"青椒肉丝", 52},
                               {"神壕礼包", 3},
                               {"龙珠盲盒", 1}}));
    EXPECT_EQ(twilight::ClaimRefusal(wb, Me()), "没有可领取的奖励");
    EXPECT_TRUE(twilight::PrizeOf(wb, Me()).extras.empty());
}

TEST_F(Twilight, EachServersBossIsPaidForOnceThoughItsNumberComesAgain) {
    Hit(Me(), 1);
    NextDay();
    const auto closed = wb.numberOfWIN;
    auto paid = [&] {
        role->log->ol.clear(); // lifts the limit of one prize a day, which isn't tested here
        role->activity.overloadreward = true;
        wb.numberOfWIN = closed;
        // Claim runs only if nothing speaks against it, and its text tells whether it paid.
        return ClaimRefusal(wb, Me()).empty() && !Claim(wb, Me()).empty();
    };
    EXPECT_TRUE(paid());
    now = now + DateTime::Day;
    EXPECT_FALSE(paid()) << "of the same Tuesday";
    // Another server: its boss has the same number but counts as a different one.
    role->registeredAt = 2000;
    EXPECT_TRUE(paid());
    // The number is still the same, but the boss belongs to another day.
    now = now + 3 * DateTime::Day;
    EXPECT_TRUE(paid()) << "closed anew after the operator went back";
    role->overloadWin = {"0_10"}; // an older game named no server
    EXPECT_EQ(ClaimRefusal(wb, Me()), "没有可领取的奖励2") << "of the same day";
    // The refusal just before came from the limit of one prize a day. With that lifted, the old
    // entry doesn't stand in the way.
    EXPECT_TRUE(paid());
}

// ---- the city's boss

TEST_F(Events, TheCitysBossLosesWholeUnitsOfEachBlow) {
    city_boss::CityWolrdBoss cwb;
    cwb.lv = 1;
    role->ce = 1.235e18F;
    Foe boss = city_boss::GetMonster(cwb, 1);
    city_boss::Attack attack = city_boss::Fight(*role, boss);
    ASSERT_EQ(attack.rounds, 30);
    EXPECT_FALSE(city_boss::ApplyAttack(cwb, Me(), attack));
    attack.Summarize(attack.damage, boss, false);
    // Thirty blows of 123.5 units would make 3705. Each loses its half unit, which leaves 3690 and
    // takes 0.738% from cHp. The log goes by the full damage and says 0.7410%.
    EXPECT_EQ(cwb.numberlist.at(0).hit, 3690);
    EXPECT_NEAR(cwb.cHp, 0.99262, 1e-6);
    EXPECT_THAT(attack.fight.log, testing::Contains(HasSubstr("占boss总血量的0.7410%")));

    EXPECT_EQ(city_boss::AttackRefusal(cwb, Me()), "一天只能攻打一次，请明日再来");
    EXPECT_EQ(city_boss::NextAttack(cwb, Me()), "明日");
    now = now + DateTime::Day;
    EXPECT_EQ(city_boss::AttackRefusal(cwb, Me()), "");
    EXPECT_EQ(city_boss::NextAttack(cwb, Me()), "");
    cwb.cHp = 0;
    EXPECT_EQ(city_boss::AttackRefusal(cwb, Me()), "世界BOSS已经被击败\n请明日再来");
    now = Monday + 6 * DateTime::Day;
    // On Sunday an attack is allowed although cHp still stands at 0, and the next one to apply
    // reports the kill.
    ASSERT_EQ(city_boss::AttackRefusal(cwb, Me()), "");
    EXPECT_TRUE(city_boss::ApplyAttack(cwb, Me(), attack));
    EXPECT_THAT(city_boss::AttackRefusal(cwb, Other(2)), HasSubstr("世界BOSS已经被击败\n请明日再来！！！"));
    EXPECT_EQ(city_boss::NextAttack(cwb, Me()), "周一");
}

TEST(CityBoss, MagicCoinsGoByPower) {
    // Coins grow far more slowly than power: ten times 1e9 brings about two and a half times as
    // much, and twice 1e12 only about 100 more.
    for (auto [power, coins] : {std::pair{1e9F, 25.0}, {1e10F, 62.8}, {1e12F, 819.8}, {2e12F, 919.75}})
        EXPECT_NEAR(city_boss::GetKB(power), coins, 0.05) << power;
}

// ---- raids

TEST_F(Raids, EarlierHitsStrikeAgainWithEachNewOne) {
    role->critTime = 2000;
    role->finalHit = 1.5F;
    // Attack 1e12 times 1.5 times 0.9 is 1.35e12, so a critTime of 2000 does no more than double
    // the blow.
    EXPECT_NEAR(raids::Blow(*role, 0.9F), 2.7e12, 1e6);

    raids::BOSSItem raid = raids::NewRaid(0, Me());
    raids::ApplyAttack(record, raid, Me(), 4e15);
    // 4e15 takes 0.4, so the raid has 1e16 life. The next hitter's 1e15 comes with the earlier
    // 4e15 once more, takes 0.5 and leaves 0.1. The third deals only 1, but the 5e15 before it
    // strike again and clear the raid.
    EXPECT_NEAR(record.boss.at(0).mIndex, 0.6, 1e-6);
    raids::ApplyAttack(record, raid, Other(2), 1e15);
    EXPECT_NEAR(record.boss.at(0).mIndex, 0.1, 1e-6);
    raids::ApplyAttack(record, raid, Other(3), 1);
    EXPECT_TRUE(record.boss.at(0).IsCleared());
}

TEST_F(Raids, AClaimPaysOnceOrLetsTheRoleGo) {
    struct Case {
        std::function<void()> change;
        // The captain noted after the claim: "2" means that the role stays in the raid, "1" that
        // it is free to join another.
        const char *tip, *captain;
    };
    // The reasons weigh against each other. Half beaten with enough people, the role waits; half
    // beaten with too few, it is let go. Beaten but one short, it waits again. A full bag keeps
    // the claim open, and only the last case pays.
    for (const Case& claim : std::initializer_list<Case>{
             {[&] { record.boss[0].mIndex = 0.5F; }, "副本进度为 50.00%", "2"},
             {[&] { record.boss[0].mIndex = 0.5F, record.boss[0].minPeople = 4; }, "人数过少", "1"},
             {[&] { record.boss[0].minPeople = 4; }, "再有<color=red>1</color>人", "2"},
             {[&] { now = now + 25 * DateTime::Hour; }, "已自动退出", "1"},
             {[&] { LeavePlaces(-20); }, "背包", "2"},
             {[&] { LeavePlaces(4); }, "成功战胜了", "1"}}) {
        // Checked at the start of each case, so none of the earlier ones can have paid a part.
        EXPECT_TRUE(InBag().empty());
        record = {};
        JoinRaid(1e16);
        claim.change();
        raids::GetReward(record, Me());
        EXPECT_THAT(tips.back(), HasSubstr(claim.tip));
        EXPECT_EQ(role->log->bossCopy2, claim.captain) << claim.tip;
    }
    // The raid is still in the record, but the role has let go of it, so the contents below are
    // those of one payment.
    raids::GetReward(record, Me());
    EXPECT_EQ(InBag(), (Counts{{"神器の碎片", 10}, {"vip积分卡", 300}, {"青椒肉丝", 20}, {"神壕礼包", 1}}));
    EXPECT_EQ(role->log->bcCount, 2);
}

TEST_F(Raids, ABeatenRaidIsOpenUntilItHasItsHittersOrItsDayIsOver) {
    raids::BOSSItem raid = raids::NewRaid(0, Me());
    // Ten times the life of the first raid, so a single hit beats it.
    raids::ApplyAttack(record, raid, Me(), 1e17);
    EXPECT_EQ(raids::GetMonster(record.boss.at(0)).life, 0);
    EXPECT_THAT(raids::JoinRefusal(record, raid, {*role, 9, 1, now + 25 * DateTime::Hour}), HasSubstr("超出24小时"));
    // A beaten raid takes further hitters until there are three, as without them it couldn't be
    // claimed.
    for (int id : {2, 3}) {
        EXPECT_EQ(raids::JoinRefusal(record, raid, Other(id)), "");
        raids::ApplyAttack(record, raid, Other(id), 1);
    }
    EXPECT_THAT(record.boss[0].kill, StartsWith("1+"));
    // A role that has been paid can't come back to be paid again.
    for (const Entrant& late : {Me(), Other(4)})
        EXPECT_THAT(raids::JoinRefusal(record, raid, late), HasSubstr("已经通关"));
}

TEST_F(Raids, TwoRaidsOfOneCaptainAreKeptApart) {
    // With a damage of 1 the older raid stays unbeaten, so it can still be open at the end.
    raids::BOSSItem older = JoinRaid(1);
    EXPECT_NE(raids::CreateRefusal(record, older), "");
    EXPECT_EQ(raids::JoinRefusal(record, older, Me()), raids::HitAlready);
    now = now + DateTime::Hour;
    raids::BOSSItem newer = raids::NewRaid(0, Other(2));
    raids::ApplyAttack(record, newer, Other(2), 1);
    EXPECT_EQ(raids::OwnRaid(record, Me()), &record.boss.at(0));
    raids::ApplyAttack(record, newer, Other(3), 1);
    raids::ApplyAttack(record, newer, Me(), 1e16);
    // Hitting the newer raid doesn't move the role over to it; that takes SetOwnRaid.
    EXPECT_EQ(raids::OwnRaid(record, Me()), &record.boss.at(0));
    raids::SetOwnRaid(*role->log, &newer);
    EXPECT_EQ(raids::OwnRaid(record, Me()), &record.boss.at(1));

    EXPECT_EQ(raids::JoinRefusal(record, older, Me()), raids::HitAlready);
    // Three hitters and 1e16 damage finish the newer raid. The older one has three hitters too,
    // but isn't beaten and stays open.
    EXPECT_THAT(raids::JoinRefusal(record, newer, Other(4)), HasSubstr("已经通关"));
    EXPECT_EQ(raids::JoinRefusal(record, older, Other(4)), "");
    // Together with the hour above, 25 hours have passed for the older raid.
    now = now + 24 * DateTime::Hour;
    EXPECT_THAT(raids::JoinRefusal(record, older, Other(4)), HasSubstr("超出24小时"));
    EXPECT_THAT(raids::JoinRefusal({}, older, Other(4)), HasSubstr("不存在"));
}

TEST_F(Raids, ARoleBelongsToTheRaidThatItJoinedWhateverElseIsOpenedInItsCaptainsName) {
    raids::BOSSItem strangers = JoinRaid(1e16);
    for (std::int64_t later : {DateTime::Day, DateTime::Day + DateTime::Minute}) {
        // Copies of the raid under the same captain, a day later and a minute after that, with the
        // role's id among the hitters. Captain and hitter alone no longer tell which raid is his.
        strangers.cTime = (now + later).Format(LogSetting::timeformat);
        raids::ApplyAttack(record, strangers, Me(), 1);
    }
    auto ownAt = [&](const std::string& time) {
        role->log->raidTime = time;
        const raids::BOSSItem* own = raids::OwnRaid(record, Me());
        // The place in the record, or -1 if the role has no raid.
        return own ? own - record.boss.data() : -1;
    };
    EXPECT_EQ(ownAt("2026-01-06 10:00"), 0);
    // A noted time later than all three falls back to the raid that he joined. A time before the
    // first gives none, and with no time noted the newest is taken.
    EXPECT_EQ(ownAt("2026-01-09 10:00"), 0) << "the server's clock ran ahead and was set back";
    EXPECT_EQ(ownAt("2026-01-06 09:00"), -1) << "it is gone";
    EXPECT_EQ(ownAt(""), 2) << "an older save";
}

// ---- teams and deification

TEST_F(Events, ATeamOutlivesItsMembersButNotItsLeadersWord) {
    teams::TeamALL all;
    teams::Create(all, Me());
    // Copied, because the team it belongs to is gone by the time the id is used last.
    std::string id = all.teamList.at(0).id;
    teams::Join(all, Other(2), id);
    // Joining twice mustn't list the member twice.
    teams::Join(all, Other(2), id);
    EXPECT_EQ(all.teamList[0].numberList.size(), 2U);
    EXPECT_NE(teams::DisbandRefusal(all, Other(2)), "");
    teams::Leave(all, Other(2));
    EXPECT_FALSE(teams::OwnTeam(all, Other(2)));
    teams::Disband(all, Me());
    EXPECT_EQ(teams::JoinRefusal(all, id), "数据异常，没有找到此队伍100001");

    all.copyIndex = 50'000;
    // A large index must still give the new team an id, since Join looks for teams by it.
    teams::Create(all, Me());
    EXPECT_NE(all.teamList.at(0).id, "");
}

TEST_F(Events, OnlyTheMightyOfRealAreasAreDeified) {
    deification::DeifyBase db;
    for (auto [id, area, power] :
         {std::tuple{2, 1, 9.6e18F}, {3, 0, 9e19F}, {4, 2, 1e19F}, {5, 3, 3e19F}, {4, 2, 4e19F}}) {
        Other(id).role.ce2 = power;
        deification::Enter(db, Other(id, area));
    }
    EXPECT_EQ(deification::Rank(db, Other(5)).places.size(), 2U);
    EXPECT_EQ(deification::Rank(db, Other(5)).OwnPlace(), 2);
    EXPECT_EQ(deification::Rank(db, Other(2)).OwnPlace(), 0);
}

// ---- the island

TEST_F(Events, TheIslandsBossAppearsAfterItsPirates) {
    island::NiHongBOSS record;
    record.maxhp = 50'000'000;
    island::UpdatePlayeyNiHong(record, Other(2), 24'999'999);
    // Pirates make up the first half of the life, 25,000,000, at 5 each: 24,999,999 fells
    // 4,999,999 of them. One more point of damage finishes the last and brings the boss, with the
    // bar at half.
    EXPECT_EQ(island::SiegeOf(record, 3600).Progress(), "已击杀倭寇4999999只");
    // The counts fit 700,000 for each full hundred of the partner's levels and at least one
    // hundred: 250 counts as two. At 3600 the limit is 25,200,000, so the whole record shows.
    for (auto [partnerLevel, counted] : {std::pair{1, 700'000}, {99, 700'000}, {100, 700'000}, {250, 1'400'000}})
        EXPECT_EQ(island::SiegeOf(record, partnerLevel).total, counted) << partnerLevel;
    island::UpdatePlayeyNiHong(record, Other(3), 1);
    EXPECT_EQ(island::SiegeOf(record, 3600).Enemy().name, "哥斯拉");
    EXPECT_EQ(island::SiegeOf(record, 3600).BarFill(), 0.5);
}

TEST_F(Events, TheIslandIsFoughtOnceADayAndPaysWithinItsLimits) {
    island::NiHongBOSS record;
    island::Siege siege{.maxLife = 1};
    role->ce2 = std::numeric_limits<float>::infinity();
    Assault assault = island::Fight(*role, siege);
    EXPECT_EQ(assault.fight.log.size(), 59U);
    island::UpdatePlayeyNiHong(record, Me(), assault.damage);
    // Endless power gives more damage than the number can hold, so it stops at the largest value.
    EXPECT_EQ(record.player.at(0).Whit, std::numeric_limits<std::int64_t>::max());
    EXPECT_THAT(record.player[0].time, ElementsAre("-2026-1-6-"));
    EXPECT_EQ(island::AttackRefusal(record, Me(), siege), "今日已参与过战斗，需要休整");
    // The sixth again, but of February: the whole date decides, not the day of the month.
    now = DateTime(2026, 2, 6);
    EXPECT_EQ(island::AttackRefusal(record, Me(), siege), "");
    EXPECT_EQ(island::AttackRefusal(record, Me(), {.total = 2, .maxLife = 1}), "") << "others have felled the boss";
    EXPECT_NE(island::AttackRefusal(record, Me(), {}), "");

    // A tenth of the damage, rounded down, within 0 and 10,000: 95 gives 9.
    for (auto [damage, count] : {std::pair{95.0, 9}, {1e10, 10'000}, {assault.damage, 10'000}, {-50.0, 0}})
        EXPECT_EQ(island::PrizeCount(damage), count);
}

TEST_F(Events, PiratesAreCountedAtAnyPower) {
    // About one pirate for 150 of power, give or take: 20 at 3,000, and 2e22 at 3e24, which is
    // written as 200垓. Small counts are written without a fraction.
    for (auto [power, felled] : {std::pair{3e3F, "(18|19|2[0-4])只"}, {3e24F, "(1[89]|2[0-4])[0-9]\\.[0-9]垓只"}}) {
        role->ce2 = power;
        Assault assault = island::Fight(*role, {.maxLife = 1});
        EXPECT_THAT(assault.fight.log.at(0), testing::ContainsRegex("消灭了" + std::string(felled)));
    }
}

// ---- the contest

TEST(Contest, TheWeakerCampGetsTheNewcomerWhenItIsFarBehind) {
    auto camps = [](double yun, double zha) {
        // Gathers the outcomes of 64 draws. Where chance decides, both camps turn up almost
        // surely; where the gap decides, only one may appear.
        std::set<int> chosen;
        for (int i = 0; i < 64; i++)
            chosen.insert(contest::ChooseCamp(yun, zha));
        return chosen;
    };
    // The second camp is a quarter stronger, so the newcomer must go to the first. At 15 percent
    // the draw is still open.
    EXPECT_THAT(camps(1000, 1250), ElementsAre(1));
    EXPECT_THAT(camps(5, 0), ElementsAre(2));
    EXPECT_THAT(camps(1000, 1150), ElementsAre(1, 2));
    EXPECT_THAT(camps(0, 0), ElementsAre(1, 2));
}

TEST(Contest, SacrificesStrengthenWhoComesNext) {
    auto pb = ContestOf({{"A", 1, 100}, {"E", 1, 1000}, {"B", 2, 300}, {"C", 2, 500}});
    contest::Battle(pb);
    EXPECT_THAT(pb.log,
                ElementsAre(testing::EndsWith("血色气运</color>Lv.2"), HasSubstr("献祭"),
                            "\n3.炸天帮的 <color=orange>C</color> 自知不敌对手，使出<color=green>舍命一击</color>对"
                            "<color=#0B99B4>E</color>造成505伤害",
                            "\n云岚宗取得了最后的胜利", StartsWith("\nE：")));
    EXPECT_EQ(pb.first.ce, 505);
    EXPECT_EQ(pb.first.nick + pb.second.nick + pb.third.nick, "EBC");
    // The entrants are cleared for the next contest, so their number is kept here.
    EXPECT_EQ(pb.upCount, 4);
    EXPECT_TRUE(pb.player.empty());
}

TEST(Contest, OddCampsHaveAWinnerToo) {
    // One camp empty, powers at or below zero, and a power beyond a float. The winner's power ends
    // at 1 at least and at FLT_MAX at most.
    for (auto [pb, winner, power] : {std::tuple{ContestOf({{"A", 2, 7}}), 2, 7.0},
                                     {ContestOf({{"A", 1, 0}, {"B", 2, -5}}), 1, 1},
                                     {ContestOf({{"A", 2, 1}, {"B", 2, 1e300}, {"C", 1, 9}}), 2, FLT_MAX}}) {
        contest::Battle(pb);
        EXPECT_EQ(pb.win, winner);
        EXPECT_EQ(pb.first.ce, power);
        EXPECT_EQ(pb.third.IsInACamp(), pb.upCount == 3);
    }
}

TEST_F(Events, TheMightierOfTwoLateRolesWinsTheContestInEitherCamp) {
    for (int camp : {contest::Yun, contest::Zha}) {
        contest::FengYun pb = ContestOf({{"杜甫", camp, 2.3e12}});
        role->ce2 = 6.847e15F;
        // One camp is empty, so the newcomer is sent there. His win is therefore a win of the camp
        // that isn't camp.
        contest::SignFengYun2(pb, Me());
        // The record goes through JSON before the battle, as it does on its way to a server, and
        // both powers have to survive it.
        ASSERT_TRUE(FromJson(ToJson(pb), pb));
        contest::Battle(pb);
        EXPECT_NE(pb.win, camp);
        EXPECT_THAT(contest::Card(pb.first), HasSubstr("李白\n战力：6847.00兆"));
    }
}

TEST_F(Events, AVictorOfTheContestIsPaidAsOneThoughABeatenRoleHasHisName) {
    // Two entrants of one name, told apart by id: the role is number 1 and belongs to the winners.
    auto pb = ContestOf({{"李白", 1, 9}, {"李白", 2, 1}});
    contest::Battle(pb);
    EXPECT_THAT(contest::Claim(pb, Me()), HasSubstr("【云岚宗】获得最终"));
}

TEST_F(Events, TheContestIsFoughtAtSixAndPaidOnceADay) {
    auto pb = ContestOf({{"李白", 1, 9}, {"杜甫", 2, 1}});
    // At ten in the morning no battle is due and there is nothing to report.
    EXPECT_FALSE(contest::IsBattleDue(pb, Me()) || contest::ReportOf(pb, Me()));
    EXPECT_EQ(contest::SignRefusal(pb, Me()), "你已是 云岚宗 的一员");
    now = now.Midnight() + 18 * DateTime::Hour;
    contest::Battle(pb);
    // A player who didn't take part is paid nothing, and his look mustn't spoil the claim of the
    // others.
    EXPECT_EQ(contest::Claim(pb, Other(7)), "");
    EXPECT_THAT(contest::Claim(pb, Me()), HasSubstr("MVP"));
    EXPECT_EQ(contest::Claim(pb, Me()), "");
    EXPECT_EQ(role->rongyu, 800);

    // A player who looks on the morning after has often signed up again by then, perhaps for the other camp.
    Entrant beaten = Other(2);
    beaten.role.nickName = "杜甫";
    // His own log names the first camp although he fought for the second. The payment has to
    // follow the battle's record.
    ASSERT_EQ(beaten.role.log->ff.sign, contest::Yun);
    contest::SignFengYun2(pb, beaten);
    EXPECT_THAT(contest::Claim(pb, beaten), HasSubstr("【炸天帮】未取得"));
    pb.player.clear();

    // When nobody has signed up by the next evening, the first player who then does isn't sent to fight alone.
    pb.reset = false;
    EXPECT_FALSE(contest::IsBattleDue(pb, Me()));
    contest::SignFengYun2(pb, Me());
    // One entrant has no opponent, so even after six the battle waits for another.
    EXPECT_FALSE(contest::IsBattleDue(pb, Me()));
}
