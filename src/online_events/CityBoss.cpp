/*
 * Runs the panel of the weekly boss: it reads the shared record, shows boss and ranking, and sends
 * the role's daily attack. An attack is worked out locally, booked through the record's Write, and
 * only then paid, saved and played. A note in the role's data covers the time between booking and
 * answer, so that Fetch or the next attack can settle a booking whose answer never came. Payment
 * must therefore follow the booking, and the note must go once the result is known.
 */
#include "online_events/CityBoss.h"
#include "engine/Numbers.h"
#include "model/BlackMarket.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include "online_events/AssaultWindow.h"
#include "server/Unanswered.h"
#include "shell/StandingsView.h"
#include "shop/Shop.h"

using namespace city_boss;

namespace {
constexpr auto AttackNote = "city"; // with the number of its day
const Registered<CityBoss> registered{"CityBoss"};
}

void CityBoss::Start() {
    OnClick("Fight", [this] { StartFight(); });
    OnClick("Shop", OpenBlackMarket);
    OnClick("Rank", [this] { Enqueue(Refresh()); });
}

Task CityBoss::Refresh() {
    if (MayLook(Entrant::Current()).met && co_await cwb.Read(Maintenance))
        Game().ShowRollTip(RankRefreshed);
}

Task CityBoss::Fetch() {
    if (MayLook(Entrant::Current()).met && co_await cwb.Read(Maintenance))
        PayUnanswered();
}

void CityBoss::PayUnanswered() {
    Entrant me = Entrant::Current();
    auto note = unanswered::FindNote(me.role, AttackNote);
    if (!note)
        return;
    int day = numbers::ParseInt(*note);
    // An earlier week counts as booked, because its entries can no longer be looked up.
    bool booked = MayHaveAttacked(*cwb, me, day);
    if (booked || day < DayNumber()) // today's may still arrive
        unanswered::RemoveNote(me.role, AttackNote);
    if (!booked)
        return;
    // The lost attack is fought anew to get its rounds and hit for Pay. The record is not touched,
    // since it already holds the first one.
    Game().ShowTipALL("上次的攻打已经记上，" + Pay(me.role, Fight(me.role, GetMonster(*cwb, cwb->lv))));
    Game().SaveGame(true);
}

void CityBoss::Fill() {
    Entrant me = Entrant::Current();
    ShowAttack("Fight", pressed, AttackConditions(me), cwb ? NextAttack(*cwb, me) : "");
    SetText("Rule", "每天可以攻打1次，按你的战力可得<color=yellow>" +
                        ConvertNum2(GetKB(me.role.ce2) * me.role.GetVIPMB()) + "魔币</color>；每周一换一个BOSS");
    if (!cwb)
        return;
    Foe boss = GetMonster(*cwb, cwb->lv);
    // Defeat comes before today's attack, so a role that struck the last blow also reads that the
    // boss is beaten.
    ShowBoss(boss, boss.life <= 0 ? "已经被击败" : AttackedToday(*cwb, me) ? "今天已经攻打过" : "正在攻城");
    node.GetBelow<StandingsView>()->Set(Rank(*cwb, me));
}

void CityBoss::StartFight() {
    Entrant me = Entrant::Current();
    if (!LevelAtLeast(me, 255).met)
        Game().ShowRollTip("255级才可参与");
    // Unmet conditions set `pressed` without queueing an attack, because `||` stops there.
    pressed = !AllMet(AttackConditions(me)) || Enqueue(WaitOV());
    Fill();
}

Task CityBoss::WaitOV() {
    if (!co_await cwb.Read(AttackRefusal))
        co_return;
    // An older note must be settled first, since the booking below writes a note under the same
    // key.
    PayUnanswered();
    Player& role = *Player::current;
    Foe boss = GetMonster(*cwb, WeekNumber());
    Attack attack = Fight(role, boss);
    bool kill = false;
    auto book = [&](CityWolrdBoss& fresh, const Entrant& me) {
        kill = ApplyAttack(fresh, me, attack);
        // Noted while the booking is being prepared. If Write then fails, the note stays behind
        // and PayUnanswered checks later whether the attack arrived.
        unanswered::Note(role, AttackNote, numbers::Text(DayNumber()));
    };
    if (!co_await cwb.Write(AttackRefusal, book))
        co_return;
    // The note goes before the save below, so the saved role holds the payment and no note. With
    // the note still there, the next read would pay the same attack again.
    unanswered::RemoveNote(role, AttackNote);
    attack.Summarize(attack.damage, boss, kill);
    attack.fight.log.push_back(Pay(role, attack));
    Game().SaveGame(true);
    AssaultWindow::PlayFight("NewLog", "Land/war/外城", boss, std::move(attack.fight),
                             {"----", "每天可以攻打1次", "每次攻打都会根据输出发放相应的魔币",
                              "输出只和战力有关，战力越高输出越高",
                              "魔币可在<color=orange>商城》黑市</color>中购买稀有道具"});
}

void CityBoss::OpenBlackMarket() {
    Game().SelectDownFuction("Shop");
    OnCanvas("Shop").Get<Shop>()->OpenShop(ShopTab::CityShop);
    Game().ShowTip(
        "黑市使用<color=yellow>魔币</color>进行交易\n无论价格高低，一周只能买<color=yellow>30个</color>商品\n"
        "每周日签到重置30次\n最多可累" +
        GetNumShift(*Player::current));
}
