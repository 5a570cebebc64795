/*
 * Checks the layout engine by building small object trees under a canvas, arranging them at a
 * given size and comparing the resulting rectangles as text. Add creates a child and sets its
 * attributes, Arrange computes the positions, and Place reads one back. Several tests then change
 * the tree and arrange it again to see what moves. The last test needs no scene and checks how a
 * canvas is fitted to a screen's pixels.
 */
#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Scene.h"
#include <gtest/gtest.h>

namespace {

struct LayoutTest : testing::Test {
    // Closing the scene after each test lets the next one create its own "Canvas" from nothing.
    ~LayoutTest() override { Scene::Close(); }
    Object& canvas = Scene::Create("Canvas");

    using Attributes = std::vector<std::pair<const char*, const char*>>;
    // Callers keep the returned reference while adding more children, so an object's address has
    // to stay the same as its parent grows. A refused attribute fails the test but the object is
    // still returned.
    static Object& Add(Object& parent, const char* element, const Attributes& attributes = {}) {
        Object& object = parent.Create("");
        Layouter::SetElementAndStyles(object, element, "");
        for (const auto& [name, value] : attributes)
            EXPECT_TRUE(Layouter::Set(object, name, value)) << name << "=" << value;
        return object;
    }
    void Arrange(float width, float height) { Layouter::Arrange(canvas, {width, height}); }
    // %g prints whole numbers without decimals and rounds to six significant digits, so a tiny
    // float error does not break a comparison.
    static std::string Place(const Object& object) {
        Rect r = object.Place();
        char text[80];
        std::snprintf(text, sizeof text, "%g %g %gx%g", r.x, r.y, r.width, r.height);
        return text;
    }
};

}

TEST_F(LayoutTest, RowsShareTheirRoom) {
    Layouter::SetElementAndStyles(canvas, "row", "");
    Object& fixed = Add(canvas, "stack", {{"width", "100"}, {"height", "20"}});
    Object& one = Add(canvas, "stack", {{"grow", "1"}});
    Object& two = Add(canvas, "stack", {{"grow", "2"}});
    Add(two, "stack", {{"width", "30"}});
    Object& hidden = Add(canvas, "stack", {{"width", "500"}});
    hidden.Hide();

    // 416 - 100 - 2 * 8 = 300, split 1 to 2 into 100 and 200. The hidden child costs neither width
    // nor a gap. A height of 20 is centred at (50 - 20) / 2 = 15, while children without a height
    // fill the row.
    Arrange(416, 50); // 300 to share after the gaps
    EXPECT_EQ(Place(fixed), "0 15 100x20");
    EXPECT_EQ(Place(one), "108 0 100x50");
    EXPECT_EQ(Place(two), "216 0 200x50");

    Add(one, "stack", {{"width", "150"}}); // needs more than its share
    Arrange(416, 50);
    // The content lifts this one from 100 to 150, and the other grower gets the remaining 300 -
    // 150 = 150.
    EXPECT_EQ(Place(one), "108 0 150x50");
    EXPECT_EQ(Place(two), "266 0 150x50");

    hidden.Show();
    Arrange(1000, 50);
    // Now three gaps and 500 more are taken, leaving 376. A third of that is below 150, so the
    // growers get 150 and 226, and this one starts at 100 + 150 + 226 + 24 = 500.
    EXPECT_EQ(Place(hidden), "500 0 500x50");
}

TEST_F(LayoutTest, ColumnsGiveWhatIsLeftToTheirScrollViewAndSqueezeItFirst) {
    Layouter::SetElementAndStyles(canvas, "column", "");
    Object& head = Add(canvas, "stack", {{"height", "50"}});
    Object& view = Add(canvas, "scroll", {{"gap", "0"}});
    view.Add<ScrollView>();
    for (int i = 0; i < 10; i++)
        Add(view, "stack", {{"height", "100"}});
    Object& foot = Add(canvas, "stack", {{"height", "40"}});

    Arrange(300, 406);
    EXPECT_EQ(Place(head), "0 0 300x50");
    // The view has no height of its own and gets 406 - 50 - 40 - 2 * 8 = 300. Its rows need 1000,
    // which leaves 700 to scroll.
    EXPECT_EQ(Place(view), "0 58 300x300");
    EXPECT_EQ(Place(foot), "0 366 300x40");
    EXPECT_EQ(view.layout().ScrollRange(), 700);

    // Far past the end on purpose: the position must stop at the scroll range.
    Layouter::Scroll(view, 1e6f);
    EXPECT_EQ(view.layout().Scrolled(), 700);
    Add(view, "stack", {{"height", "100"}}); // a list that showed its end still shows it
    Arrange(300, 406);
    EXPECT_EQ(view.layout().Scrolled(), 800);
}

