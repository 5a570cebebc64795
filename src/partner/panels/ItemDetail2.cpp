/*
 * Shows one item of the partner's bag, marks it as a favourite and uses it. The window holds only
 * the item's id and looks the stack up for each action, so a stack that has run out is noticed.
 * Use passes the id to UseProp, whose answer decides which window or page comes next.
 */
#include "partner/panels/ItemDetail2.h"
#include "engine/Strings.h"
#include "model/World.h"
#include "partner/ItemUse2.h"
#include "partner/Words.h"
#include "partner/panels/SpeedItem.h"
#include "partner/panels/UIManager2.h"
#include "shell/Names.h"
#include "shell/TextEntry.h"

namespace partner {
namespace {

const Registered<ItemDetail2> registered{"ItemDetail2"};

void AskForName(const std::string& card) {
    // Copies the card's id, because the argument is the window's curItem, which changes when
    // another item is opened.
    auto rename = [card](const std::string& typed) {
        std::string name(Trim(typed));
        // Uses the role's dialogs, since the partner's lie below this window.
        if (Game().Refuses(name == ThePartner().pc.nick ? SameName : NameRefusal(name)))
            return;
        TextEntry::Close();
        UseRenameCard(ThePartner(), card, name);
    };
    TextEntry::Open({.title = "伙伴改名",
                     .placeholder = "请输入新的昵称",
                     .sure = "更改昵称",
                     .answer = rename,
                     .text = ThePartner().pc.nick});
}

}

void ItemDetail2::Start() {
    OnClick("Collection", [this] { ToggleFavourite(); });
    OnClick("Use", [this] { Use(); });
}

void ItemDetail2::Open(const std::string& id) {
    // Set before the window is shown, so that it never draws the item opened before.
    curItem = id;
    node.Show();
}

void ItemDetail2::Fill() {
    Stack stack = ThePartner().bag.GetBagItem(curItem);
    // The window closes with the bag, except for a speed item, which can't be used on the bag's own tab.
    if (!stack || (!OnScreen("Bag").IsShown() && !IsSpeedItem(*stack)))
        return node.Hide();
    // Texts come from the catalogue, or from the held stack when the catalogue has no such item.
    // The count and the favourite mark are always the stack's own.
    const Item2& row = CatalogueItem(curItem).id.empty() ? *stack : CatalogueItem(curItem);
    std::string level = "使用等级：" + Text(row.useLevel);
    DrawCell(At("Cell"), LookOf(row));
    SetText("Title", GetQualityColor(row) + "*" + Text(stack->count));
    SetText("Title_01", ThePartner().pc.level < row.useLevel ? Red(level) : level);
    SetText("Content", row.introduce);
    SetText("Collection", stack->collcetion ? "取消收藏" : "收藏");
    Show("Use", row.use == "1");
}

void ItemDetail2::ToggleFavourite() {
    Stack stack = ThePartner().bag.GetBagItem(curItem);
    if (!stack)
        return;
    // This mark is what the bag's favourites tab selects by.
    stack->collcetion = !stack->collcetion;
    std::string name = GetQualityColor(*stack);
    ThePartner().world.ShowToast(stack->collcetion ? "收藏" + name + "成功" : "已经取消对" + name + "的收藏");
    ThePartner().RefreshAndSave();
}

void ItemDetail2::Use() {
    UIManager2& screen = The<UIManager2>();
    // Stops a speed item before UseProp is called, so an attempt from the bag's own tab doesn't
    // spend it.
    if (!ThePartner().speedIn && IsSpeedItem(CatalogueItem(curItem)) && screen.oldSelect == "Bag")
        return ThePartner().world.ShowTip("该道具只能在战斗中使用\n先切到战斗页，再点使用");
    FollowUp sequel = UseProp(ThePartner(), curItem);
    // Nothing follows, so the window stays open for another use.
    if (sequel.speed == 0 && sequel.window == FollowUp::Window::None)
        return;
    node.Hide();
    switch (sequel.window) {
    case FollowUp::Window::SelectJob:
        return OnScreen("OtherPanel/SelectJob").Show();
    case FollowUp::Window::GemChange:
        return OnScreen("OtherPanel/GemChange").Show();
    case FollowUp::Window::Rename:
        return AskForName(curItem);
    // Only a speed item gets here, since an answer with neither speed nor window has already
    // returned. The effect begins before the switch to the fight page.
    case FollowUp::Window::None:
        The<SpeedItem>().Begin(sequel.speed, sequel.seconds);
        screen.SelectionDownFunction("Fight");
    }
}

}
