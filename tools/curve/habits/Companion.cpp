#include "Companion.h"
#include "Chores.h"
#include "engine/Numbers.h"
#include "model/Gates.h"
#include "partner/Enhancement.h"
#include "partner/Gems.h"
#include "partner/Goods.h"
#include "partner/Growth.h"
#include "partner/ItemUse2.h"
#include "partner/PieceActions.h"
#include "partner/Pieces.h"
#include "partner/Seclusion.h"
#include "partner/Skills.h"
#include "partner/Stages2.h"
#include "partner/Standing.h"
#include "partner/Tower.h"

using namespace partner;

namespace {

constexpr double SecondsAFight = 4, SecondsBetweenLooks = 10 * Minute;
constexpr auto EvilGem = "690104"; // for attack, of a grade that he can fill a row of holes with at once
constexpr auto BestEvilGem = "690109";

// What keeps a failure from costing a level, from that enhancement on.
constexpr std::pair<int, const char*> Aids[] = {{25, "50117"}, {20, "50118"}, {FirstRisky, "50102"}};

bool Won(const std::optional<Bout>& bout) {
    return bout && bout->fight.thiswin;
}

}

void Companion::Visit(double seconds) {
    if (!p) // it adds to the role's values long before it can be visited
        p.emplace(life.role, PartnerTables::Load(life.sheets.Texts()), static_cast<PartnerWorld&>(*this));
    if (life.role.level < gates::Partner)
        return;
    life.diary.Opens("伙伴");
    EndClosed(*p, Game().Now());
    Sign(*p);
    if (p->pc.level >= HomeLevel)
        OldVersion(*p);
    SweepAll(*p, Chain::Copy);
    SweepAll(*p, Chain::Boss);
    SweepTower(*p);
    for (; seconds > 0; seconds -= SecondsBetweenLooks) {
        Dress();
        Advance();
        for (double fought = 0; fought < std::min(seconds, SecondsBetweenLooks); fought += SecondsAFight)
            FightStage(*p, p->pc.autoMapBattle);
    }
    life.diary.Count();
    Learn();
    Enhance();
    SetGems();
    BuyGems();
    if (chores::IsImmortal(life.role)) {
        EnhanceWithAids();
        BuyEvilGem();
    }
    life.diary.Count();
    life.role.CalculateBaseAttribute();
}

void Companion::PackBag() {
    if (p)
        p->PackBag();
}

// On every chain as far as it wins.
void Companion::Advance() {
    while (Won(FightStage(*p, NextStage(p->pc, Chain::Normal))))
        ;
    for (auto [chain, name] : {std::pair{Chain::Copy, "伙伴副本"}, {Chain::Boss, "伙伴BOSS"}})
        for (int stage = NextStage(p->pc, chain); Won(FightStage(*p, stage)); stage++) {
            life.diary.Opens(name);
            life.diary.Opens(PlaceOf(p->tables, stage)->nick, Diary::Opening::Place);
        }
    while (Won(FightFloor(*p)))
        life.diary.Opens("灵兽塔");
}

void Companion::Dress() {
    for (auto found = p->bag.equipmentlist; const partner::Piece& piece : found)
        if (BeatsWorn(p->pc, *piece))
            UseEquipment(*p, piece);
    for (int quality = 1; quality <= BestQuality; quality++)
        Clear(*p, quality);
    for (std::size_t slot = 0; slot < MainSlots; slot++)
        while (UpStar(*p, p->pc.equipList[slot]))
            life.diary.Opens("伙伴升星");
}

void Companion::SetGems() {
    for (std::size_t slot = 0; slot < MainSlots; slot++)
        for (int hole = 1; hole < FirstEvilHole; hole++)
            RemoveGem(*p, slot, hole);
    for (int hole = 1; hole < FirstEvilHole && p->pc.level >= HoleLevel(hole); hole++)
        for (std::size_t slot = 0; slot < MainSlots; slot++)
            if (auto gems = GemsFor(*p, hole); !gems.empty())
                SetGem(*p, slot, hole, gems.front()->id);
    for (int hole = FirstEvilHole; hole <= GemStone2::Sockets && p->pc.level >= HoleLevel(hole); hole++)
        for (std::size_t slot = 0; slot < MainSlots; slot++)
            if (!HoldsGem(p->pc.gemList[slot], hole) && Stock(EvilGem, 1)) {
                SetGem(*p, slot, hole, EvilGem);
                life.diary.Opens("伙伴第" + numbers::Text(hole) + "孔");
            }
    // What is left over.
    for (int grade = 1; grade <= LastMergedGrade; grade++)
        MergeGem(*p, grade);
}

