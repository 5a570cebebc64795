/*
 * Carries out what happens to a piece after it is made: it drops, is worn, sold, cleared out,
 * reforged or given a star. Actions that can be refused check first and change nothing when they
 * refuse, since the bag's AddItem relies on its caller to have counted the items. Pieces are
 * shared pointers, and the bag and the worn list are searched for the very same object, not for an
 * equal one. LootPiece leaves refreshing and saving to its caller, while the player's own actions
 * end with RefreshAndSave.
 */
#include "partner/PieceActions.h"
#include "engine/Lists.h"
#include "partner/Growth.h"
#include "partner/Pieces.h"
#include "partner/Words.h"

namespace partner {
namespace {

constexpr int HighestDropAbove = 100; // how many levels a drop can be above the partner
constexpr int StarLevel = 200;        // that both partner and piece need for stars

// The price at which the piece is sold, in K coins.
int Worth(const Equipment2& piece) {
    return piece.level * piece.quality;
}

// Clear and CountToClear share this test, so the number counted is the number sold. Locked pieces
// stay.
auto ClearedWith(int quality) {
    return [quality](const Piece& piece) { return piece->quality == quality && !piece->lockItem; };
}

int StarStonesIn(const Equipment2& piece) {
    if (piece.quality != BestQuality)
        return 0;
    // Dividing by 98 instead of 100 makes the yield rise a little early at high levels: 300 gives
    // 3 - 1 = 2, and 490 already gives 5 - 1 = 4. Below level 200 the formula would give 0 or
    // less, hence the fixed 1.
    return piece.level < StarLevel ? 1 : piece.level / 98 - 1;
}

std::string StonesFound(std::int64_t stones) {
    return "红色装备额外获得" + Text(stones) + "个<color=#3DFF00>升星石</color>";
}

bool IsWorn(const PlayerCopy& pc, const Piece& piece) {
    return Has(pc.equipList, piece);
}

// The price of reforging, in reforge stones: none below level 200, and one more for each hundred levels.
int ReforgeCost(const PlayerCopy& pc) {
    // Division rounds toward zero, so levels 1 to 99 also give 0. Level 350 gives 250 / 100 = 2.
    return (pc.level - 100) / 100;
}

// The level of a reforged piece. It is ten higher when the partner is near the end of a hundred levels: from 280 to
// 299, 370 to 399, and so on to 910 to 999.
int ReforgedLevel(const PlayerCopy& pc) {
    int hundreds = pc.level / 100;
    bool late = hundreds >= 2 && hundreds <= 9 && pc.level % 100 >= 100 - 10 * hundreds;
    // Level 250 gives 10 * (25 + 1) = 260. Level 285 is late, since 85 >= 80, and gives 10 * (28 +
    // 1 + 1) = 300.
    return 10 * (pc.level / 10 + ReforgeCost(pc) + (late ? 1 : 0));
}

// Reports the first reason that applies, or "" when the piece can be reforged.
std::string ReforgeRefusal(const Partner& p, const Equipment2& piece) {
    int cost = ReforgeCost(p.pc);
    if (piece.lockItem)
        return "此装备已经上锁，无法重铸";
    if (piece.level < 60)
        return "60级以上的装备可重铸，重铸后装备的等级会比角色等级高一个等级，"
               "这个等级和重铸后的装备拥有的穿戴等级降低的词条有关";
    // One stone more than the price must be held, so even a free reforging needs one in the bag.
    if (std::int64_t held = p.bag.Count(ids::ReforgeStone); held <= cost)
        return "重铸需要" + Text(cost) + "个重铸石，装备每100级增加1个消耗\n背包里还要多留1个：" +
               Red(Text(held) + "/" + Text(cost + 1)) + "\n伙伴180级起，洞府》灵石商店里有";
    // At partner level 320 the price is 2, so the piece must be of level 340 or above.
    if (piece.level - 10 * cost < p.pc.level)
        return "被重铸的装备至少要超过角色等级" + Text(10 * cost) + "级";
    // Reforge uses the new piece without a null check, and this lookup is what guarantees that
    // there is one.
    return RowAt(p.tables.equiplist, ReforgedLevel(p.pc) / 10) ? "" : AtTheTop;
}

}

DroppedPiece LootPiece(Partner& p, const Monster2& monster, const std::string& made) {
    int highest = 10 * (static_cast<int>(p.tables.equiplist.size()) - 1);
    // The lowest of three limits, rounded down to a full ten because the table has one row for
    // every ten levels. A monster of level 437 and a partner of level 312 give 412, thus 410. The
    // table must not be empty, or no piece can be made.
    int level = std::min({monster.level, p.pc.level + HighestDropAbove, highest}) / 10 * 10;
    Piece piece = CreatEquipment(p, made, level);
    if (p.pc.log.clearlist[piece->quality - 1])
        return {piece, Worth(*piece)};
    p.bag.equipmentlist.push_back(piece);
    return {piece};
}

bool BeatsWorn(const PlayerCopy& pc, const Equipment2& piece) {
    // An empty slot holds a blank piece rather than null, so it can be compared like any other.
    // The piece must belong to a slot, or value() throws.
    return piece.ce > pc.equipList[SlotOf(piece).value()]->ce;
}

bool MayWear(const PlayerCopy& pc, const Equipment2& piece) {
    // A piece of level 300 with a reduction of 20 can be worn from level 280.
    return pc.level >= piece.level - piece.lvReduce;
}

bool UseEquipment(Partner& p, Piece piece) {
    if (!p.bag.Holds(piece))
        return false;
    if (!MayWear(p.pc, *piece)) {
        p.world.ShowTip("角色需要" + Text(piece->level) + "才能穿戴此装备");
        return false;
    }
    std::erase(p.bag.equipmentlist, piece);
    Piece before = std::exchange(p.pc.equipList[SlotOf(*piece).value()], piece);
    // The blank piece of an empty slot has no name and must not end up in the bag.
    if (!before->nick.empty()) {
        p.bag.equipmentlist.push_back(before);
        p.world.AddChat("已将替换下来的" + GetQualityColor(*before) + "放至背包");
    }
    p.RefreshAndSave();
    return true;
}

bool SellEquipment(Partner& p, Piece piece) {
    if (p.Refuses(!p.bag.Holds(piece) ? "不存在的装备" : piece->lockItem ? "此装备已经上锁，无法出售" : ""))
        return false;
    // The parameter keeps the piece alive for the price and the messages below.
    std::erase(p.bag.equipmentlist, piece);
    AddLingshi(p.pc, static_cast<float>(Worth(*piece)));
    std::string told = GetQualityColor(*piece) + "已经被回收，获得" + Text(Worth(*piece)) + "K币";
    if (int stones = StarStonesIn(*piece); stones > 0) {
        p.bag.AddItem(ids::StarStone, stones);
        told += "，" + StonesFound(stones);
    }
    p.world.ShowToast(told);
    p.RefreshAndSave();
    return true;
}

void Clear(Partner& p, int quality) {
    auto goes = ClearedWith(quality);
    std::int64_t count = 0, coins = 0, stones = 0;
    // The totals must be taken before the pieces are erased. Adding them up also means one payment
    // and one save, however many pieces go.
    for (const Piece& piece : p.bag.equipmentlist)
        if (goes(piece)) {
            count++;
            coins += Worth(*piece);
            stones += StarStonesIn(*piece);
        }
    std::erase_if(p.bag.equipmentlist, goes);
    if (stones > 0) {
        p.bag.AddItem(ids::StarStone, stones);
        p.world.ShowToast(StonesFound(stones));
    }
    AddLingshi(p.pc, static_cast<float>(coins));
    p.world.ShowToast("共回收" + Text(count) + "件装备，获得K币*" + Text(coins));
    p.RefreshAndSave();
}

std::ptrdiff_t CountToClear(const Partner& p, int quality) {
    return std::ranges::count_if(p.bag.equipmentlist, ClearedWith(quality));
}

// Quality runs from 1 to 5 and is used less 1 as an index. The choice affects later drops in
// LootPiece; pieces already in the bag stay.
void SetClearEquipment(Partner& p, int quality, bool automatic) {
    constexpr const char* Colors[] = {"绿色", "蓝色", "紫色", "黄色", "红色"};
    p.pc.log.clearlist[quality - 1] = automatic;
    p.world.ShowToast(std::string(automatic ? "设置成功，系统将" : "取消成功，系统将不") + "会自动分解所有" +
                      Colors[quality - 1] + "品质的装备");
    p.RefreshAndSave();
}

bool Reforge(Partner& p, Piece piece) {
    if (!p.bag.Holds(piece) || p.Refuses(ReforgeRefusal(p, *piece)))
        return false;
    // Passing the slot's selector keeps the slot and secures the best quality. Nothing else
    // carries over: level, affixes and id are new.
    int selector = Slots[SlotOf(*piece).value()].selector;
    Piece made = CreatEquipment(p, "重铸" + Text(piece->level), ReforgedLevel(p.pc), selector);
    std::erase(p.bag.equipmentlist, piece);
    p.bag.equipmentlist.push_back(made);
    if (int cost = ReforgeCost(p.pc); cost > 0)
        p.bag.AddItem(ids::ReforgeStone, -cost);
    p.world.ShowTip("重铸成功！" + GetQualityColor(*piece) + "重铸为" + GetQualityColor(*made));
    p.RefreshAndSave();
    return true;
}

int StarCost(const Equipment2& piece) {
    // A piece of level 350 with 2 stars costs (10 + 10) * (3 - 1) = 40. Below level 200 the result
    // is 0 or negative, so StarRefusal has to come first.
    return (10 + 5 * piece.star) * (piece.level / 100 - 1);
}

std::string StarRefusal(const Partner& p, const Piece& piece) {
    if (p.pc.level < StarLevel)
        return "200级开放装备升星";
    if (piece->star == MostStars)
        return "星级已经升至最高！";
    if (piece->star < 0 || piece->star > MostStars)
        return "意外的参数" + Text(piece->star);
    if (IsWorn(p.pc, piece) && SlotOf(*piece) >= HiddenWeaponSlot)
        return "特殊装备暂时不支持升星";
    if (piece->level < StarLevel)
        return "200级以上的装备才能升星";
    return RowAt(p.tables.equiplist, piece->level / 10) ? "" : AtTheTop;
}

bool UpStar(Partner& p, const Piece& piece) {
    if ((!IsWorn(p.pc, piece) && !p.bag.Holds(piece)) || p.Refuses(StarRefusal(p, piece)))
        return false;
    // Taken before AddStar, which raises the star count and with it the price.
    int cost = StarCost(*piece);
    if (p.bag.Count(ids::StarStone) < cost) {
        p.world.ShowTip("需要消耗 " + Text(cost) + " 颗升星石提升此装备星级\n分解红色装备会得到");
        return false;
    }
    p.bag.AddItem(ids::StarStone, -cost);
    AddStar(p, *piece);
    p.RefreshAndSave();
    return true;
}

}
