/*
 * Moves gems between the bag and the holes of the equipment slots, and turns gems into others by
 * conversion or merging. A hole keeps just the id and the value of its gem, so a gem that leaves
 * it returns to the bag by its id. The ids of converted and merged gems are worked out by
 * arithmetic on family and grade. Operations change the bag and the holes first and then refresh
 * and save the partner once.
 */
#include "partner/Gems.h"
#include "partner/Words.h"

namespace partner {
namespace {

// Indexed by hole - 1, so a hole must be 1 to 9. The levels must ascend, because OneKeySet stops
// at the first hole that is still closed.
constexpr int HoleLevels[] = {15, 30, 45, 60, 75, 90, 150, 200, 255};
constexpr auto NoGem = "0";
constexpr int Families[] = {90100, 90200, 90300, 90700}; // a gem's id is its family's plus its grade
constexpr int GemsPerMerge = 3;

bool Fits(const Item2& gem, int hole) {
    return hole >= FirstEvilHole ? gem.smallType == "邪魔宝石" : gem.bigType == "宝石";
}

void TakeOut(Partner& p, GemStone2& sockets, int hole) {
    // Without this check the id of an empty hole would be passed to the bag as an item.
    if (!HoldsGem(sockets, hole))
        return;
    sockets.Att(hole) = 0;
    p.bag.AddItem(std::exchange(sockets.Id(hole), NoGem), 1);
}

void PutIn(Partner& p, GemStone2& sockets, int hole, const Item2& gem) {
    // Returns the old gem to the bag. Otherwise the next lines would overwrite it and it would be
    // lost.
    TakeOut(p, sockets, hole);
    sockets.Id(hole) = gem.id;
    sockets.Att(hole) = gem.att;
    p.bag.AddItem(gem.id, -1);
}

int KindNumber(std::string_view kind) {
    // A kind that isn't in the list gets the list's length, 3, which is what IsConvertible tests
    // for.
    return static_cast<int>(std::ranges::find(ConvertibleKinds, kind) - std::begin(ConvertibleKinds));
}

}

int LevelForHole(int hole) {
    return HoleLevels[hole - 1];
}

bool HoldsGem(const GemStone2& sockets, int hole) {
    return sockets.Id(hole) != NoGem;
}

std::vector<Stack> GemsFor(const Partner& p, int hole) {
    auto gems = p.bag.StacksWhere([hole](const Item2& stack) { return Fits(stack, hole); });
    std::ranges::stable_sort(gems, std::greater{}, &Item2::LSprice);
    return gems;
}

void SetGem(Partner& p, std::size_t slot, int hole, const std::string& id) {
    Stack gem = p.bag.GetBagItem(id);
    // A missing or unsuitable gem, or a hole that is still closed, changes nothing and shows no
    // message.
    if (!gem || !Fits(*gem, hole) || p.pc.level < LevelForHole(hole))
        return;
    PutIn(p, p.pc.gemList[slot], hole, *gem);
    p.RefreshAndSave();
}

void RemoveGem(Partner& p, std::size_t slot, int hole) {
    TakeOut(p, p.pc.gemList[slot], hole);
    p.RefreshAndSave();
}

void OneKeySet(Partner& p, std::size_t slot) {
    GemStone2& sockets = p.pc.gemList[slot];
    bool any = false;
    // At level 80 this visits holes 1 to 5. The gems are looked up anew for each hole, because the
    // PutIn before may have used up a stack.
    for (int hole = 1; hole <= GemStone2::Sockets && p.pc.level >= LevelForHole(hole); hole++)
        if (auto gems = GemsFor(p, hole); !HoldsGem(sockets, hole) && !gems.empty()) {
            PutIn(p, sockets, hole, *gems.front());
            any = true;
        }
    if (!any)
        return p.world.ShowToast("没有空着的孔，或者没有能镶嵌的宝石");
    p.RefreshAndSave();
}

void OneKeyRemove(Partner& p, std::size_t slot) {
    for (int hole = 1; hole <= GemStone2::Sockets; hole++)
        TakeOut(p, p.pc.gemList[slot], hole);
    p.RefreshAndSave();
}

bool IsConvertible(const Item2& gem) {
    return KindNumber(gem.smallType) < std::ssize(ConvertibleKinds);
}

// Neighbouring kinds are 100 apart: 90104, turned from the first kind into the third, becomes
// 90104 + 100 * (2 - 0) = 90304.
const Item2& Converted(const Item2& gem, std::string_view kind) {
    return CatalogueItem(Text(numbers::ParseInt(gem.id) + 100 * (KindNumber(kind) - KindNumber(gem.smallType))));
}

void ConvertGem(Partner& p, const Item2& gem, std::string_view kind) {
    const Item2& wanted = Converted(gem, kind);
    if (p.bag.Count(gem.id) < 1)
        return p.world.ShowTip("背包中已经没有此宝石");
    if (p.bag.Count(ids::ConversionCharm) < 1)
        return p.world.ShowTip("转换宝石需要消耗一张" + Red("宝石转换符") + InTheShop);
    // Converted has already run, but its result means nothing for a gem of another kind, so both
    // are checked before the bag is touched.
    if (!IsConvertible(gem) || wanted.id.empty())
        return p.world.ShowTip("物品异常");
    p.bag.AddItem(gem.id, -1);
    p.bag.AddItem(ids::ConversionCharm, -1);
    p.bag.AddItem(wanted.id, 1);
    p.world.ShowToast("转换成功");
    p.RefreshAndSave();
}

std::int64_t MergeYield(const Partner& p, int grade) {
    std::int64_t made = 0;
    // Divides within each family, as families can't be mixed: 5 gems of one and 4 of another give
    // 1 + 1 = 2, not 3.
    for (int family : Families)
        made += p.bag.Count(Text(family + grade)) / GemsPerMerge;
    return made;
}

void MergeGem(Partner& p, int grade) {
    if (grade > HighestMergeableGrade)
        return p.world.ShowTip(AtTheTop);
    if (MergeYield(p, grade) == 0)
        return p.world.ShowTip("三个同等级同类型的宝石\n可合成更高级的宝石");
    for (int family : Families) {
        std::string gem = Text(family + grade), better = Text(family + grade + 1);
        // With 7 gems, made is 2: 6 are taken and 1 stays.
        if (std::int64_t made = p.bag.Count(gem) / GemsPerMerge; made > 0) {
            p.bag.AddItem(better, made);
            p.bag.AddItem(gem, -GemsPerMerge * made);
            p.world.ShowToast("合成成功，得到" + Text(made) + "个" + GetQualityColor(CatalogueItem(better)));
        }
    }
    p.RefreshAndSave();
}

}
