/*
 * Gives a developer a panel that changes the current role and the partner directly: resources,
 * resets, stacks and attributes. Start removes the component unless this is the editor version,
 * and otherwise binds the tools. After that Update listens for two keys: G goes to Toggle, which
 * refreshes the stack buttons and flips the panel, and Space goes to Open, which fills the
 * attribute editor and stops or restarts the clock. Tools are found by their position among one
 * object's children, so reordering those changes what a button does.
 */
#include "screens/GoldFinger.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Controls.h"
#include "engine/Input.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Strings.h"
#include "model/Batch.h"
#include "model/GameConfig.h"
#include "model/IngotNotes.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "partner/Pieces.h"
#include "partner/panels/Page.h"
#include "shell/ZederAvar.h"
#include <algorithm>

namespace {
constexpr int IngotSource = 121; // the source of the ingots given here

// A row of the attribute editor.
struct Row {
    const char* name;
    // Reading and writing go through double, so that one loop serves plain fields and values with
    // setters alike. The rows narrow it to float, which holds each whole number exactly only up to
    // 16,777,216.
    double (*read)(const Player&);
    void (*write)(Player&, double);
};
// Row i belongs to the field TestInput (i + 1), so these seven rows use the fields 1 to 7. A new
// row needs a field of its own in the scene, and values are written back in this order.
constexpr Row Rows[] = {
    {"攻击", [](const Player& role) -> double { return role.attack2; },
     [](Player& role, double value) { role.attack2 = static_cast<float>(value); }},
    {"防御", [](const Player& role) -> double { return role.defence2; },
     [](Player& role, double value) { role.defence2 = static_cast<float>(value); }},
    {"HP", [](const Player& role) -> double { return role.hp; },
     [](Player& role, double value) { role.hp = static_cast<float>(value); }},
    {"MaxHP", [](const Player& role) -> double { return role.maxHp2; },
     [](Player& role, double value) { role.maxHp2 = static_cast<float>(value); }},
    {"精力", [](const Player& role) -> double { return role.Energy(); },
     [](Player& role, double value) { role.SetEnergy(static_cast<float>(value)); }},
    {"等级", [](const Player& role) -> double { return role.level; },
     [](Player& role, double value) { role.level = static_cast<float>(value); }},
    {"经验", [](const Player& role) -> double { return role.Exp(); },
     [](Player& role, double value) { role.SetExp(static_cast<float>(value)); }},
};

const Registered<GoldFinger> registered{"GoldFinger"};

Object& Tool(Component& panel, int index) {
    return panel.node.At("GoldFinger/GameObject").Child(index);
}

void Give(const char* id, int count) {
    // An id without an item gives nothing and says nothing.
    if (auto item = GetItem(id, ById))
        Player::current->bag.AddItem(*item, true, count, 1);
}

// Cuts overgrown stacks back to two or three billion.
void CutStacks() {
    // Their sum of three billion doesn't fit into an int, so both parts become floats before they
    // are added. The result is never above the limit tested below, so a stack that was just cut
    // isn't cut again.
    constexpr int Least = 2'000'000'000, Span = 1'000'000'000;
    for (const auto& stack : Player::current->bag.itemList)
        if ((stack->nickName == "小魔石" || stack->nickName == "棉布3级") && stack->Count() > 3e9)
            stack->SetCount(static_cast<float>(Least) + static_cast<float>(Random::Whole(0, Span)));
}

void AddEquipment(int count) {
    partner::Partner& p = partner::ThePartner();
    // A piece that couldn't be made is skipped, so fewer than count may arrive. Refreshing and
    // saving wait until after the loop, so a hundred pieces cost one save.
    for (int i = 0; i < count; i++)
        if (auto piece = partner::CreatEquipment(p, "GM", p.pc.level / 10 * 10))
            p.bag.equipmentlist.push_back(piece);
    p.world.AddChat("制作完毕");
    p.RefreshAndSave();
}

void AddProp() {
    for (const Item2& item : LoadConfig::instance->itemlist)
        partner::ThePartner().bag.AddItem(item.id, 10);
    partner::ThePartner().RefreshAndSave();
}

void BuyNotes() {
    constexpr int Most = 100;
    // Ends after 100 exchanges, when the ingots fall below the threshold, or at the first exchange
    // that fails, whichever comes first. The ingots are read again in each round, since an
    // exchange changes them.
    for (int i = 0; i < Most && Player::current->yB() >= IngotExchangeThreshold; i++)
        if (!ExchangeIngots())
            return;
}
}

