/*
 * Shows small scenes and works them in two ways: with the driver's text commands, sent through Do,
 * and with bare presses, moves, wheel turns and keys given to Input. A command finds its object by
 * path and refuses what a player couldn't do, while Input knows only positions and keys. Positions
 * come from Middle and hold good until something moves or scrolls. Scene::Advance lets time pass,
 * on which gliding lists and key presses depend.
 */
#include "engine/Driver.h"
#include "engine/Controls.h"
#include "engine/Draggable.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "tests/SceneFolder.h"
#include <gtest/gtest.h>
#include <sstream>

namespace {

struct DriverTest : testing::Test, SceneFolder {
    // Runs the command, and returns what it prints, with a "!" when it ends the run.
    std::string Do(const std::string& line) {
        std::ostringstream out;
        bool fine = driver.Execute(line, out);
        std::string answer = out.str();
        // For a command that prints nothing, find_last_not_of gives npos, and npos + 1 wraps
        // around to 0, so the answer is empty instead of an error.
        return answer.substr(0, answer.find_last_not_of('\n') + 1) + (fine ? "" : "!");
    }

    Point Middle(Object& object) {
        // The scene may have changed since it was last laid out, and Place would then give an old
        // position.
        Screen::Arrange();
        Rect place = object.Place();
        return {place.x + place.width / 2, place.y + place.height / 2};
    }

    std::unique_ptr<Screen> screen = Screen::InMemory(540, 960);
    Driver driver;
};

}

TEST_F(DriverTest, PressesWhatAFingerCouldPress) {
    Object& canvas =
        Show("<button name='Sure (1)' text='确定'/><button name='Locked' disabled='true'/>"
             "<stack name='Pile'><button name='Under'/><image name='Over' width='500' height='40'/></stack>"
             "<column name='Tab' hidden='true'><button name='Inside'/></column><text name='Words' text='x'/>"
             "<scroll name='List' height='200'><repeat count='30'><button name='Row{i}'/></repeat></scroll>");
    std::string pressed;
    for (const char* path : {"Sure (1)", "Locked", "Pile/Under", "Tab/Inside", "List/Row0", "List/Row29"})
        canvas.At(path).OnClick([&pressed, path] { pressed = path; });

    EXPECT_EQ(Do("tap Sure (1)"), "");
    EXPECT_EQ(pressed, "Sure (1)");
    // Thirty rows don't fit in a height of 200, so the driver has to scroll down to the last row,
    // and back up for Row0.
    EXPECT_EQ(Do("tap List/Row29"), "");
    EXPECT_EQ(pressed, "List/Row29");
    EXPECT_EQ(Do("tap List/Row0"), "");
    EXPECT_EQ(pressed, "List/Row0");

    // The ! at the end says that a refusal ends the run. A - before the command, as for Nowhere
    // below, lets the run go on.
    EXPECT_EQ(Do("tap Locked"), "refused: Canvas/Locked can't be used now!");
    EXPECT_EQ(Do("tap Pile/Under"), "refused: Canvas/Pile/Under is covered by Canvas/Pile/Over!");
    EXPECT_EQ(Do("tap Tab/Inside"), "refused: Canvas/Tab/Inside is hidden: Canvas/Tab isn't shown!");
    EXPECT_EQ(Do("tap Words"), "refused: Canvas/Words can't be pressed!");
    EXPECT_EQ(Do("-tap Nowhere"), "refused: there is no Nowhere");
    canvas.At("Sure (1)").SetOffset({2000, 0});
    EXPECT_EQ(Do("tap Sure (1)"), "refused: Canvas/Sure (1) is off the screen!");
    EXPECT_EQ(pressed, "List/Row0");
}

TEST_F(DriverTest, RowsOfOneNameAreToldApartByCounting) {
    Object& list = Show("<column name='List'><button name='Row'/><button name='Other'/>"
                        "<row><button name='Row'/></row><button name='Row'/></column>")
                       .At("List");
    std::string pressed;
    for (Object* row : list.Children())
        row->OnClick([&pressed, row] { pressed += std::to_string(row->Index()); });

    // The row box has no name and doesn't count in a path: its button is List's child 2. Other is
    // child 1, so Row[0], Row[1] and Row[2] are the children 0, 2 and 3, and a plain Row means
    // Row[0].
    for (const char* row : {"Row[2]", "Row", "Row[1]", "Row[0]"})
        EXPECT_EQ(Do(std::string("tap List/") + row), "");
    EXPECT_EQ(pressed, "3020");
    EXPECT_EQ(Do("tree List"), "List\n  Row [button]\n  Other [button]\n  Row[1] [button]\n  Row[2] [button]");
    for (std::string none : {"List/Row[3]", "List/Row[-1]", "List/Row[]", "List/]"})
        EXPECT_EQ(Do("tap " + none), "refused: there is no " + none + "!");
}

