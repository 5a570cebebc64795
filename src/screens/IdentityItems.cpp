#include "challenges/Wishes.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Sprites.h"
#include "engine/Strings.h"
#include "inventory/ItemUse.h"
#include "inventory/KnapsackPanel.h"
#include "model/Portraits.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "screens/Increment.h"
#include "screens/SelectArt.h"
#include "shell/Panel.h"
#include <algorithm>

namespace {
// ---- name, sect and sex

// Returns a function that takes the item as payment. It is called when the player has made his choice in the window
// that the item opens.
std::function<bool()> Payment(const ItemUse& use) {
    return [name = use.item->nickName] {
        Trade trade;
        trade.Take(name, 1);
        if (!trade.Settle(0))
            return false;
        KnapsackPanel::instance->Redraw();
        return true;
    };
}

void ChangeName(ItemUse& use) {
    Increment().ChangenickName(Payment(use));
}

void ChangeSect(ItemUse& use) {
    OnCanvas("SelectArt").Get<SelectArt>()->ChangeArt(Payment(use));
}

void ChangeSex(ItemUse& use) {
    if (use.Pay(1))
        Increment().ChangeSex(use.role);
}

// ---- portraits

std::string PortraitMark(const ItemUse& use) {
    return numbers::Text(use.item->smalltype) + "+";
}

bool OwnsPortrait(const ItemUse& use) {
    return Contains(use.role.log->iconlist, PortraitMark(use));
}

// Uses up the item and collects its portrait, which the role puts on only if it is of the role's sex.
void ChangePortrait(ItemUse& use) {
    if (!use.Pay(1))
        return;
    Increment().ChangeIcon(use.role, use.item.get());
    if (!OwnsPortrait(use))
        use.role.log->iconlist += PortraitMark(use);
    use.Say("使用成功");
}

void ChangeToItsPortrait(ItemUse& use) {
    if (OwnsPortrait(use) && use.role.iconpath == use.item->smalltype)
        return Game().ShowTip("你已经是这个模样了");
    if (OwnsPortrait(use) && !Increment().FitsPortrait(use.role, use.item->smalltype))
        return Game().ShowTip("这个模样已经记下了，再吃也变不成");
    ChangePortrait(use);
}

void ChangeToRandomPortrait(ItemUse& use) {
    int first = use.role.sex ? FirstMan : FirstWoman;
    int count = static_cast<int>(Sprites::Names(use.role.sex ? "icon/Boy" : "icon/Girl").size());
    use.item->smalltype = Random::Whole(first, first + count - 1);
    ChangePortrait(use);
}

// ---- dragon balls

// Gives the ball that the bag holds fewest of.
void OpenBlindBox(ItemUse& use) {
    const char* scarcest =
        std::ranges::min(dragon::Balls, {}, [&](const char* ball) { return use.role.bag.Count(ball); });
    Trade trade;
    trade.Give(scarcest, 1);
    if (use.Pay(1, std::move(trade)))
        Game().ShowRollTip("打开龙珠盲盒，获得 " + ColouredName(scarcest) + "*1");
}

void AddChangers(ItemEffects& effects) {
    effects["更名卡"] = ChangeName;
    effects["转性丹"] = Once(ChangeSex);
    effects["门派邀请函"] = effects["门派转换令"] = ChangeSect;
    effects["易容丹"] = ChangeToRandomPortrait;
    constexpr int portraits = 50;
    for (int first : {FirstMan, FirstWoman})
        for (int number = first; number < first + portraits; number++)
            effects["易容丹" + numbers::Text(number)] = Once(ChangeToItsPortrait);
    effects["龙珠盲盒"] = OpenBlindBox;
}

const RegisteredEffects registered{AddChangers};
}
