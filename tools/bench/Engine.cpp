/*
 * Measures the engine without the rules of the game, on scenes built here: a long list, a page
 * full of text and a growing log. They take turns under one root, which is emptied before the next
 * is built, so references into a scene end with it. The screen lies in memory and must live
 * through the whole function, because each frame is painted on it.
 */
#include "Bench.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Scene.h"
#include "engine/Screen.h"

namespace {

// A row has ten objects: itself and, for each of three columns, a part, a group and a text. These
// numbers also go into the printed descriptions, so change them together with BuildList.
constexpr int Rows = 1000, RowsOnScreen = 24, ObjectsInARow = 10;
constexpr std::size_t LongestLog = 10000;
constexpr int PageLines = 40, LettersInALine = 32;

// A list that is much longer than the screen. Each row holds three texts and some boxes to lay them out.
void BuildList(Object& parent) {
    Object& list = parent.Create("List");
    list.Add<ScrollView>();
    Layouter::SetElementAndStyles(list, "scroll", "");
    for (int i = 0; i < Rows; i++) {
        Object& row = list.Create("Row" + std::to_string(i));
        Layouter::SetElementAndStyles(row, "row", "number-row");
        for (int column = 0; column < 3; column++) {
            Object& part = row.Create("Part" + std::to_string(column));
            Layouter::SetElementAndStyles(part, "column", "");
            Layouter::Set(part, "grow", "1");
            Object& group = part.Create("");
            Layouter::SetElementAndStyles(group, "row", "");
            Object& text = group.Create("Text");
            Layouter::SetElementAndStyles(text, "text", column == 1 ? "quiet" : "");
            // The number differs for each text, as in row 2, column 1: 2 * 3 + 1 = 7. No two texts
            // in the list are equal.
            text.Add<Text>().Set("青石镇第" + std::to_string(i * 3 + column) + "号");
        }
    }
}

void FillPage(Object& page) {
    page.Add<Text>();
    Layouter::SetElementAndStyles(page, "text", "small");
    std::string text, all = "青石镇外剑气纵横三万里一剑光寒十九洲云中有客踏雪而来问道于山川湖海之间不知今夕何年";
    for (int line = 0; line < PageLines; line++) {
        for (int i = 0; i < LettersInALine; i++)
            text += all.substr(static_cast<std::size_t>((line * 7 + i) % 40) * 3, 3);
        text += '\n';
    }
    page.SetText(text);
}

}

void MeasureEngine() {
    auto screen = Screen::InMemory(540, 960);
    Object& root = Scene::Create("Canvas");
    Layouter::SetElementAndStyles(root, "stack", "");
    std::string objects = std::to_string(Rows * ObjectsInARow) + " objects, " + std::to_string(Rows * 3) + " texts";

    Time(
        "building a scene and its first picture",
        [&] {
            // Clears the list of the previous run, so that each run builds just one. The list of
            // the last run stays for the next measurements.
            root.DestroyChildren();
            BuildList(root);
            Frame();
        },
        objects);

    // Taken only now, because each run above destroyed the list before it. It is valid until the
    // root is emptied again.
    Object& list = root.Child(0);
    Time("an idle frame", Frame, objects);
    Time(
        "a frame in which the list scrolls",
        [&, at = 0.f]() mutable {
            // The position carries over between runs, so each frame asks for a place 7 further
            // down.
            Layouter::Scroll(list, at += 7);
            Frame();
        },
        objects);
    Time(
        "a busy frame: every text on the screen changes",
        [&, n = 0]() mutable {
            // The counter moves each number by 37 a frame: row 2, column 1 shows 1044 at first and
            // then 1081. The numbers stay between 1000 and 9999, so they keep four digits.
            n++;
            for (int row = 0; row < RowsOnScreen; row++)
                for (int column = 0; column < 3; column++)
                    list.Child(row).Child(column).Child(0).SetText(
                        numbers::Text(std::int64_t{1000} + (n * 37 + row * 3 + column) % 9000));
            Frame();
        },
        objects);

    root.DestroyChildren();
    FillPage(root.Create("Page"));
    Time(
        "a page drawn anew",
        [] {
            // Without this the page would be unchanged since the last frame, and the run wouldn't
            // measure a full drawing.
            Screen::Current()->Forget();
            Frame();
        },
        std::to_string(PageLines * LettersInALine) + " glyphs");

    root.DestroyChildren();
    Object& view = root.Create("Log");
    view.Add<ScrollView>();
    Layouter::SetElementAndStyles(view, "scroll", "card");
    Object& content = view.Create("Content");
    Layouter::SetElementAndStyles(content, "text", "");
    auto& log = content.Add<Text>();
    const std::string line = "第128回合 云中剑客使出 <color=purple>金刚伏魔</color>，造成 <color=red>12,408</color> "
                             "点伤害，寒潭水鬼还剩三成气血\n";
    std::string text;
    // Each line begins with the length of the text so far, which makes the lines differ.
    while (text.size() + line.size() < LongestLog * 3) // three bytes a character
        text += std::to_string(text.size()) + line;
    log.Set(text);
    Frame();
    Time(
        "a frame in which the log gains a line and loses its first",
        [&, n = 0]() mutable {
            // Removes the first line with its line break. One line goes and one comes, so the log
            // keeps nearly the same length however many runs there are.
            text.erase(0, text.find('\n') + 1);
            text += std::to_string(n++) + line;
            log.Set(text);
            Frame();
        },
        "a log of " + std::to_string(LongestLog) + " characters");
    // Ends the scene, so that its objects don't burden whatever is measured next.
    Scene::Close();
}
