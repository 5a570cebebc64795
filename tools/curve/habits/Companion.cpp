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

constexpr double SecondsPerFight = 4, SecondsBetweenLooks = 10 * Minute;
constexpr auto EvilGem = "690104"; // for attack, and cheap enough to fill a row of holes at once
constexpr auto BestEvilGem = "690109";

// The blessing with which no attempt can cost a level, by the enhancement from which it is needed.
constexpr std::pair<int, const char*> Aids[] = {{25, "50117"}, {20, "50118"}, {LevelLossFrom, "50102"}};

bool Won(const std::optional<Bout>& bout) {
    return bout && bout->fight.thiswin;
}

}

void Companion::Visit(double seconds) {
    if (!p) // it adds to the role's values long before it can be visited
        p.emplace(simulation.role, PartnerTables::Load(simulation.sheets.Texts()), static_cast<PartnerWorld&>(*this));
    if (simulation.role.level < gates::Partner)
        return;
    simulation.diary.NoteOpening("伙伴");
    EndClosed(*p, Game().Now());
    Sign(*p);
    if (p->pc.level >= LevelForHome)
        OldVersion(*p);
    SweepAll(*p, Chain::Copy);
    SweepAll(*p, Chain::Boss);
    SweepTower(*p);
    for (; seconds > 0; seconds -= SecondsBetweenLooks) {
        Dress();
        Advance();
        for (double fought = 0; fought < std::min(seconds, SecondsBetweenLooks); fought += SecondsPerFight)
            FightStage(*p, p->pc.autoMapBattle);
    }
    simulation.diary.BookPurses();
    Learn();
    Enhance();
    SetGems();
    BuyGems();
    if (chores::IsImmortal(simulation.role)) {
        EnhanceWithAids();
        BuyEvilGem();
    }
    simulation.diary.BookPurses();
    simulation.role.CalculateBaseAttribute();
}

void Companion::PackBag() {
    if (p)
        p->PackBag();
}

// Lets the partner fight on in every chain until it loses.
void Companion::Advance() {
    while (Won(FightStage(*p, NextStage(p->pc, Chain::Normal))))
        ;
    for (auto [chain, name] : {std::pair{Chain::Copy, "伙伴副本"}, {Chain::Boss, "伙伴BOSS"}})
        for (int stage = NextStage(p->pc, chain); Won(FightStage(*p, stage)); stage++) {
            simulation.diary.NoteOpening(name);
            simulation.diary.NoteOpening(PlaceOf(p->tables, stage)->nick, Diary::Opening::Place);
        }
    while (Won(FightFloor(*p)))
        simulation.diary.NoteOpening("灵兽塔");
}

void Companion::Dress() {
    for (auto found = p->bag.equipmentlist; const partner::Piece& piece : found)
        if (BeatsWorn(p->pc, *piece))
            UseEquipment(*p, piece);
    for (int quality = 1; quality <= BestQuality; quality++)
        Clear(*p, quality);
    for (std::size_t slot = 0; slot < MainSlots; slot++)
        while (UpStar(*p, p->pc.equipList[slot]))
            simulation.diary.NoteOpening("伙伴升星");
}

void Companion::SetGems() {
    for (std::size_t slot = 0; slot < MainSlots; slot++)
        for (int hole = 1; hole < FirstEvilHole; hole++)
            RemoveGem(*p, slot, hole);
    for (int hole = 1; hole < FirstEvilHole && p->pc.level >= LevelForHole(hole); hole++)
        for (std::size_t slot = 0; slot < MainSlots; slot++)
            if (auto gems = GemsFor(*p, hole); !gems.empty())
                SetGem(*p, slot, hole, gems.front()->id);
    for (int hole = FirstEvilHole; hole <= GemStone2::Sockets && p->pc.level >= LevelForHole(hole); hole++)
        for (std::size_t slot = 0; slot < MainSlots; slot++)
            if (!HoldsGem(p->pc.gemList[slot], hole) && Stock(EvilGem, 1)) {
                SetGem(*p, slot, hole, EvilGem);
                simulation.diary.NoteOpening("伙伴第" + numbers::Text(hole) + "孔");
            }
    // Merges the gems that are left over.
    for (int grade = 1; grade <= HighestMergeableGrade; grade++)
        MergeGem(*p, grade);
}

