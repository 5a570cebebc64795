/*
 * Builds small trees of objects under one canvas and checks how they are found, ordered, shown,
 * copied and destroyed. Most of the lifecycle tests hang a Witness on an object, let the scene
 * advance by fixed steps and compare the shared list of moments with the expected order. The
 * fixture makes the canvas and empties that list before a test, and closes the scene after it.
 */
#include "engine/Controls.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include <gtest/gtest.h>

namespace {

std::vector<std::string> told;

// A component that writes down each moment that it is told of; a test may make it do something then.
class Witness : public Component {
public:
    std::function<void(const std::string&)> then;

    void Created() override { Note("created"); }
    void Start() override { Note("start"); }
    void Shown() override { Note("shown"); }
    void Update() override { Note("update"); }
    void Hidden() override { Note("hidden"); }
    void Destroyed() override { Note("destroyed"); }

private:
    // The moment is written down before the callback runs, so whatever the callback causes comes
    // later in the list.
    void Note(const std::string& moment) {
        told.push_back(node.name + " " + moment);
        if (then)
            then(moment);
    }
};

using Told = std::vector<std::string>;

struct ObjectTest : testing::Test {
    ObjectTest() { told.clear(); }
    ~ObjectTest() override { Scene::Close(); }
    Object& canvas = Scene::Create("Canvas");
};

}

TEST_F(ObjectTest, PathsLookThroughUnnamedObjectsAndFindHiddenOnes) {
    Object& bar = canvas.Create("").Create("").Create("FunctionBar_Fight");
    Object& button = bar.Create("").Create("Button (1)");
    bar.Create("Button");
    bar.Hide();

    EXPECT_EQ(canvas.Find("FunctionBar_Fight/Button (1)"), &button);
    EXPECT_EQ(Scene::Find("Canvas/FunctionBar_Fight/Button (1)"), &button);
    EXPECT_EQ(button.Parent(), &bar);
    EXPECT_EQ(button.Path(), "Canvas/FunctionBar_Fight/Button (1)");
    // The unnamed group that holds "Button (1)" is not counted itself; its child is, next to the
    // plain "Button".
    EXPECT_EQ(bar.ChildCount(), 2);
    EXPECT_EQ(&bar.Child(0), &button);
    EXPECT_EQ(canvas.Find("FunctionBar_Fight/Button (2)"), nullptr);
}

TEST_F(ObjectTest, MissingPartsDontStopAPanel) {
    canvas.At("Nothing").At("Below").SetText("x");
    canvas.At("Nothing").OnClick([] {});
    canvas.At("Nothing").Destroy();
    EXPECT_TRUE(canvas.At("Nothing").IsAlive());
    // Several lookups went wrong above, yet a single error is logged.
    EXPECT_EQ(Log::TakeErrors().size(), 1U);
}

TEST_F(ObjectTest, APressThatFailsIsReportedAndTheGameGoesOn) {
    Button& button = canvas.Create("Broken").Add<Button>();
    button.onClick.Add([] { throw std::runtime_error("not a Base64 text"); });
    EXPECT_NO_THROW(button.Press());
    EXPECT_EQ(Log::TakeErrors().size(), 1U);
}

TEST_F(ObjectTest, SiblingsCanBeReorderedAcrossGroups) {
    Object& first = canvas.Create("").Create("1");
    Object& group = canvas.Create("");
    group.Create("2");
    group.Create("3");
    auto order = [&] {
        std::string names;
        for (Object* child : canvas.Children())
            names += child->name;
        return names;
    };
    // Indexes run on through the unnamed groups: from 1 2 3, index 1 puts the first object behind
    // "2". ToFront then makes it the last child.
    first.SetIndex(1);
    EXPECT_EQ(order(), "213");
    first.ToFront();
    EXPECT_EQ(order(), "231");
    first.SetIndex(0);
    EXPECT_EQ(order(), "123");

    Object& only = canvas.At("2").Create("").Create("only");
    only.ToFront(); // stays in its group
    canvas.At("2").DestroyChildren();
    // The destroyed object is still read through its reference, so destroying must not free its
    // memory at once.
    EXPECT_FALSE(only.IsAlive());
}

TEST_F(ObjectTest, ComponentsAreToldEachMomentOnce) {
    Object& panel = canvas.Create("panel");
    panel.Hide();
    panel.Add<Witness>();
    EXPECT_EQ(told, Told{"panel created"});
    panel.Show();
    Scene::Advance(0.1);
    // Hiding a parent tells the component below it, and the next step brings no update. Showing it
    // again gives "shown" without a second "start".
    canvas.Hide();
    Scene::Advance(0.1);
    canvas.Show();
    panel.Destroy();
    Scene::Advance(0.1);
    EXPECT_EQ(told, (Told{"panel created", "panel start", "panel shown", "panel update", "panel hidden", "panel shown",
                          "panel hidden", "panel destroyed"}));
}

