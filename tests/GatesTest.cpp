// What opens at a level, tried one level below it and at it.
#include "engine/Strings.h"
#include "shell/GameWorld.h"
#include "shell/Panel.h"
#include "tests/Device.h"
#include "tests/TheRole.h"
#include <gtest/gtest.h>

namespace {

// Both kinds of tip land in one string, so a refusal is found whichever way it is shown. Text is
// appended, so it has to be cleared between tries.
struct Ears : GameWorld {
    void ShowTip(const std::string& text) override { heard += text; }
    void ShowRollTip(const std::string& text) override { heard += text; }
    std::string heard;
};

struct Gate {
    std::vector<std::string> buttons;
    float level;
    std::string refusal;
    std::string opens = ""; // what the last button shows; "" where that takes more than the level
};

// Gates joins these strings while it is being built, which works because the globals of one file
// are initialized from top to bottom.
const std::string Fight = "DownFunction/Fight", Lists = "UpFunction/FunctionBar_Fight/", House = "DownFunction/Other",
                  Workshop = "UpFunction/FunctionBar_Other/Make", Melee = "Fight/CityPanel/Disordered";

// The sign-up row starts straight at its button, since the row before it has just opened that
// panel at level 255.
const Gate Gates[] = {
    {{Fight, Lists + "Button (3)"}, 20, "20级开放BOSS", "Fight/BOSS"},
    {{House}, 50, "50级开放洞府", "Other"},
    {{House, Workshop, "Other/Make/ReMake"}, 55, "55级以上开启重铸", "Other/Make/SelectEquipment"},
    {{Fight, Lists + "Button (2)"}, 65, "65级开放秘境", "Fight/Fam"},
    {{"DownFunction/Partner"}, 70, "70级开放伙伴", "Partner"},
    {{House, Workshop, "Other/Make/MakeSuit"}, 119, "119级以上可以制作套装", "Other/Make/SelectEquipment"},
    {{Fight, Lists + "Button (6)"}, 180, "才能进入外域", "Fight/OutField"},
    {{House, "UpFunction/FunctionBar_Other/Fix", "Other/Fix/SpeedClear/Recycle"}, 210, "210级可以回收"},
    {{Fight, "Fight/BigLog/Soar/Enter"}, 255, "255级才可进入仙界之门", "Dialog"},
    {{Fight, "Fight/OutCity/Disordered"}, 255, "255级开放", Melee},
    {{Melee + "/BG (1)/SignUp", "Dialog/Return"}, 255, "255级才可以报名"},
    {{Fight, "Fight/OutCity/Boss"}, 299, "299级开放组队副本", "Fight/CityPanel/Boss"},
    {{Fight, "Fight/XianJieFubenPanel/NormalLevelItem0"}, 450, "450级才可挑战仙界副本"},
};

}

TEST(Gates, EachRefusesBelowItsLevelAndOpensAtIt) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    for (const char* page : {"Fight/OutCity", "Fight/XianJieFubenPanel"}) { // each wires its buttons when it is shown
        OnCanvas(page).Show();
        Driver::Play(0.1);
        OnCanvas(page).Hide();
    }
    Ears ears;
    World* world = &Game();
    // Ears is a local, so the former world has to be set back before the test ends. The checks
    // below are EXPECTs, which don't return early and skip that.
    World::Set(&ears);
    for (const Gate& gate : Gates) {
        SCOPED_TRACE(gate.refusal);
        // The refused try goes first, because it expects the target still hidden: at 19 Fight/BOSS
        // must not show, at 20 it must.
        for (bool reached : {false, true}) {
            ZederAvar::instance->notifier->CloseDialog();
            ears.heard.clear();
            Role().level = reached ? gate.level : gate.level - 1;
            for (const std::string& button : gate.buttons) {
                OnCanvas(button).Get<Button>()->Press();
                Driver::Play(0.1);
            }
            // Exactly one of the two may be true: at 19 the refusal is heard and reached is false,
            // at 20 it is the other way round.
            EXPECT_NE(Contains(ears.heard, gate.refusal), reached) << ears.heard;
            if (!gate.opens.empty())
                EXPECT_EQ(OnCanvas(gate.opens).IsVisible(), reached);
        }
    }
    World::Set(world);
}