void Companion::Learn() {
    PlayerCopy& pc = p->pc;
    if (!Knows(pc, SwordArt) && Stock(SwordArt, 1))
        UseProp(*p, SwordArt);
    for (std::size_t slot = 0; slot < partner::SkillSlots; slot++)
        RaiseSkill(*p, slot);
    if (pc.level >= LevelForTreasure) {
        simulation.diary.NoteOpening("伙伴法宝");
        RaiseTreasure(*p);
    }
    int rank = pc.joblv;
    Promote(*p);
    if (pc.joblv > rank)
        simulation.diary.NoteOpening("伙伴官至" + p->tables.joblist[static_cast<std::size_t>(pc.joblv)].name);
    if (pc.level >= CatalogueItem(ids::JobVoucher).useLevel && pc.jobs.empty() && SelectJob(*p, Mage))
        simulation.diary.NoteOpening("伙伴转职");
    if (AdvanceRefusal(pc).empty() && Stock(ids::JobVoucher, AdvanceCost(pc))) {
        AdvanceJob(*p);
        simulation.diary.NoteOpening("伙伴进阶" + JobTitle(pc));
    }
    BuyMembership(*p, pc.vip);
}

// Enhances the pieces up to where a failure begins to cost levels.
void Companion::Enhance() {
    for (std::size_t slot = 0; slot < MainSlots && p->pc.level >= LevelToEnhance; slot++)
        while (p->pc.strongList[slot] < LevelLossFrom && Stock(ids::StrengthenStone, 1) &&
               partner::Enhance(*p, slot, "") != Attempt::Refused)
            simulation.diary.NoteOpening("伙伴强化");
}

// Enhances the pieces where a failure would cost levels, with a blessing against it. Each gets one try at a visit.
void Companion::EnhanceWithAids() {
    for (std::size_t slot = 0; slot < MainSlots; slot++) {
        int reached = p->pc.strongList[slot];
        auto aid = std::ranges::find_if(Aids, [=](const auto& one) { return reached >= one.first; });
        if (aid != std::end(Aids) && reached < HighestEnhancement && Stock(ids::StrengthenStone, 1) &&
            Stock(aid->second, 1))
            partner::Enhance(*p, slot, aid->second);
    }
}

// Buys one of the best evil gems, and puts it in place of the first weaker one.
void Companion::BuyEvilGem() {
    for (int hole = FirstEvilHole; hole <= GemStone2::Sockets && p->pc.level >= LevelForHole(hole); hole++)
        for (std::size_t slot = 0; slot < MainSlots; slot++) {
            if (p->pc.gemList[slot].Id(hole) == BestEvilGem)
                continue;
            simulation.diary.NoteSavingGoal(Purse::PartnerCoins, CatalogueItem(BestEvilGem).LSprice);
            if (!Stock(BestEvilGem, 1))
                return;
            RemoveGem(*p, slot, hole);
            SetGem(*p, slot, hole, BestEvilGem);
            return simulation.diary.NoteOpening(CatalogueItem(BestEvilGem).nick);
        }
}

// Buys gems one grade above the weakest that is set. Only a few at a visit, and with a part of his coins, since he also
// saves for the next membership.
void Companion::BuyGems() {
    constexpr float share = 0.3F;
    constexpr int most = 4;
    int last = 1;
    while (last + 1 < FirstEvilHole && p->pc.level >= LevelForHole(last + 1))
        last++;
    int weakest = CatalogueItem(p->pc.gemList[MainSlots - 1].Id(last)).LSprice;
    simulation.diary.NoteSavingGoal(Purse::PartnerCoins, MembershipOf(p->pc.vip).nextPrice);
    for (const Item2* gem : GoodsOn(*p, Shelf::Gems))
        if (gem->smallType == ConvertibleKinds[0] && gem->LSprice > weakest) {
            simulation.diary.NoteWantedPrice(Purse::PartnerCoins, gem->LSprice);
            return Buy(*p, *gem, std::min(numbers::ToInt(share * p->pc.lingshi) / gem->LSprice, most));
        }
}

bool Companion::Stock(const std::string& id, std::int64_t count) {
    if (std::int64_t lacking = count - p->bag.Count(id); lacking > 0)
        Buy(*p, CatalogueItem(id), static_cast<int>(lacking));
    return p->bag.Count(id) >= count;
}
