#include "partner/Partner.h"
#include "engine/Application.h"
#include "engine/DateTime.h"
#include "model/Calendar.h"
#include "model/World.h"
#include "partner/Enhancement.h"
#include "partner/Growth.h"
#include "partner/Pieces.h"
#include "partner/Skills.h"
#include "partner/Words.h"

namespace partner {
namespace {
// More than the usual limit, which weeks of fights without salvaging can exceed. A bag that isn't read would be lost
// with the next save.
constexpr std::size_t LongestBag = 1 << 30;
constexpr int LastUnstampedLevel = 5;
constexpr int GainLogRepaired = 6; // marks the repair in the role's mo.nbv
}

Partner::Partner(Player& role, PartnerTables tables, PartnerWorld& world)
    : role(role), tables(std::move(tables)), world(world) {
    if (pc.nick.empty())
        Init();
    MendLists();
    bag.equipmentlist = PackedList<Equipment2>::Unpack(role.equipmentLoad, LongestBag);
    std::erase_if(bag.equipmentlist, [](const Piece& piece) { return !SlotOf(*piece); });
    bag.itemlist = PackedList<Item2>::Unpack(role.bagLoad);
    UpdateATT(*this);
    pc.hp = pc.maxHp;
    StampBirth();
    RepairGainLog();
    MarkEarlyPlayer();
}

// Fills in a new partner. Other fields stay as they are: a stored role may have K coins and card days without one.
void Partner::Init() {
    const LevelRow& row = NearestRow(tables.explist, pc.level);
    pc.levelAttack = pc.levelDefence = pc.levelHP = row.points;
    pc.maxExp = row.exp;
    pc.nick = role.nickName;
    pc.nicklist += pc.nick + "_";
    pc.id = numbers::ParseInt(role.id, pc.id);
}

// Gives the partner's lists the lengths that the rules rely on.
void Partner::MendLists() {
    pc.equipList.resize(std::size(Slots));
    for (Piece& worn : pc.equipList)
        if (!worn)
            worn = std::make_shared<Equipment2>();
    pc.gemList.resize(std::size(Slots));
    pc.skilllist.resize(SkillSlots);
    pc.log.clearlist.resize(BestQuality);
    if (pc.fo.empty())
        pc.fo = DrawLuck();
}

void Partner::RepairGainLog() {
    if (std::exchange(role.mo->nbv, GainLogRepaired) == GainLogRepaired)
        return;
    for (LogPropAdd& gained : pc.logadd)
        gained.count = std::max(gained.count, bag.CountSpent(gained.nick));
}

// Marks five gift codes as redeemed for players from before them, who have already had what the codes bring.
void Partner::MarkEarlyPlayer() {
    constexpr int Codes = 5, MostRedeemed = 3;
    const auto& days = role.log->signlist;
    auto secondDay = days.size() >= 2 ? DateTime::Parse(days[1]) : std::nullopt;
    if (!secondDay || *secondDay >= DateTime(2023, 10, 29) || role.reward2.size() > MostRedeemed)
        return;
    for (int code = 1; code <= Codes; code++)
        role.reward2.push_back(Application::Setting("rewardMarker") + role.id + "SPE" + Text(code));
}

void Partner::StampBirth() {
    if (pc.level > LastUnstampedLevel && pc.log.birthtime.empty())
        pc.log.birthtime = ServerTime().Format("yyyy/MM/dd/HH:mm:ss");
}

void Partner::Refresh() {
    UpdateATT(*this);
    world.RefreshScreen();
}

void Partner::RefreshAndSave() {
    Refresh();
    Game().Autosave(std::exchange(uploadDue, false));
}

void Partner::PackBag() {
    role.equipmentLoad = pieces.Pack(bag.equipmentlist);
    role.bagLoad = stacks.Pack(bag.itemlist);
}

bool Partner::Refuses(const std::string& reason) const {
    if (!reason.empty())
        world.ShowTip(reason);
    return !reason.empty();
}

void Partner::FollowRoleName() {
    // `nicklist` is '_', then the first name and each one that the player gave, all followed by '_'. No name holds one.
    if (std::ranges::count(pc.nicklist, '_') <= 2)
        pc.nick = role.nickName;
}

void Partner::Rename(const std::string& name) {
    pc.nick = name;
    pc.nicklist += name + "_";
}

}
