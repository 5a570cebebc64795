/*
 * Works out the island's daily fight from a record that the caller has read, and never goes to the
 * server itself. SiegeOf sums the record's fights into a Siege, whose total decides whether
 * pirates or the boss stand on the island. AttackRefusal has to pass before Fight, which rolls the
 * blows against that enemy and changes neither the siege nor the record. UpdatePlayeyNiHong then
 * books the damage, and PrizeCount turns the same damage into prizes.
 */
#include "online_events/Island.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/RecordCode.h"
#include "model/NumberFormat.h"
#include <algorithm>
#include <limits>

namespace island {

RECORD_CODE(NiHongPlayer)
RECORD_CODE(NiHongBOSS)

namespace {

constexpr int PirateLife = 5, Level = 10;

using Texts = std::vector<std::string>;

std::string Number(double number) {
    return partner::ConvertNum2(numbers::ToFloat(number));
}

// All digits, as long as 64 bits hold them.
std::string PirateCount(double felled) {
    // The largest 64-bit value is taken as a sign that the number didn't fit, so it is shown in
    // the short form instead.
    std::int64_t whole = numbers::ToLong(felled);
    return whole < std::numeric_limits<std::int64_t>::max() ? numbers::Text(whole) : ::ConvertNum2(felled);
}

std::string Arm(const char* name) {
    return std::string("<size=42><color=red>") + name + "</color></size>";
}

Texts BlowsAtTheBoss() {
    return {"使用" + Arm("三八式步枪") + "击中",
            "使用" + Arm("木柄手榴弹") + "对",
            "使用" + Arm("雪枫刀") + "对",
            "使用" + Arm("大刀") + "对",
            "使用" + Arm("刺刀") + "对",
            "埋下的" + Arm("地雷") + "爆炸对",
            "掏出" + Arm("意大利炮")};
}

Texts BlowsAtPirates() {
    constexpr const char* Arts[] = {"六脉神剑",   "玄铁剑法", "太极剑法",     "追魂夺命连环剑", "苗家剑",  "辟邪剑法",
                                    "玉女素心剑", "全真剑法", "九阴真经剑法", "万剑归宗",       "独狐九剑"};
    Texts blows = {"拿起" + Arm("三八式步枪"), "拿起" + Arm("木柄手榴弹") + "扔向倭寇群共计",
                   "埋下的" + Arm("地雷") + "爆炸", "掏出" + Arm("意大利炮")};
    // Each blade uses the first so many arts, so no count may exceed the 11 in Arts. This adds 10
    // + 9 + 11 = 30 lines to the four above.
    for (auto [blade, arts] : {std::pair{"雪枫刀", 10}, {"大刀", 9}, {"刺刀", 11}})
        for (int art = 0; art < arts; art++)
            blows.push_back("拔出腰间的" + Arm(blade) + "使出<color=orange>" + Arts[art] + "</color>");
    return blows;
}

}

Foe Siege::Enemy() const {
    if (!BossHasCome())
        return {"倭寇",
                "来自泥洪岛的海盗，他们从13世纪开始就经常在Z国沿海地区进行掠夺和破坏。在泥洪岛战国时期，"
                "一些失业的武士和浪人成为了倭寇，他们袭击Z国和东南亚国家的沿海地区，造成了很大的破坏和影响。",
                Level, PirateLife, PirateLife};
    // The boss's life also loses what was dealt to the pirates before it came: with a maxLife of
    // 100,000,000 and a total of 30,000,000 it stands at 70,000,000.
    auto life = static_cast<double>(maxLife);
    return {
        "哥斯拉",
        "它是一种类似蜥蜴站立状态的动物，体型庞大，拥有强大的物理攻击和原子能能力，可以在原子反应中释放出巨大的能量。"
        "哥斯拉通常被认为是泥洪岛排放核污染水到海中诞生的怪兽之一。",
        Level, life, std::max(life - static_cast<double>(total), 0.0)};
}

std::string Siege::Progress() const {
    return BossHasCome() ? Number(Enemy().life) + "/" + Number(Enemy().maxLife)
                         : "已击杀倭寇" + numbers::Text(total / PirateLife) + "只";
}

float Siege::BarFill() const {
    // Before the boss comes the bar fills up, 10,000,000 of 25,000,000 giving 0.4; afterwards it
    // shows the boss's remaining life and shrinks.
    if (!BossHasCome())
        return static_cast<float>(total) / BossFrom;
    // A record without a maxhp would otherwise lead to a division by zero.
    return maxLife > 0 ? numbers::ToFloat(Enemy().life / Enemy().maxLife) : 0;
}

Siege SiegeOf(const NiHongBOSS& record, int partnerLevel) {
    constexpr std::int64_t CapPerHundredLevels = 700'000;
    // With a cap of 0 a partner below level 100 would see nobody's fights.
    std::int64_t cap = std::max(partnerLevel / 100, 1) * CapPerHundredLevels;
    Siege siege{.maxLife = record.maxhp};
    // At partner level 350 the cap is 3 * 700,000 = 2,100,000, so a fight of 5,000,000 counts as
    // 2,100,000, and twelve such fights bring the boss. The lower bound keeps a negative entry
    // from giving the boss more life than its maximum.
    for (const NiHongPlayer& entry : record.player)
        siege.total += std::clamp<std::int64_t>(entry.Whit, 0, cap);
    return siege;
}

Condition OpenTo(const Entrant& me) {
    return LevelAtLeast(me, 120);
}

bool FoughtToday(const NiHongBOSS& record, const Entrant& me) {
    return MayHaveFought(record, me, me.DayTag());
}

bool MayHaveFought(const NiHongBOSS& record, const Entrant& me, const std::string& day) {
    const NiHongPlayer* own = FindIn(record.player, me.id, &NiHongPlayer::id);
    // The dash after the month matters: without it, month 1 would also match months 10 to 12.
    return !day.starts_with(me.now.Format("-yyyy-M-")) || (own && Has(own->time, day));
}

std::string Maintenance(const NiHongBOSS& record, const Entrant&) {
    return record.erro ? InMaintenanceBriefly : "";
}

std::string AttackRefusal(const NiHongBOSS& record, const Entrant& me, const Siege& siege) {
    if (record.erro)
        return Maintenance(record, me);
    if (FoughtToday(record, me))
        return "今日已参与过战斗，需要休整";
    // The role's own list is asked as well, because payment adds the day there. A paid fight thus
    // blocks another one even if the record has no entry for it.
    if (Has(me.role.log->activelist, me.DayTag()))
        return "已经参与过";
    if (!OpenTo(me).met)
        return "120级开放泥洪岛";
    // The boss can still be fought after it has fallen, or the first hundred players would leave the others without
    // prizes for the whole month.
    return siege.maxLife > 0 ? "" : "泥洪岛上已经没有敌人，请下个月再来";
}

Assault Fight(const Player& role, const Siege& siege) {
    static const Texts skillstr = BlowsAtTheBoss(), skillstr2 = BlowsAtPirates();
    Foe foe = siege.Enemy();
    Assault assault;
    double life = role.maxHp2;
    while (true) {
        // A fight of full length deals 0.9 to 1.2 times ce2 in all, whatever MostRounds is. Each
        // blow is cut to a whole number before it is added to the damage.
        double dealt = role.ce2 / Assault::MostRounds * Random::Real(0.9F, 1.2F);
        assault.damage += static_cast<double>(numbers::ToLong(dealt));
        if (siege.BossHasCome())
            assault.Tell("你" + Random::OneOf(skillstr) + foe.name + "造成了<color=red>" + Number(dealt) +
                             "</color>点伤害",
                         {Fighter::Enemy, foe.life - assault.damage, dealt});
        else
            assault.Tell("你" + Random::OneOf(skillstr2) + "消灭了" + PirateCount(dealt / PirateLife) + "只倭寇",
                         {Fighter::Enemy, PirateLife, dealt});
        // The role strikes first and the last round gets no answer, so even a role that falls at
        // once has dealt one blow.
        if (++assault.rounds == Assault::MostRounds)
            return assault;

        // The boss takes about 3% of the role's full life each time, enough to fell it after some
        // 30 to 37 answers; pirates take 2% at most.
        double taken = role.maxHp2 * (siege.BossHasCome() ? Random::Real(0.027F, 0.033F) : Random::Real(0.005F, 0.02F));
        life -= taken;
        assault.Tell(foe.name + "对你造成了<color=green>" + Number(taken) + "</color>点伤害",
                     {Fighter::Role, life, taken});
        if (life < 1)
            return assault;
    }
}

// Whit is replaced, not added to, so a player counts with one fight however many days `time`
// holds. The day is appended without a look for duplicates, so AttackRefusal must have passed on
// this record.
void UpdatePlayeyNiHong(NiHongBOSS& record, const Entrant& me, double damage) {
    NiHongPlayer& own = FindOrAdd(record.player, me.id, &NiHongPlayer::id);
    own.lv = numbers::ToInt(me.role.level);
    own.nick = me.role.nickName;
    own.server = me.area;
    own.Whit = numbers::ToLong(damage);
    own.time.push_back(me.DayTag());
}

// Counts the full damage, without the cap of SiegeOf: 12,340 gives 1,234 prizes, and from 100,000
// on it stays at 10,000.
int PrizeCount(double damage) {
    return std::clamp(numbers::ToInt(damage / 10), 0, 10'000);
}

}
