/*
 * Runs the island's page, from reading the record to the prize and the replay of the fight.
 * StartFight reads, fights against the siege just read, writes the result and pays only when the
 * write succeeded. While writing it leaves a note on the role, which Pay removes; a note still
 * there at the next Read means that the answer was lost, and Read settles it. `siege` is renewed
 * by each successful read, and the rule, the fight and the display all use it.
 */
#include "online_events/NiHongDao.h"
#include "battle/Fighters.h"
#include "engine/Numbers.h"
#include "partner/Words.h"
#include "partner/panels/Page.h"
#include "partner/panels/StartBattle2.h"
#include "server/Unanswered.h"

using namespace island;
using partner::StartBattle2;
using partner::The;
using partner::ThePartner;

namespace {
constexpr auto FightNote = "island"; // its text: the day's tag, a space and the number of prizes
const Registered<NiHongDao> registered{"NiHongDao"};

std::string DayOf(const std::string& note) {
    return note.substr(0, note.find(' '));
}
}

void NiHongDao::Start() {
    OnClick("Attack", [this] { Enqueue(StartFight()); });
}

Task NiHongDao::Fetch() {
    // After a false answer the player has already been told something, so maintenance isn't
    // brought up on top.
    if (co_await Read())
        monster.Allows(Maintenance);
}

TaskOf<bool> NiHongDao::Read() {
    if (!co_await monster.Read())
        co_return false;
    siege = SiegeOf(*monster, ThePartner().pc.level);
    Entrant me = Entrant::Current();
    auto note = unanswered::FindNote(me.role, FightNote);
    // A note from an earlier month counts as fought, since the record no longer can tell. One from
    // this month is paid only if the record has that day; otherwise it is dropped, unless it is
    // today's.
    bool unpaid = note && MayHaveFought(*monster, me, DayOf(*note));
    if (unpaid)
        TellAsPartner("上次的战斗已经记上，" + Pay(*note));
    else if (note && DayOf(*note) != me.DayTag()) // today's may still arrive
        unanswered::RemoveNote(me.role, FightNote);
    co_return !unpaid;
}

void NiHongDao::Fill() {
    Entrant me = Entrant::Current();
    Foe foe = siege.Enemy();
    Condition level = OpenTo(me);
    level.text = "角色" + level.text;
    // Without a record the role counts as not having fought, and `siege` may still be the empty
    // one, which shows the pirates.
    ShowConditions({level, {"今日尚未出战", !monster || !FoughtToday(*monster, me)}});
    At("Figure").SetSprite(PortraitOf(foe.name));
    SetText("Nick", "<color=white>" + foe.name + "</color>");
    SetText("Introduce", foe.introduce);
    At("Progress").SetFill(siege.BarFill());
    SetText("Progress/Text", monster ? siege.Progress() : "");
    SetText("Prize", "每天由角色出战一次，每10点伤害得1个" + partner::GetQualityColor(partner::CatalogueItem(PrizeId)) +
                         "，最多10000个；敌人倒下后也照常");
}

Task NiHongDao::StartFight() {
    if (The<StartBattle2>().IsInterrupted())
        co_return TellAsPartner("正在战斗中，请稍后再来");
    if (!co_await Read())
        co_return;
    // Even when the rule is applied to a newer record, it judges by the siege of the last read,
    // the one the fight is fought against.
    auto rule = [this](const NiHongBOSS& record, const Entrant& me) { return AttackRefusal(record, me, siege); };
    if (!monster.Allows(rule))
        co_return;
    Assault assault = Fight(*Player::current, siege);
    std::string note;
    // The note is written along with the entry, before the outcome of the write is known. If the
    // write fails, it stays for Read to settle.
    auto book = [&](NiHongBOSS& fresh, const Entrant& me) {
        UpdatePlayeyNiHong(fresh, me, assault.damage);
        note = me.DayTag() + " " + numbers::Text(PrizeCount(assault.damage));
        unanswered::Note(me.role, FightNote, note);
    };
    if (!co_await monster.Write(rule, book))
        co_return;
    std::string prize = Pay(note);
    // The prize has to join the log before the fight is moved into the replay.
    assault.fight.log.push_back(prize);
    node.Hide();
    The<StartBattle2>().Interrupt(ShowLog(siege.Enemy(), std::move(assault.fight)));
    TellAsPartner(prize);
}

std::string NiHongDao::Pay(const std::string& note) {
    unanswered::RemoveNote(*Player::current, FightNote);
    LogSetting& log = *Player::current->log;
    // The day comes from the note, not from the clock, so a late payment marks the day of the
    // fight and leaves today's fight open. That happens even when the count is 0 and no item is
    // added.
    log.activelist.push_back(DayOf(note));
    log.NHCount++;
    int count = numbers::ParseInt(note.substr(note.find(' ') + 1));
    if (count > 0)
        ThePartner().bag.AddItem(PrizeId, count);
    ThePartner().uploadDue = true;
    ThePartner().RefreshAndSave();
    return Red("获得" + numbers::Text(count) + "个" + partner::GetQualityColor(partner::CatalogueItem(PrizeId)));
}

// The foe and the fight are taken by value because this coroutine goes on after the caller's
// temporaries are gone.
Task NiHongDao::ShowLog(Foe foe, FightLog fight) {
    constexpr double TimeToRead = 3;
    StartBattle2& battle = The<StartBattle2>();
    battle.monster = {};
    battle.monster.nick = foe.name;
    battle.monster.level = foe.level;
    battle.monster.maxHp = numbers::ToFloat(foe.maxLife);
    FightView& view = battle.View();
    view.SetPlace("Land/sea/泥洪岛", "泥洪岛");
    view.Begin(RoleSide(*Player::current), {foe.Title(), foe.maxLife, PortraitOf(foe.name)});
    // Begin gets only the full life, but the boss may start with less.
    view.ShowLife(Fighter::Enemy, foe.life);
    view.ShowRollTip("\n你遇到了" + foe.Title());
    co_await view.PlayBack(std::move(fight));
    co_await Seconds(TimeToRead);
}