void Companion::Learn() {
    PlayerCopy& pc = p->pc;
    if (!Knows(pc, SwordArt) && Stock(SwordArt, 1))
        UseProp(*p, SwordArt);
    for (std::size_t slot = 0; slot < partner::SkillSlots; slot++)
        RaiseSkill(*p, slot);
    if (pc.level >= TreasureLevel) {
        life.diary.Opens("伙伴法宝");
        RaiseTreasure(*p);
    }
    int rank = pc.joblv;
    Promote(*p);
    if (pc.joblv > rank)
        life.diary.Opens("伙伴官至" + p->tables.joblist[static_cast<std::size_t>(pc.joblv)].name);
    if (pc.level >= Catalogued(ids::JobVoucher).useLevel && pc.jobs.empty() && SelectJob(*p, Mage))
        life.diary.Opens("伙伴转职");
    if (AdvanceRefusal(pc).empty() && Stock(ids::JobVoucher, AdvanceCost(pc))) {
        AdvanceJob(*p);
        life.diary.Opens("伙伴进阶" + JobTitle(pc));
    }
    BuyMembership(*p, pc.vip);
}

// As far as a failure costs nothing.
void Companion::Enhance() {
    for (std::size_t slot = 0; slot < MainSlots && p->pc.level >= EnhanceLevel; slot++)
        while (p->pc.strongList[slot] < FirstRisky && Stock(ids::StrengthenStone, 1) &&
               partner::Enhance(*p, slot, "") != Attempt::Refused)
            life.diary.Opens("伙伴强化");
}

// One try on each piece at a visit.
void Companion::EnhanceWithAids() {
    for (std::size_t slot = 0; slot < MainSlots; slot++) {
        int reached = p->pc.strongList[slot];
        auto aid = std::ranges::find_if(Aids, [=](const auto& one) { return reached >= one.first; });
        if (aid != std::end(Aids) && reached < MostEnhanced && Stock(ids::StrengthenStone, 1) && Stock(aid->second, 1))
            partner::Enhance(*p, slot, aid->second);
    }
}

// In place of the first that is weaker.
void Companion::BuyEvilGem() {
    for (int hole = FirstEvilHole; hole <= GemStone2::Sockets && p->pc.level >= HoleLevel(hole); hole++)
        for (std::size_t slot = 0; slot < MainSlots; slot++) {
            if (p->pc.gemList[slot].Id(hole) == BestEvilGem)
                continue;
            life.diary.SavesFor(Purse::PartnerCoins, Catalogued(BestEvilGem).LSprice);
            if (!Stock(BestEvilGem, 1))
                return;
            RemoveGem(*p, slot, hole);
            SetGem(*p, slot, hole, BestEvilGem);
            return life.diary.Opens(Catalogued(BestEvilGem).nick);
        }
}

// Of the grade above the weakest gem that is set, a few at a visit, with a part of his coins: he saves for the next
// membership too.
void Companion::BuyGems() {
    constexpr float share = 0.3F;
    constexpr int most = 4;
    int last = 1;
    while (last + 1 < FirstEvilHole && p->pc.level >= HoleLevel(last + 1))
        last++;
    int weakest = Catalogued(p->pc.gemList[MainSlots - 1].Id(last)).LSprice;
    life.diary.SavesFor(Purse::PartnerCoins, MembershipOf(p->pc.vip).nextPrice);
    for (const Item2* gem : GoodsOn(*p, Shelf::Gems))
        if (gem->smallType == ConvertibleKinds[0] && gem->LSprice > weakest) {
            life.diary.Lacks(Purse::PartnerCoins, gem->LSprice);
            return Buy(*p, *gem, std::min(numbers::ToInt(share * p->pc.lingshi) / gem->LSprice, most));
        }
}

bool Companion::Stock(const std::string& id, std::int64_t count) {
    if (std::int64_t lacking = count - p->bag.Count(id); lacking > 0)
        Buy(*p, Catalogued(id), static_cast<int>(lacking));
    return p->bag.Count(id) >= count;
}
