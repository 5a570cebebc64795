/*
 * Tests the way of a text from its tags to its place on the screen. RichText hands out letters
 * with the style in force, TextShape breaks them into lines or, with a Typeset, sets them in
 * columns, and the Text control takes its height from its lines. Printed, Lines and Typesetting
 * put the result of such a stage into a short string, so that many tests are tables of texts and
 * expected strings. A TextShape gets its text before Fit, which makes the lines that are read
 * afterwards.
 */
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/RichText.h"
#include "engine/Scene.h"
#include "engine/Sprites.h"
#include "engine/painting/TextShape.h"
#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>

namespace {

// The printed text. Wherever the look changes, its marks are inserted: "[ff0000ff 20 b]".
std::string Printed(std::string_view text) {
    // Starts with the marks of a plain style, so that a text without tags is printed without
    // marks.
    std::string printed, before = "[]";
    RichText reader(text);
    for (char32_t letter = 0; reader.Next(letter);) {
        const TextStyle& style = reader.Style();
        std::string marks = "[";
        if (!style.colors.empty()) {
            Color c = style.colors.back();
            char hex[12];
            std::snprintf(hex, sizeof hex, "%02x%02x%02x%02x", c.red, c.green, c.blue, c.alpha);
            marks += hex;
        }
        if (!style.sizes.empty())
            marks += " " + std::to_string(static_cast<int>(style.sizes.back()));
        marks += style.bold > 0 ? " b]" : "]";
        // Compares the looks and not the tags, so a tag that changes nothing leaves no mark.
        if (marks != before)
            printed += marks;
        before = marks;
        printed += letter < 128 ? std::string(1, static_cast<char>(letter)) : "?";
    }
    return printed;
}

// The number of characters in each line, at a width of `characters` Chinese ones: "4 3…" when the second line is cut.
std::string Lines(std::string_view text, float characters, int most = 0) {
    TextShape shape;
    shape.SetFormat(20, false);
    shape.SetText(text);
    // Letters are 20 high and Chinese ones as wide, so 4 characters make a width of 80. A `most`
    // of 0 sets no limit to the lines.
    shape.Fit(characters * 20, most);
    std::string lines;
    for (const auto& line : shape.Lines())
        lines += (lines.empty() ? "" : " ") + std::to_string(line.last - line.first) + (line.cut ? "…" : "");
    return lines;
}

// The pieces of a typeset text, with "?" for each letter that isn't Latin: "|" between those side by side, ">" before
// one that ends at the right of a column, "_" before one that is indented, "#" before one on a band.
std::string Typesetting(Typeset typeset, std::string_view text, float width) {
    TextShape shape;
    shape.SetTypeset(typeset);
    shape.SetFormat(20, false);
    shape.SetText(text);
    shape.Fit(width);
    std::string set;
    float top = -1;
    for (const auto& line : shape.Lines()) {
        // Pieces of one row share the very same top, so an exact comparison tells a neighbour from
        // a new row.
        set += set.empty() ? "" : line.top == top ? "|" : "\n";
        top = line.top;
        EXPECT_LE(line.left + line.width, width + 1) << text;
        EXPECT_LE(line.top + line.height, shape.Height()) << text;
        // Bands holds both the bands behind headings and the rules of columns. A piece whose
        // baseline starts inside one is on a band. If it ends less than 1 from the right edge of
        // one, it is set to the right of a column. The band is asked for first, so a heading gets
        // "#" even if it also reaches the edge.
        auto any = [&](auto holds) { return std::ranges::any_of(shape.Bands(), holds, &TextShape::Band::place); };
        if (any([&](Rect band) { return band.Contains({line.left, line.baseline}); }))
            set += "#";
        else if (any([&](Rect rule) { return std::abs(rule.Right() - line.left - line.width) < 1; }))
            set += ">";
        else if (line.left > 0)
            set += "_";
        for (const auto* letter = line.first; letter != line.last; letter++)
            set += letter->code < 128 ? static_cast<char>(letter->code) : '?';
    }
    return set;
}

struct TextControlTest : testing::Test {
    ~TextControlTest() override { Scene::Close(); }
    Object& canvas = Scene::Create("Canvas");
};

}