TEST_F(ObjectTest, WhatAStartShowsStartsAfterIt) {
    Object& panel = canvas.Create("panel");
    panel.Create("tab").Hide();
    panel.At("tab").Add<Witness>();
    canvas.Hide();
    panel.Add<Witness>().then = [&](const std::string& moment) {
        if (moment == "start") {
            panel.At("tab").Show();
            told.push_back("panel goes on");
        }
    };
    // Drops the "created" entries, so that the list begins with what canvas.Show() causes.
    told.clear();
    canvas.Show();
    // The tab is shown in the middle of the panel's start, but its own start waits until the panel
    // has been told both of its moments.
    EXPECT_EQ(told, (Told{"panel start", "panel goes on", "panel shown", "tab start", "tab shown"}));
}

TEST_F(ObjectTest, AHandlerMayDestroyItsOwnObject) {
    Object& dialog = canvas.Create("dialog");
    auto& button = dialog.Create("Return").Add<Button>();
    int after = 0;
    button.onClick.Add([&] { dialog.Destroy(); });
    // The second handler still runs after the first has destroyed the dialog, but a second press
    // reaches neither.
    button.onClick.Add([&] { after++; });
    button.Press();
    button.Press();
    EXPECT_EQ(after, 1);
    EXPECT_EQ(canvas.Find("dialog"), nullptr);

    canvas.Create("panel").Add<Witness>().then = [&](const std::string& moment) {
        if (moment == "update")
            canvas.DestroyChildren();
    };
    canvas.Create("other").Add<Witness>();
    told.clear();
    Scene::Advance(0.1);
    // The panel destroys its sibling during its own update, so "other" is never updated, though
    // both get their last two moments.
    EXPECT_EQ(told, (Told{"panel update", "panel hidden", "panel destroyed", "other hidden", "other destroyed"}));
}

TEST_F(ObjectTest, AnUnfinishedTaskEndsWithItsPanel) {
    Object& panel = canvas.Create("panel");
    auto& witness = panel.Add<Witness>();
    int beats = 0;
    // The counter comes as a parameter because a coroutine keeps its parameters in its own frame,
    // while captures would stay in the lambda object.
    auto beat = [](int& beats) -> Task {
        for (;; beats++)
            co_await Seconds(1);
    };
    witness.Run(beat(beats));
    Scene::Advance(0.3);
    for (int i = 0; i < 8; i++)
        Scene::Advance(0.3);
    // Nine steps of 0.3 make 2.7 seconds, which hold two whole waits. After hiding, the task is
    // gone, and showing the panel doesn't bring it back.
    EXPECT_EQ(beats, 2);
    panel.Hide();
    panel.Show();
    for (int i = 0; i < 8; i++)
        Scene::Advance(0.3);
    EXPECT_EQ(beats, 2);
}

TEST_F(ObjectTest, ACopyHasWhatTheOriginalShowsButNotWhatCodeAdded) {
    Object& row = canvas.Create("row");
    row.Add<Text>().Set("<b>剑</b>");
    auto& button = row.Create("Buy").Add<Button>();
    int bought = 0;
    button.onClick.Add([&] { bought++; });
    button.SetInteractable(false);

    Object& copy = row.Clone();
    EXPECT_EQ(copy.Parent(), &canvas);
    EXPECT_EQ(copy.Text(), "<b>剑</b>");
    auto* copied = copy.At("Buy").Get<Button>();
    EXPECT_FALSE(copied->IsInteractable());
    // Enabled first, so that a count of 0 proves that the handler wasn't copied, and not merely
    // that the button was disabled.
    copied->SetInteractable(true);
    copied->Press();
    EXPECT_EQ(bought, 0);
}

TEST_F(ObjectTest, KeptObjectsOutliveTheirScene) {
    Object& sdk = Scene::Create("sdk");
    sdk.Add<Witness>();
    sdk.KeepAcrossScenes();
    Scene::Top().DestroyChildren();
    EXPECT_EQ(Scene::Find("sdk"), &sdk);
    EXPECT_EQ(told, (Told{"sdk created", "sdk start", "sdk shown"}));
}

TEST_F(ObjectTest, SettingAControlQuietlyCallsNobody) {
    auto& toggle = canvas.Create("toggle").Add<Toggle>();
    auto& dropdown = canvas.Create("dropdown").Add<Dropdown>();
    dropdown.SetOptions({"一", "二", "三"});
    std::vector<int> calls;
    toggle.onChange.Add([&](bool on) { calls.push_back(on); });
    dropdown.onChange.Add([&](int index) { calls.push_back(index); });
    toggle.SetQuietly(true);
    // The quiet call has already set this value, and setting the same value again is no change.
    toggle.Set(true);
    dropdown.SetQuietly(1);
    dropdown.Set(1);
    EXPECT_TRUE(calls.empty());
    toggle.Set(false);
    // Index 7 is beyond the three options and ends at the last one, 2. The 0 before it is the
    // toggle's false.
    dropdown.Set(7);
    EXPECT_EQ(calls, (std::vector{0, 2}));
}