TEST_F(DriverTest, WhatIsDraggedFollowsTheFingerAndIsNotPressed) {
    Object& canvas =
        Show("<scroll name='List' height='200'><repeat count='30'><button name='Row{i}'/></repeat></scroll>");
    Object& row = canvas.At("List/Row3");
    Point from = Middle(row), at = from;
    int pressed = 0, dropped = 0;
    row.OnClick([&] { pressed++; });
    auto& dragged = row.Add<Draggable>();
    // The listener gets steps, not positions, so their sum must lead from the row's middle to the
    // target on the screen.
    dragged.onDrag.Add([&](Point step) { at = {at.x + step.x, at.y + step.y}; });
    dragged.onDrop.Add([&] { dropped++; });

    EXPECT_EQ(Do("drag List/Row3 := 100 20"), "");
    EXPECT_NEAR(at.x, 100, 0.01);
    EXPECT_NEAR(at.y, 20, 0.01);
    EXPECT_EQ(Middle(row), from) << "its page has scrolled";
    EXPECT_EQ(std::pair(pressed, dropped), std::pair(0, 1));
    EXPECT_EQ(Do("tap List/Row3"), "");
    EXPECT_EQ(std::pair(pressed, dropped), std::pair(1, 1));
    EXPECT_EQ(Do("drag List/Row3 := 100"), "refused: X and Y are expected, not \"100\"!");
}

TEST_F(DriverTest, FillsFieldsAndSetsControls) {
    Object& canvas = Show("<input name='Name' longest='3' value='旧名'/><toggle name='Mute'/><dropdown name='Title' "
                          "options='甲|乙'/><slider name='Speed' highest='10'/>");
    std::string ended;
    canvas.At("Name").Get<InputField>()->onEndEdit.Add([&](const std::string& text) { ended = text; });
    // The limit of 3 counts characters, not bytes, and the listener hears the text after it was
    // cut.
    EXPECT_EQ(Do("type Name := 李太白诗"), "");
    EXPECT_EQ(ended, "李太白");
    Do("choose Mute := on");
    Do("choose Title := 1");
    Do("choose Speed := 7.5");
    EXPECT_EQ(Do("choose Title := 2"), "refused: Title can't be set to \"2\"!");
    EXPECT_EQ(Do("tree Canvas 1"), "Canvas\n  Name [input 李太白]\n  Mute [toggle on]\n  Title [dropdown 1]\n"
                                   "  Speed [slider 7.5]");
}

TEST_F(DriverTest, ADropdownLetsThePlayerChoose) {
    Object& canvas = Show("<dropdown name='Title' options='甲|乙|丙'/>");
    Do("tap Title");
    EXPECT_EQ(Do("tap Choice/Options/Option2"), "");
    EXPECT_EQ(canvas.At("Title").Get<Dropdown>()->Index(), 2);
    EXPECT_EQ(canvas.Find("Choice"), nullptr);

    Do("tap Title");
    EXPECT_NE(canvas.Find("Choice"), nullptr);
    // The open choice belongs to the dropdown and must go with it, or it would offer options for a
    // control that is gone.
    canvas.At("Title").Destroy();
    EXPECT_EQ(canvas.Find("Choice"), nullptr);
}

TEST_F(DriverTest, APressAtOnceActsOnlyOnWhatTheLastOneHit) {
    Object& canvas = Show("<stack><button name='Sell'/><button name='Next'/></stack>");
    Object& next = canvas.At("Next");
    int sold = 0, turned = 0;
    canvas.At("Sell").OnClick([&] { sold++; });
    next.OnClick([&] { // turns three pages, and hides while it fills them
        // Being hidden for a moment during its own click must not make Next a new target, or the
        // following press at once would be lost.
        next.Hide();
        next.Show(++turned < 3);
    });
    auto press = [at = Middle(next)](bool atOnce) {
        Input::Press(at, atOnce);
        Input::Release();
    };
    // The first three presses turn pages, and then Next stays hidden, which uncovers Sell. The
    // fourth comes at once and hits Sell where the third hit Next, so it does nothing. It is
    // remembered as a hit on Sell, though, so the next press at once sells.
    for (bool atOnce : {false, true, true, true})
        press(atOnce);
    EXPECT_EQ(turned, 3);
    EXPECT_EQ(sold, 0);
    press(true);
    EXPECT_EQ(sold, 1);
}