TEST(RichTextTest, TagsStyleAndAnythingElseIsPrinted) {
    // Sizes are halved and then kept between 13 and 40: 40 gives 20, 2 gives 13 and 9999 gives 40.
    // A short colour doubles its digits, so #fa6 is ffaa66. A closing tag without an open one of
    // its kind is dropped, while a tag that can't be read is printed as it stands.
    const std::pair<const char*, const char*> cases[] = {
        {"a<color=#fa6>b</color>c", "a[ffaa66ff]b[]c"},
        {"<color=#ffaa66>b<color=#88ff6680>c</color>d</color>e", "[ffaa66ff]b[88ff6680]c[ffaa66ff]d[]e"},
        {"<size=40>a<b>b</b></size>c", "[ 20]a[ 20 b]b[]c"},
        {"<size=2>a<size=9999>b", "[ 13]a[ 40]b"}, // nothing too small to read, nothing that fills the screen
        {"<b>open to the end", "[ b]open to the end"},
        {"a</color></size></b>b", "ab"}, // closed too often
        {"<size=40>a</color>b</size>c", "[ 20]ab[]c"},
        {"1<2 and 3>2, <i>, <color=mauve>, <size=big>, <", "1<2 and 3>2, <i>, <color=mauve>, <size=big>, <"},
        {"<color=#12>a<color=#gggggg>b", "<color=#12>a<color=#gggggg>b"},
        {"a\xff\xe4\xb8", "a??"}, // broken UTF-8
    };
    for (const auto& [text, printed] : cases)
        EXPECT_EQ(Printed(text), printed) << text;
}

TEST(RichTextTest, TagsLeftOpenDoNotPileUp) {
    std::string text;
    for (int line = 0; line < 1000; line++)
        text += "<color=red><size=30>";
    text += "<size=40>a";
    RichText reader(text);
    char32_t letter = 0;
    ASSERT_TRUE(reader.Next(letter));
    // The last size must still count, although 2001 tags were left open before the letter.
    EXPECT_EQ(reader.Style().sizes.back(), 20);
    EXPECT_LT(reader.Style().colors.size() + reader.Style().sizes.size(), 100) << "each line of a text keeps a copy";
}

TEST(RichTextTest, PureColoursAreThinnedSoThatTheyDoNotGlare) {
    // Red and blue rise from 00 to 50 and green stays full. A softer colour such as ffaa66 is left
    // alone, as the first test shows.
    EXPECT_EQ(Printed("<color=#00ff00>a"), "[50ff50ff]a");
}

TEST(RichTextTest, DarkColoursAreLiftedSoThatTheyCanBeReadOnInk) {
    for (const char* name : {"blue", "black", "#0000ff", "#000000", "#5E3939"}) {
        std::string text = std::string("<color=") + name + ">a";
        RichText reader(text);
        char32_t letter = 0;
        ASSERT_TRUE(reader.Next(letter));
        Color c = reader.Style().colors.back();
        // Weighs the parts by how bright they look to the eye. Pure blue would come to 0.11 * 255
        // = 28 and #5E3939 to about 68, so both have to be lifted.
        EXPECT_GT(0.3 * c.red + 0.59 * c.green + 0.11 * c.blue, 100) << name;
    }
}

TEST(TextShapeTest, LinesBreakWhereReadersExpect) {
    struct Case {
        const char* text;
        float width;
        const char* lines;
    };
    // In the second case the comma would be the fifth letter of a line for four. It may not start
    // the next line, so it takes the letter before it along, which gives 3 and 4.
    for (const Case& c : {
             Case{"一二三四五六", 4, "4 2"},
             Case{"一二三四，五六", 4, "3 4"},    // no comma at a start
             Case{"一二三（四五", 4, "3 3"},      // no opening bracket at an end
             Case{"造成一百12345点", 4, "4 6"},   // a number stays whole
             Case{"战力比12.8万", 4.5f, "3 5"},   // with its unit
             Case{"一二三12京/30京", 6, "3 7"},   // and with the total behind "/"
             Case{"千万万万万", 3, "3 2"},        // but units without a number may be parted
             Case{"ab cdefgh ij", 3.5f, "3 7 2"}, // words stay whole, but the space behind one may stick out
             Case{"一二\n\n三", 4, "2 0 1"},
             Case{"", 4, "0"},
         })
        EXPECT_EQ(Lines(c.text, c.width), c.lines) << c.text;
    // This is the length of the printed counts: one unbroken line would give "26", which is two
    // characters, while two lines give at least four and a space.
    EXPECT_GT(Lines("abcdefghijklmnopqrstuvwxyz", 4).size(), 4u); // longer than any line: broken somewhere
    EXPECT_EQ(Lines("一二三四五六七八九", 4, 2), "4 3…");
    EXPECT_EQ(Lines("一二三四", 4, 1), "4");
}