TEST_F(LayoutTest, GridsStacksAndSquares) {
    Layouter::SetElementAndStyles(canvas, "stack", "");
    Object& grid = Add(canvas, "grid", {{"columns", "3"}, {"gap", "10"}, {"padding", "5"}});
    std::vector<Object*> cells;
    for (int i = 0; i < 4; i++)
        cells.push_back(&Add(grid, "stack", {{"height", "square"}}));
    Object& corner = Add(canvas, "stack", {{"anchor", "bottom right"}, {"width", "30"}, {"height", "20"}});
    Object& middle = Add(canvas, "stack", {{"anchor", "center"}, {"width", "30"}, {"height", "20"}});
    Arrange(330, 300);
    // Columns are (330 - 2 * 5 - 2 * 10) / 3 = 100 wide, and "square" copies that into the height.
    // The fourth cell wraps to a second row at 5 + 100 + 10 = 115.
    EXPECT_EQ(Place(*cells[1]), "115 5 100x100");
    EXPECT_EQ(Place(*cells[3]), "5 115 100x100");
    EXPECT_EQ(Place(corner), "300 280 30x20");
    EXPECT_EQ(Place(middle), "150 140 30x20");
}

TEST_F(LayoutTest, TextsMakeRoomForTheirLines) {
    Layouter::SetElementAndStyles(canvas, "column", "");
    Object& text = Add(canvas, "text");
    text.Add<Text>().Set("短");
    Object& below = Add(canvas, "stack", {{"height", "10"}});
    Arrange(100, 500);
    float oneLine = below.Place().y;
    text.SetText("一二三四五六七八九十一二三四五六七八九十");
    Arrange(100, 500);
    // The width stays at 100, so twenty characters can push the next object down only by wrapping
    // onto more lines.
    EXPECT_GT(below.Place().y, oneLine * 2.5);
}

TEST_F(LayoutTest, AMovedScaledAndScrolledObjectKnowsWhereItIs) {
    Layouter::SetElementAndStyles(canvas, "stack", "");
    Object& big = Add(canvas, "stack", {{"anchor", "top left"}, {"width", "200"}, {"height", "100"}});
    Object& small = Add(big, "stack", {{"anchor", "top left"}, {"width", "20"}, {"height", "10"}});
    Arrange(500, 500);
    big.SetOffset({10, 20});
    big.SetScale(0.5f);
    // Scaling works around the centre, which the offset moves from (100, 50) to (110, 70). Half
    // size then starts at 110 - 50 = 60 and 70 - 25 = 45, and the child follows without another
    // Arrange.
    EXPECT_EQ(Place(big), "60 45 100x50");
    EXPECT_EQ(Place(small), "60 45 10x5");
}

TEST_F(LayoutTest, SenselessAttributesAreRefused) {
    // Covers a word for a number, three paddings, unsuitable words for align and anchor, and an
    // unknown name.
    for (auto [name, value] : LayoutTest::Attributes{
             {"width", "wide"}, {"padding", "1 2 3"}, {"align", "left"}, {"anchor", "up"}, {"colour", "red"}})
        EXPECT_FALSE(Layouter::Set(canvas, name, value)) << name;
}

TEST(CanvasTest, NothingIsCutOffOnAnyScreen) {
    struct Case {
        int wide, high;
        float width, height, scale;
    };
    // The smaller of wide / 540 and high / 960 is the scale: 720 x 1600 gives 4/3 and so a height
    // of 1200. Spare width is used up to 680.
    for (Case c : {Case{540, 960, 540, 960, 1}, Case{1080, 1920, 540, 960, 2}, Case{720, 1600, 540, 1200, 4 / 3.f},
                   Case{600, 960, 600, 960, 1}, Case{1920, 960, 680, 960, 1}}) {
        Canvas canvas = Canvas::Fit(c.wide, c.high);
        EXPECT_FLOAT_EQ(canvas.size.width, c.width) << c.wide;
        EXPECT_FLOAT_EQ(canvas.size.height, c.height) << c.wide;
        EXPECT_FLOAT_EQ(canvas.scale, c.scale) << c.wide;
        // On the 1920 screen the 680 wide canvas has 620 pixels on either side, so pixel 960 must
        // map to 340.
        Point middle = canvas.FromPixels({static_cast<float>(c.wide) / 2, static_cast<float>(c.high) / 2});
        EXPECT_NEAR(middle.x, c.width / 2, 1) << c.wide;
    }
}
