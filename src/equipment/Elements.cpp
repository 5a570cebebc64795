#include "equipment/Elements.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "equipment/Price.h"
#include "model/Gems.h"
#include "model/Player.h"
#include "model/World.h"
#include <algorithm>

namespace {
constexpr int Source = 92;
constexpr int FirstStoneKind = 8, FirstSparKind = 18;
constexpr int LastElementType = 2; // an item's smalltype

// Whether the role can pay for the conversion, and `twin` exists. If not, tells the player why.
bool MayConvert(const Item& gem, const Item* twin) {
    if (Held(gem.nickName) < 1)
        Game().ShowTip("数量不足");
    else if (Held(ElementCharm) < 1)
        Game().ShowRollTip("需要消耗属性转换符一张");
    else if (!twin)
        Game().QuestionLog(27, "不存在的物品");
    else
        return true;
    return false;
}

// Whether a change of sect converts the gem: the attack stones and the spars, but those of earth only up to level 14.
bool FollowsSect(const Item& gem) {
    int id = numbers::ParseInt(gem.Id());
    return (id >= 9'008'001 && id <= 9'012'014) || (id >= 9'018'001 && id <= 9'022'014);
}

bool HasElement(Art sect) {
    return sect >= Art::ShaoLin && sect < Art::GaiBang;
}

// What a gem in a hole becomes in that sect; none when it stays as it is.
const Item* SectTwin(const Item& hole, Art sect) {
    // The sects are numbered like their elements.
    const Item* twin = HasElement(sect) && FollowsSect(hole) ? TwinOf(hole, static_cast<Element>(sect)) : nullptr;
    return twin && twin->Id() != hole.Id() ? twin : nullptr;
}
}

const Item* TwinOf(const Item& gem, Element element) {
    bool spar = Contains(gem.nickName, "晶石");
    return FindGem((spar ? FirstSparKind : FirstStoneKind) + static_cast<int>(element), GemLevel(gem));
}

std::vector<std::shared_ptr<Item>> ConvertibleGems() {
    auto gems = Player::current->bag.itemList;
    std::erase_if(gems, [](const auto& stack) {
        return stack->bigtype != GemBigType || stack->smalltype > LastElementType || !stack->lockItem;
    });
    std::ranges::stable_sort(gems, std::greater(), &Item::quality);
    return gems;
}

bool ConvertGem(const Item& gem, Element element) {
    const Item* twin = TwinOf(gem, element);
    if (!MayConvert(gem, twin))
        return false;
    Trade trade = Paying({{gem.nickName, 1}, {ElementCharm, 1}});
    trade.Give(*twin, 1);
    if (!trade.Settle(Source))
        return false;
    Game().ShowRollTip("转换成功");
    Game().SaveGame(false);
    return true;
}

bool HasForeignGems(const Player& role) {
    for (int slot = 0; slot < SlotsWithHoles; slot++)
        if (std::ranges::any_of(role.HoleList(slot), [&](const Item& hole) { return SectTwin(hole, role.art); }))
            return true;
    return false;
}

void ConvertInlaidGems(Player& role) {
    if (!HasElement(role.art))
        return;
    for (int slot = 0; slot < SlotsWithHoles; slot++)
        for (Item& hole : role.HoleList(slot))
            if (const Item* twin = SectTwin(hole, role.art))
                SetIntoHole(hole, *twin);
    Game().ShowRollTip("属性宝石已经自动转换为门派主属性");
}