TEST(TextShapeTest, ALogThatGrewLooksLikeOneShapedAtOnce) {
    std::string log = "<color=red>一\n二</color>\n三\n";
    TextShape grown, fresh;
    grown.SetText(log);
    grown.Fit(100);
    log.erase(0, log.find('\n') + 1); // the first line goes, and with it the colour of the second
    log += "四";
    // The same shape is used again on purpose: what it keeps from the first text must not bring
    // back the red of a line whose opening tag is gone.
    grown.SetText(log);
    grown.Fit(100);
    fresh.SetText(log);
    fresh.Fit(100);
    ASSERT_EQ(grown.LineCount(), 3);
    ASSERT_EQ(fresh.LineCount(), 3);
    for (std::size_t i = 0; i < 3; i++) {
        EXPECT_EQ(grown.Lines()[i].first->glyph, fresh.Lines()[i].first->glyph);
        EXPECT_EQ(grown.Lines()[i].first->colored, fresh.Lines()[i].first->colored);
        EXPECT_EQ(grown.Lines()[i].top, fresh.Lines()[i].top);
    }
}

TEST(TextShapeTest, AnEndlessTextEnds) {
    TextShape shape;
    shape.SetText(std::string(1'000'000, '\n'));
    shape.Fit(100);
    EXPECT_EQ(shape.LineCount(), 20'000);
}

TEST(TypesetterTest, LinesAreSetAsWhatTheyAre) {
    using enum Typeset;
    // A fact is parted at its colon, ASCII or Chinese, with its value at the right. At a width of
    // 500 two or three short facts share a row, at 300 each has its own. A long value takes a row
    // for itself or goes on indented below. "1." opens a list entry, but "1.5" is a number and
    // stays in its line.
    const struct {
        Typeset typeset;
        const char* text;
        float width;
        const char* set;
    } cases[] = {
        {Facts, "a:1\nb：2\nc  +3 +4\n", 500, "a|>1|_b|>2\nc|>+3 +4"},
        {Facts, "a:1\nb:2", 300, "a|>1\nb|>2"},
        {Facts, "a:1\nb:一二三四五六七八九十一二三\nc:3", 500, "a|>1\nb|>?????????????\nc|>3"},
        {Facts, "a:1   b:2   c:3\nd:4", 500, "a|>1|_b|>2|_c|>3\nd|>4"},
        {Facts, "foe\na:1\n\nme\na:2", 300, "#foe\na|>1\n#me\na|>2"},
        {Facts, "a:一二，三四五六七八九十", 200, "a|_????????\n_???"},
        {Facts, "gives +5%，for ever", 500, "gives +5%?for ever"},
        {Thing, "  +3 sword\nworth:5", 300, "+3 sword\nworth|>5"},
        {Prose, "<color=red>head</color>\nword: this", 300, "#head\nword: this"},
        {Prose, "1.一二三四五六七八九十\n1.5 times", 200, "1.|_????????\n_??\n1.5 times"},
        {Facts, ":\n\n \n+", 300, "#:\n+"},
        {Thing, "", 300, ""},
    };
    for (const auto& [typeset, text, width, set] : cases)
        EXPECT_EQ(Typesetting(typeset, text, width), set);
}

TEST_F(TextControlTest, GrowsWithItsLinesAndTakesItsStylesColour) {
    Layouter::SetElementAndStyles(canvas, "column", "");
    Object& object = canvas.Create("Text");
    Layouter::SetElementAndStyles(object, "text", "worth");
    auto& text = object.Add<Text>();
    text.Set("一");
    // The height of one line is the unit for what follows, so the test doesn't depend on the size
    // of the letters.
    float line = text.HeightFor(90);
    text.Set("一二三四五六七八九十");
    EXPECT_NEAR(text.HeightFor(90) / line, 2, 0.3);
    text.Append("\n十一");
    EXPECT_NEAR(text.HeightFor(90) / line, 3, 0.3);
    EXPECT_EQ(Layouter::LettersOf(object).color, (Color{241, 197, 80}));
}

TEST(SpritesTest, TheTableNamesPortraitsPetsAndPatterns) {
    // These counts must fit the ranges that the game draws from, such as portraits 100 to 149 and
    // 200 to 249, pets 1 to 72 and frames 800001 to 800060.
    EXPECT_EQ(Sprites::Names("icon/Boy").size(), 50u);
    EXPECT_EQ(Sprites::Names("icon/Girl").size(), 50u);
    EXPECT_EQ(Sprites::Names("DrMonsterLv2").size(), 72u);
    EXPECT_EQ(Sprites::Names("icon/Head Frames").size(), 60u);
    EXPECT_EQ(Sprites::Get("Brush/剑").character, "剑");
    EXPECT_EQ(Sprites::Get("UI/Equipment/1250").character, "剑");
    EXPECT_EQ(Sprites::Get("UI/Prop/9010001").character, "攻"); // the longer pattern wins
}