TEST_F(DriverTest, APressCountsWhereverOnItsButtonItEnds) {
    Object& button = Show("<button name='Sure' width='200'/>").At("Sure");
    int pressed = 0;
    button.OnClick([&] { pressed++; });
    Point at = Middle(button);
    // The button reaches 100 to each side of its middle. Ending at 60 counts and ending at 160
    // doesn't; ending at 104 is outside too, but counts because the finger moved only 7.
    for (auto [start, end] : {std::pair(0.f, 60.f), std::pair(0.f, 160.f), std::pair(97.f, 104.f)}) { // the last slips
        Input::Press({at.x + start, at.y});
        Input::Move({at.x + end, at.y});
        Input::Release();
    }
    EXPECT_EQ(pressed, 2);
}

TEST_F(DriverTest, ADragScrollsAndPressesNothing) {
    Object& canvas =
        Show("<scroll name='List' height='200'><repeat count='30'><button name='Row{i}'/></repeat></scroll>");
    Object& row = canvas.At("List/Row1");
    bool pressed = false;
    row.OnClick([&] { pressed = true; });
    auto& list = *canvas.At("List").Get<ScrollView>();

    Point at = Middle(row);
    Input::Press(at);
    for (int i = 0; i < 5; i++) {
        Input::Move({at.x, at.y -= 12});
        Scene::Advance(0.016);
    }
    Input::Release();
    float dropped = list.Position();
    EXPECT_GT(dropped, 0);
    EXPECT_FALSE(pressed);
    Scene::Advance(0.1);
    EXPECT_GT(list.Position(), dropped); // the list keeps scrolling
    // After ten seconds the list has to rest, and one more frame must not move it at all.
    for (int i = 0; i < 100; i++)
        Scene::Advance(0.1);
    float rested = list.Position();
    Scene::Advance(0.1);
    EXPECT_EQ(list.Position(), rested);

    Input::Wheel(Middle(canvas.At("List")), 100);
    EXPECT_EQ(list.Position(), 0);
}

TEST_F(DriverTest, ATouchMeantForTheListPressesNoRow) {
    Object& canvas =
        Show("<scroll name='Short' height='200'><button name='Row' height='100'/></scroll>"
             "<scroll name='Long' height='200'><repeat count='30'><button name='Row{i}'/></repeat></scroll>");
    int pressed = 0;
    canvas.At("Short/Row").OnClick([&] { pressed++; });
    for (int i = 0; i < 30; i++)
        canvas.At("Long/Row" + std::to_string(i)).OnClick([&] { pressed++; });
    auto slide = [](Point at, float distance) {
        Input::Press(at);
        for (int i = 0; i < 4; i++) {
            Input::Move({at.x, at.y -= distance / 4});
            Scene::Advance(0.016);
        }
        Input::Release();
    };
    // One row of 100 fits in the height of 200, so this list can't scroll. A slide of 24 is still
    // taken as an attempt to scroll and presses nothing, while 14 passes as an unsteady tap.
    slide(Middle(canvas.At("Short/Row")), 24);
    EXPECT_EQ(pressed, 0) << "there is nothing to scroll today";
    slide(Middle(canvas.At("Short/Row")), 14);
    EXPECT_EQ(pressed, 1) << "the hand has slipped";

    Point middle = Middle(canvas.At("Long"));
    // This slide leaves the list gliding. The next touch only stops it, so the count stays at 1,
    // and the touch after that presses a row.
    slide(middle, 24);
    for (int expected : {1, 2}) { // the first touch stops the list
        Input::Press(middle);
        Input::Release();
        EXPECT_EQ(pressed, expected);
    }

    // At its end the list can't follow the slide, so nothing glides afterwards and the very next
    // touch presses the row.
    Input::Wheel(middle, -100);
    Point last = Middle(canvas.At("Long/Row29"));
    slide(last, 24);
    Scene::Advance(0.016);
    Input::Press(last);
    Input::Release();
    EXPECT_EQ(pressed, 3) << "a list at its end doesn't move";

    // A move of 40 is longer than the slide that pressed nothing above, but it goes sideways and
    // ends on the button, so each of the two rows counts.
    for (const char* path : {"Short/Row", "Long/Row29"}) {
        Point row = Middle(canvas.At(path));
        Input::Press(row);
        Input::Move({row.x + 40, row.y});
        Input::Release();
    }
    EXPECT_EQ(pressed, 5) << "no list scrolls sideways";
}

