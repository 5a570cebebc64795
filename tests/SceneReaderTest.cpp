/*
 * Writes small scene files into a temporary folder, has the engine build them, and checks the
 * objects, the order in which components come to life, and the errors. Scenes are loaded and then
 * advanced once, so that their components have started before a test looks at them. The error
 * tests call SceneReader::ReadScene directly and catch its exception, while Object::CreateFrom
 * logs an error and lets the caller go on.
 */
#include "engine/SceneReader.h"
#include "engine/Controls.h"
#include "engine/Log.h"
#include "tests/SceneFolder.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::HasSubstr;

namespace {

// Filled by the Noted components and shared by the whole process, so a test clears it before it
// loads its scene.
std::vector<std::string> order;

// The letter is a template argument so that three names can be registered for three different
// types.
template <char Name>
struct Noted : Component {
    void Created() override { order.push_back(std::string("created ") + Name); }
    void Start() override { order.push_back(std::string("start ") + Name); }
};
const Registered<Noted<'a'>> a{"NotedA"};
const Registered<Noted<'b'>> b{"NotedB"};
const Registered<Noted<'c'>> c{"NotedC"};

struct SceneReaderTest : testing::Test, SceneFolder {};

}

TEST_F(SceneReaderTest, BuildsObjectsFromFilesIncludesAndRepeats) {
    // {i} counts from 0 and {n} from 1: the third copy is Item2 with the text 第3格.
    std::string tile = Write("<button name='Item{i}' text='第{n}格' disabled='true'/>");
    Scene::Load(Write("<scene><column name='Canvas'><row><repeat count='3'><include file='" + tile +
                      ".xml'/></repeat>"
                      "</row><dropdown name='Title' options='甲|乙|' value='1'/>"
                      "<slider name='Speed' value='5' highest='10'/></column></scene>"));
    Scene::Advance(0.1);
    Object& canvas = *Scene::Find("Canvas");
    // The unnamed row adds no object of its own, so its buttons are children of the canvas: 3 + 1
    // + 1 = 5.
    EXPECT_EQ(canvas.ChildCount(), 5);
    EXPECT_EQ(canvas.At("Item2").Text(), "第3格");
    EXPECT_FALSE(canvas.At("Item2").Get<Button>()->IsInteractable());
    EXPECT_EQ(canvas.At("Title").Get<Dropdown>()->Index(), 1);
    // The bar at the end of 甲|乙| opens a third, empty option.
    EXPECT_EQ(canvas.At("Title").Get<Dropdown>()->Options().size(), 3u);
    EXPECT_EQ(canvas.At("Speed").Get<Slider>()->Value(), 5);
}

TEST_F(SceneReaderTest, AButtonShowsAndHidesWhatItsFileSays) {
    Object& canvas = Show("<column name='Tip'><button name='Close' hides='Tip' shows='Pages/Shop'/></column>"
                          "<column name='Pages'><row name='Shop' hidden='true'/></column>");
    Object& tip = canvas.At("Tip");
    Object& copy = tip.Clone();
    // Takes away the handlers added by code, since hides and shows must work without them, in a
    // clone too. There Tip means the copy, while Pages/Shop is still found outside it.
    copy.At("Close").Get<Button>()->onClick.RemoveAdded();
    copy.At("Close").Get<Button>()->Press();
    EXPECT_FALSE(copy.IsShown());
    EXPECT_TRUE(tip.IsShown());
    EXPECT_TRUE(canvas.At("Pages/Shop").IsShown());
}

TEST_F(SceneReaderTest, ComponentsComeToLifeInTheOrderOfTheScene) {
    order.clear();
    Scene::Load(Write("<scene first='NotedC'><column name='Canvas' component='NotedA'><row name='x' "
                      "component='NotedB NotedC'/><row name='y' hidden='true' component='NotedA'/></column></scene>"));
    Scene::Advance(0.1);
    // NotedC is named by first and again at x, yet it is created once, ahead of the canvas. The
    // component of the hidden y is created but not started, so there is a second "created a" and
    // no second "start a".
    EXPECT_EQ(order, (std::vector<std::string>{"created c", "created a", "created b", "created a", "start c", "start a",
                                               "start b"}));
}

TEST_F(SceneReaderTest, ErrorsNameTheFileAndTheLine) {
    struct Case {
        const char *text, *line, *what;
    };
    for (auto [text, line, what] : {
             Case{"<scene>\n<column>\n</row>\n</scene>", ":3: ", "mismatch"},
             {"<scene>\n<column>\n<colum/></column></scene>", ":3: ", "<colum>"},
             {"<scene>\n\n<text text='x' width='wide'/></scene>", ":3: ", "width=\"wide\""},
             {"<scene><row hidden='yes'/></scene>", ":1: ", "hidden"},
             {"<scene><row text='x'/></scene>", ":1: ", "<row> has no text"},
             {"<scene>\n<include file='nowhere.xml'/></scene>", ":2: ", "nowhere.xml is missing"},
             {"<scene>\n<repeat><row/></repeat></scene>", ":2: ", "count"},
             {"<scene><column>\n<stack style='veil'/></column></scene>", ":2: ", "a window must lie in a <stack>"},
         }) {
        std::string name = Write(text);
        try {
            SceneReader::ReadScene(name, Scene::Top());
            ADD_FAILURE() << "nothing wrong with " << text;
        } catch (const SceneReader::Error& error) {
            EXPECT_NE(std::string(error.what()).find("scenes/" + name + ".xml" + line), std::string::npos)
                << error.what();
            EXPECT_THAT(std::string(error.what()), HasSubstr(what)) << error.what();
        }
    }
}

TEST_F(SceneReaderTest, AFileThatIncludesItselfIsNoEndlessLoop) {
    std::string name = Write("<row/>");
    // The name is known only after the first Write, so the file is replaced here, before anything
    // has read it.
    Files::Replace(folder.path / ("scenes/" + name + ".xml"), "<row><include file='" + name + ".xml'/></row>");
    EXPECT_THROW(SceneReader::ReadScene(Write("<scene><include file='" + name + ".xml'/></scene>"), Scene::Top()),
                 SceneReader::Error);
}

TEST_F(SceneReaderTest, CodeGoesOnWithoutAMissingTemplate) {
    std::string dialog = Write("<stack name='Dialog'><text name='Info'/></stack>", "scenes/templates/");
    Object& canvas = Scene::Create("Canvas");
    EXPECT_EQ(canvas.CreateFrom(dialog).Path(), "Canvas/Dialog");
    // Text can be set below a template that does not exist, and the whole chain logs one error.
    canvas.CreateFrom("Prefab/Nothing").At("Info").SetText("x");
    EXPECT_EQ(Log::TakeErrors().size(), 1U);
    // The stack has been begun when the unknown element is met, and it must not stay behind half
    // built.
    canvas.CreateFrom(Write("<stack name='Half'><text/><nonsense/></stack>", "scenes/templates/"));
    EXPECT_EQ(Log::TakeErrors().size(), 1U);
    EXPECT_EQ(canvas.Find("Half"), nullptr);
}
