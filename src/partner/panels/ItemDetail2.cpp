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
    auto rename = [card](const std::string& typed) {
        std::string name(Trim(typed));
        // The partner's dialogs lie below this window.
        if (Game().Refuses(name == Mine().pc.nick ? SameName : NameRefusal(name)))
            return;
        TextEntry::Close();
        UseRenameCard(Mine(), card, name);
    };
    TextEntry::Open({.title = "伙伴改名",
                     .placeholder = "请输入新的昵称",
                     .sure = "更改昵称",
                     .answer = rename,
                     .text = Mine().pc.nick});
}

}

void ItemDetail2::Start() {
    OnClick("Collection", [this] { Collect(); });
    OnClick("Use", [this] { Use(); });
}

void ItemDetail2::Open(const std::string& id) {
    curItem = id;
    node.Show();
}

void ItemDetail2::Fill() {
    Stack stack = Mine().bag.GetBagItem(curItem);
    // A speed item stays open over another tab: in the bag's own it can't be used.
    if (!stack || (!OnScreen("Bag").Shown() && !IsSpeedItem(*stack)))
        return node.Hide();
    const Item2& row = Catalogued(curItem).id.empty() ? *stack : Catalogued(curItem);
    std::string level = "使用等级：" + Text(row.useLevel);
    DrawCell(At("Cell"), LookOf(row));
    SetText("Title", GetQualityColor(row) + "*" + Text(stack->count));
    SetText("Title_01", Mine().pc.level < row.useLevel ? Red(level) : level);
    SetText("Content", row.introduce);
    SetText("Collection", stack->collcetion ? "取消收藏" : "收藏");
    Show("Use", row.use == "1");
}

void ItemDetail2::Collect() {
    Stack stack = Mine().bag.GetBagItem(curItem);
    if (!stack)
        return;
    stack->collcetion = !stack->collcetion;
    std::string name = GetQualityColor(*stack);
    Mine().world.ShowToast(stack->collcetion ? "收藏" + name + "成功" : "已经取消对" + name + "的收藏");
    Mine().Settle();
}

void ItemDetail2::Use() {
    UIManager2& screen = The<UIManager2>();
    if (!Mine().speedIn && IsSpeedItem(Catalogued(curItem)) && screen.oldSelect == "Bag")
        return Mine().world.ShowTip("该道具只能在战斗中使用\n先切到战斗页，再点使用");
    Sequel sequel = UseProp(Mine(), curItem);
    if (sequel.speed == 0 && sequel.window == Sequel::Window::None)
        return;
    node.Hide();
    switch (sequel.window) {
    case Sequel::Window::SelectJob:
        return OnScreen("OtherPanel/SelectJob").Show();
    case Sequel::Window::GemChange:
        return OnScreen("OtherPanel/GemChange").Show();
    case Sequel::Window::Rename:
        return AskForName(curItem);
    case Sequel::Window::None:
        The<SpeedItem>().Begin(sequel.speed, sequel.seconds);
        screen.SelectionDownFunction("Fight");
    }
}

}