TEST_F(DriverTest, AListThatIsHeldStillStaysWhereItIsLetGo) {
    Object& canvas =
        Show("<scroll name='List' height='200'><repeat count='60'><button name='Row{i}'/></repeat></scroll>");
    auto& list = *canvas.At("List").Get<ScrollView>();
    Point at = Middle(canvas.At("List"));
    Input::Press(at);
    for (int i = 0; i < 10; i++) {
        // The time passes before each move and almost none after it. A speed taken from the last
        // frame alone would be 6 / 0.00001 = 600000 a second, and the list would fly off.
        Scene::Advance(0.03); // the game rests until the mouse moves
        Input::Move({at.x, at.y -= 6});
        Scene::Advance(0.00001);
    }
    // Holding still this long must use up the speed of the moves before, so that letting go starts
    // no glide.
    Scene::Advance(0.2);
    Input::Release();
    float dropped = list.Position();
    EXPECT_GT(dropped, 0);
    Scene::Advance(0.1);
    EXPECT_NEAR(list.Position(), dropped, 0.001);

    bool pressed = false;
    canvas.At("List/Row9").OnClick([&] { pressed = true; });
    // Nothing was made draggable here, so the drag moves the list. A bare touch would then only
    // stop it, but the driver's tap has to press.
    Do("drag List/Row5 := 100 20");
    Do("tap List/Row9"); // though the list still moves
    EXPECT_TRUE(pressed);
}

TEST_F(DriverTest, TypedTextIsEditedByCharacters) {
    Object& canvas = Show("<input name='Name'/><button name='Sure'/>");
    auto& field = *canvas.At("Name").Get<InputField>();
    Input::PressKey("Escape");
    EXPECT_TRUE(Input::WasPressed("Escape"));
    Scene::Advance(0.016);
    EXPECT_FALSE(Input::WasPressed("Escape"));

    // The caret moves by whole characters: Left puts it before 白, 太 goes in between, Backspace
    // takes 太 away again and Delete takes 白.
    Input::Edit(field);
    Input::Type("李白");
    Input::PressKey("Left");
    Input::Type("太");
    Input::PressKey("Backspace");
    Input::PressKey("Delete");
    EXPECT_EQ(field.Get(), "李");
    Input::PressKey("Escape"); // ends the editing, and isn't a wish to leave the game
    EXPECT_EQ(Input::EditedField(), nullptr);
    EXPECT_FALSE(Input::WasPressed("Escape"));

    Input::Edit(field);
    Input::PressKey("Home");
    field.maxCharacters = 5;
    // The caret stands before 李, and the limit of 5 leaves room for four characters. The line
    // break becomes one space and the tab another, so 太, 白 and the two spaces go in; 星君 and the x
    // no longer fit, and 李 is kept.
    Input::Type("太\r\n白\t星君\r\n"); // pasted
    Input::Type("x");
    EXPECT_EQ(field.Get(), "太 白 李");

    Input::SelectAll();
    // Neither an empty text nor Shift may drop the selection. Otherwise 杜 would find the field
    // full with five characters, instead of replacing them.
    Input::Type(""); // an empty clipboard
    Input::PressKey("Left Shift");
    Input::Type("杜");
    Input::Type("甫");
    EXPECT_EQ(field.Get(), "杜甫");

    Input::SelectAll();
    canvas.At("Name").Destroy();
    Input::Type("x");
    EXPECT_EQ(Input::EditedField(), nullptr);
}

TEST_F(DriverTest, APressedAmountGivesWayToWhatIsTyped) {
    Object& canvas = Show("<input name='Amount' selectsOnPress='true'/><input name='Name'/>");
    auto typed = [&](const char* name, const std::vector<const char*>& keys) {
        auto& field = *canvas.At(name).Get<InputField>();
        field.Set("15");
        // Two quick presses, as a player makes without thinking: the second must not undo the
        // selection that the first one made.
        for (bool atOnce : {false, true}) {
            Input::Press(Middle(field.node), atOnce);
            Input::Release();
        }
        for (const char* key : keys)
            Input::PressKey(key);
        Input::Type("4");
        Input::EndEditing();
        return field.Get();
    };
    EXPECT_EQ(typed("Name", {}), "154");
    // The whole 15 is selected, so the 4 replaces it, and Backspace removes both digits at once.
    // End and Left drop the selection and go to its end or its start, giving 154 and 415;
    // Backspace after End takes only the 5, which leaves 14.
    EXPECT_EQ(typed("Amount", {}), "4");
    EXPECT_EQ(typed("Amount", {"Backspace"}), "4");
    EXPECT_EQ(typed("Amount", {"End"}), "154");
    EXPECT_EQ(typed("Amount", {"Left"}), "415");
    EXPECT_EQ(typed("Amount", {"End", "Backspace"}), "14");

    Input::Edit(*canvas.At("Amount").Get<InputField>());
    Input::Compose("si"); // the letters being composed don't belong behind the old amount
    EXPECT_EQ(canvas.At("Amount").Get<InputField>()->Get(), "");
}