void GoldFinger::Start() {
    if (!GameConfig::EditorVersion())
        return node.Remove(*this);
    At("GoldFinger/Slider").Get<Slider>()->onChange.Add([this](float alpha) { At("GoldFinger").SetAlpha(alpha); });

    // Binds a tool by its child index. 0, 1 and 3 are left out below because ShowStack binds
    // those.
    auto bind = [this](int tool, std::function<void()> action) { Tool(*this, tool).OnClick(std::move(action)); };
    bind(2, [this] { SaveAndUpload(); });
    bind(4, [] { Player::current->AddYB(25'000'000, IngotSource); });
    bind(6, [] {
        partner::ThePartner().pc.level += 20;
        partner::ThePartner().RefreshAndSave();
    });
    bind(7, [] { AddEquipment(1); });
    bind(8, [] {
        CutStacks();
        // These flags are set before the save and stay so afterwards, unlike in SaveAndUpload,
        // which ends with test switched on.
        ZederAvar::test2 = true;
        ZederAvar::test = false;
        Game().SaveGame(true);
    });
    bind(11, [] { Player::current->log->SetGemstoneScore(0); });
    bind(12, [] {
        for (Skill* skill : Player::current->heart1.Skills())
            skill->use = true;
        AddProp();
    });
    bind(13, [] {
        Player::current->reward2.clear();
        AddEquipment(100);
    });
    bind(14, [] {
        Player::current->ResetCopy();
        Player::current->ResetBoss();
        Player::current->ResetSecret();
    });
    bind(15, [this] { AddAnyProp(At("GoldFinger/InputField").Get<InputField>()->Get()); });
    bind(17, BuyNotes);
    bind(18, [] {
        Heart& heart = Player::current->heart8;
        // Level 1500 becomes 500, while level 300 stops at 0. The thousand items follow in either
        // case, however many levels were really taken.
        heart.SetCurrentLevel(std::max(heart.CurrentLevel() - 1000, 0.0F));
        Give("6001622", 1000);
    });
}

void GoldFinger::Update() {
    // While a text field is being edited, G and Space are characters to type and mustn't set off
    // the tools.
    if (Input::EditedField())
        return;
    if (Input::WasPressed("G"))
        Toggle();
    if (Input::WasPressed("Space"))
        Open();
}

void GoldFinger::Toggle() {
    Player& role = *Player::current;
    // This and the gang counter change on each press of G, whether it opens the panel or closes
    // it.
    role.skycount = 11;
    if (Game().Gang())
        role.log->battleGang++;
    Game().PanelState(false);
    for (const char* covering : {"LimitLV", "Notice", "GoldFinger/Image2"})
        Hide(covering);
    ZederAvar::instance->notifier->CloseDialog();
    ShowStack(0, "6001394", true);
    ShowStack(1, "6001402", false);
    ShowStack(3, "6001403", false);
    Object& panel = At("GoldFinger");
    panel.ToFront();
    panel.Show(!panel.IsShown());
}

// Shows a stack on a button that throws it away, without its effect: all but one of it, or a thousand at a time.
void GoldFinger::ShowStack(int button, const char* id, bool keepOne) {
    constexpr int AtATime = 1000;
    auto kind = GetItem(id, ById);
    auto stack = kind ? Player::current->bag.FindItem(kind->nickName) : nullptr;
    Object& tool = Tool(*this, button);
    tool.SetText(stack ? numbers::Text(stack->Count()) + stack->nickName : "");
    tool.SetInteractable(stack != nullptr);
    // This method runs again after each click and each toggle. Without removing the old handler,
    // one click would throw away several times.
    tool.Get<Button>()->onClick.RemoveAdded();
    if (stack)
        tool.OnClick([this, button, id, keepOne, stack] {
            // With keepOne, a stack of 250 loses 249 and a stack of 1 loses 0. Otherwise a
            // thousand are asked for, whatever the stack holds.
            int paid = keepOne ? numbers::ToInt(stack->Count()) - 1 : AtATime;
            Player::current->bag.AddItem(*stack, false, paid, 1);
            ShowStack(button, id, keepOne);
        });
}

void GoldFinger::Open() {
    // A speed of 1 becomes 0 and any other becomes 1. The editor's button only hides the panel, so
    // the clock stays stopped until Space is pressed again.
    Clock::SetScale(Clock::Scale() == 1 ? 0.0F : 1.0F);
    Show("GoldFinger");
    Show("GoldFinger/Image2");
    Player& role = *Player::current;
    // Looks a field up by its row when asked, so the click handler can use a copy of this after
    // Open has returned.
    auto field = [this](int row) {
        return At("GoldFinger/Image2/TestInput (" + numbers::Text(row + 1) + ")").GetBelow<InputField>();
    };
    int count = static_cast<int>(std::size(Rows));
    for (int i = 0; i < count; i++) {
        SetText("GoldFinger/Image2/TestInput (" + numbers::Text(i + 1) + ")", Rows[i].name);
        field(i)->Set(numbers::Fixed(Rows[i].read(role), 0));
    }
    // Writes all rows to whoever is the current player at the click, including rows that weren't
    // edited. Those take the value displayed, which has no decimals.
    At("GoldFinger/Image2/Button").SetOnClick([this, field, count] {
        for (int i = 0; i < count; i++)
            Rows[i].write(*Player::current, numbers::Parse(field(i)->Get()));
        Hide("GoldFinger");
    });
}

void GoldFinger::AddAnyProp(const std::string& id) {
    // An empty entry falls back to the clipboard, and the line break that a copied id may carry is
    // dropped.
    auto item = GetItem(Replace(id.empty() ? Application::Clipboard() : id, "\r\n", ""), ById);
    // An item that exists but that the bag doesn't take gets no message here; only an unknown id
    // is reported below.
    if (item && Player::current->bag.AddItem(*item, true, 1, -1))
        Game().ShowRollTip("得到" + item->nickName);
    else if (!item)
        Game().ShowRollTip("指定物品不存在");
}

// Saves and uploads the developer's role. Afterwards the scene saves nothing more.
void GoldFinger::SaveAndUpload() {
    ZederAvar::test = false;
    {
        // Both switches last until the closing brace, so they cover the save and have ended before
        // test is set below. They need names: unnamed temporaries would end at once.
        ScopedSwitch uploading(ZederAvar::test2, true), letThrough(ZederAvar::saveeditor, true);
        Game().SaveGame(true);
    }
    ZederAvar::test = true;
}