TEST_F(DriverTest, CheckSaysWhatIsWrongWithTheScreen) {
    // Each pair holds a scene and what check prints for it. Texts are compared by where their
    // letters lie, not by their boxes: two texts in one stack clash when both start at the left,
    // but not when one is set to the right. An empty list is fine if a text over it explains why.
    // A button without a listener is a flaw, except under a shade, where it can't be pressed.
    const std::pair<std::string, std::string> cases[] = {
        {"<text name='A' lines='1' width='40' text='很长很长的一句话'/>", "Canvas/A is cut: \"很长很长的一句话\""},
        {"<text name='A' style='small' lines='1' width='82' text='村里最好的戒指'/>", "fine"}, // squeezed
        {"<text name='A' width='40' height='20' text='很长很长的'/>",
         "Canvas/A is higher than its box: \"很长很长的\""},
        {"<row width='100'><toggle name='A' width='140'/></row>", "Canvas/A runs out of its box"},
        {"<column height='950'/><toggle name='A'/>", "Canvas/A is off the screen"},
        {"<toggle name='A' width='90' height='30'/>", "Canvas/A is too small: 90 × 30"},
        {"<stack><toggle name='A' anchor='left' width='300'/><toggle name='B' anchor='right' width='300'/></stack>",
         "Canvas/B overlaps: Canvas/A"},
        {"<stack><text name='A' text='左边的话'/><text name='B' text='也在左边'/></stack>",
         "Canvas/B is written over a text: Canvas/A"},
        {"<stack><text name='A' text='左边的话'/><text name='B' style='right' text='右边的话'/></stack>", "fine"},
        {"<stack><text name='A' style='facts' text='攻击：12'/><text name='B' style='right' text='右边的话'/></stack>",
         "Canvas/B is written over a text: Canvas/A"},
        {"<stack><toggle name='A' anchor='left' width='50'/><text name='B' text='压在开关上的话'/></stack>",
         "Canvas/B is written over a control: Canvas/A"},
        {"<stack><text name='A' text='左边的话'/><row name='B' style='card' anchor='left' width='30'/></stack>",
         "Canvas/A is covered: by Canvas/B"},
        {"<stack><toggle name='A'/><row name='B' style='card' anchor='left' width='30'/></stack>",
         "Canvas/A is covered: by Canvas/B"},
        {"<stack><toggle name='A'/><row name='B' style='card'/></stack>", "Canvas/A is covered: by Canvas/B"},
        {"<stack height='300'><scroll name='A'><text text='行' hidden='true'/></scroll></stack>",
         "Canvas/A is empty and doesn't say why: 540 × 300"},
        {"<stack height='300'><scroll name='A'/><text anchor='center' text='打怪会掉落'/></stack>", "fine"},
        {"<row name='A' style='card' height='300'><text/></row>", "Canvas/A is empty and doesn't say why: 540 × 300"},
        {"<button name='A' text='好'/>", "Canvas/A has no listener: \"好\""},
        {"<text name='A' text='&lt;color=gren>好'/>", "Canvas/A shows a tag: \"<color=gren>好\""},
        {"<text name='A' text='1E+07'/>", "Canvas/A shows a raw number: 1E+0 in \"1E+07\""},
        {"<text name='A' text='\U0010FFFD'/>", "Canvas/A has a character that no font has: \"\U0010FFFD\""},
        {"<text name='A' text='🐉小龙女'/>", "fine"},
        {"<row width='150'><text name='A' lines='1' grow='1' text='一二三四五六七八九十百千万亿兆'/><text name='B' "
         "text='9分'/></row>",
         "Canvas/A is cut: \"一二三四五六七八九十百千万亿兆\""},
        {"<scroll height='100'><column height='2000'/><button name='A'/></scroll>", "Canvas/A has no listener: \"\""},
        {"<stack><button name='A'/><stack style='shade'><text text='&lt;b>info&lt;/b>'/></stack></stack>", "fine"},
    };
    for (const auto& [scene, flaw] : cases) {
        Show(scene);
        // No answer ends in !, so a flaw is reported without ending the run.
        EXPECT_EQ(Do("check"), flaw) << scene;
    }
}
