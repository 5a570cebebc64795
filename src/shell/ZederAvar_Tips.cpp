/*
 * Speaks to the player through a single dialog, held in `go`, and through toasts whose text also
 * goes into the fight's log. ShowTip replaces the dialog; Confirm and OfferInDialog then add
 * buttons to it. ShowRollTip moves the toasts clear of what is being read, queues a new one in
 * `tps`, oldest first, and has NewMethod trim the log. PaceToasts counts its own calls and takes
 * the oldest toast away when its time is up.
 */
#include "engine/Clock.h"
#include "engine/Controls.h"
#include "engine/Input.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"
#include "shell/showROLL.h"
#include <algorithm>

namespace {
constexpr auto BattleLog = "Fight/BigLog/Viewport";
// What toasts mustn't cover where it stands low on the page, and how far above it they begin.
struct KeptClear {
    const char* path;
    float gap;
};
// The fight's own log has room at its end.
constexpr KeptClear AllKeptClear[] = {
    {"Fight/BigLog", 8}, {"ShowObject/Content", 8}, {"Fight/BGClick/Exp", 32}, {"Fight/SoarFightLog/Exp", 32}};
constexpr int LongestLog = 10000; // characters
constexpr int LogMargin = 20;     // lines above the player's own limit
constexpr int MostToasts = 4;     // beyond them a new one isn't counted any more
constexpr int FewToasts = 2;      // so few stay long enough to be read
constexpr double QuietStart = 7;  // seconds without new toasts: the start has a lot to say

// Texts of the machinery that must not reach the player.
struct Replacement {
    const char* part;
    const char* instead;
};
constexpr Replacement Replacements[] = {
    {"500 Internal Server Error", "服务器繁忙，耐心等待公告或者联系群主。。。"},
    {"token", "出现这种情况有2种原因\n1.GM登陆了你的账号\n2.GM给你生成了礼包\n重进游戏即可解决"},
    {"Cannot connect to destination host", "游戏正在维护中，请稍候再试\n或者联系群主解决"},
};

// The first match in the table wins and replaces the whole text, not just the part that was found.
std::string ForThePlayer(const std::string& content) {
    for (const auto& [part, instead] : Replacements)
        if (content.find(part) != content.npos)
            return instead;
    return content;
}

// Behind a window there is nothing to read or to press.
bool BehindWindow(const Object& object, Rect place) {
    // Only the centre of the place is probed. Touching nothing, a part of the object or something
    // that contains it doesn't count as a window.
    Object* touched = Input::Touched({place.x + place.width / 2, place.y + place.height / 2});
    return touched && !touched->Within(object) && !object.Within(*touched);
}

bool Contains(std::string_view text, std::string_view part) {
    return text.find(part) != text.npos;
}

// A line so long that it becomes several: those are read from the left.
bool HasParagraph(std::string_view message) {
    constexpr int LongLine = 60;
    auto lines = Split(message, "\n");
    return std::any_of(lines.begin(), lines.end(),
                       [](std::string_view line) { return CountCharacters(line) > LongLine; });
}
}

std::string TrimmedLog(const std::string& log, int longest) {
    auto lines = Split(log, "\n");
    // The tag check below reads the first five lines without looking at the count, so shorter logs
    // must leave here.
    if (lines.size() < 6)
        return log;
    int count = static_cast<int>(lines.size());
    // With a limit of 100, a log of 130 lines loses 10 and keeps 120; one of 110 lines loses none.
    // The margin comes on top of the limit.
    int skip = std::max(count - longest - LogMargin, 0);
    // A line that ends what an earlier one began would lose its beginning.
    for (std::size_t i = 0; i < 5; i++)
        for (std::string tag : {"color", "size", "b"})
            if (Contains(lines[i], "</" + tag) && !Contains(lines[i], "<" + tag))
                skip++;
    if (skip == 0)
        return log;
    auto first = static_cast<std::size_t>(skip);
    // The lines are views into `log`, so the distance between the pointers is where the first kept
    // line starts.
    return first < lines.size() ? log.substr(static_cast<std::size_t>(lines[first].data() - log.data())) : "";
}

// When it returns early, the dialog before stays open and `go` still points to it. Callers that go
// on to use `go` must reckon with that.
void ZederAvar::ShowTip(const std::string& content, bool white) {
    if (content.empty() || noshowtip || !canvas)
        return;
    if (go)
        go->Destroy();
    Object& dialog = canvas->CreateFrom("Prefab/Dialog");
    go = &dialog;

    std::string message = ForThePlayer(content);
    Object& text = dialog.At("Image/Text");
    text.SetText(message);
    if (white)
        text.Get<Text>()->SetColor({});
    if (HasParagraph(message))
        Layouter::SetStyles(text, "body");
    // Copies what the dialog shows, after ForThePlayer has replaced it.
    dialog.At("Button").OnClick([message] { UIManager::Copy(message); });
    dialog.Show();
}

void ZederAvar::Confirm(const std::string& content, std::function<void()> action, const std::string& yes,
                        const std::string& title) {
    Object* before = go;
    ShowTip(content);
    // An unchanged `go` means that the question wasn't shown. Going on would hang the action on
    // the button of an unrelated dialog.
    if (!go || go == before)
        return;
    if (!title.empty())
        go->At("Text (1)").SetText(title);
    go->At("Cancel").Show();
    Object& agree = go->At("Return");
    agree.SetText(yes);
    // `done` belongs to this one question, so a second press on the same button doesn't run the
    // action again.
    agree.OnClick([action = std::move(action), done = false]() mutable {
        if (!std::exchange(done, true))
            action();
    });
}

// Adds to whatever dialog is in `go`, so the dialog must be shown first. While muted it does
// nothing, as `go` may then be an earlier one.
void ZederAvar::OfferInDialog(const std::string& label, std::function<void()> action) {
    if (noshowtip || !go)
        return;
    Object& other = go->At("Other");
    other.SetText(label);
    other.OnClick(std::move(action));
    other.Show();
}

void ZederAvar::QuestionLog(int index, const std::string& content) {
    // 7 becomes "007" and 42 becomes "042"; longer codes stay as they are.
    std::string code = numbers::Text(index);
    if (code.size() < 3)
        code.insert(0, 3 - code.size(), '0');
    ShowTip("<color=red>" + content + "\n错误代码:" + code + "</color>");
}

void ZederAvar::ShowTipALL(const std::string& content) {
    ShowTip(content);
    ShowRollTip(content);
}

void ZederAvar::ShowRollTip(const std::string& content) {
    Object* log = canvas ? canvas->Find(BattleLog) : nullptr;
    if (content.empty() || noshowtip || !log)
        return;
    Text* text = log->At("Content").Get<Text>();
    if (CountCharacters(text->Get()) > LongestLog)
        text->Set("");

    KeepToastsClear();
    // Without a toast to spare the text still reaches the log below.
    if (Object* toast = TakeToast()) {
        toast->SetText(content);
        if (tps.size() <= MostToasts)
            tps.push_back(toast);
        toast->Show();
    }
    // Counts the new toast, too. From -45 it takes 53 calls of PaceToasts to reach 8. With more
    // toasts the countdown runs on, so that a steady stream can't keep the oldest in place.
    if (tps.size() <= FewToasts)
        tipcd = -45;

    text->Append(text->Get().empty() ? content : "\n" + content);
    NewMethod();
}

// Toasts waiting in the pool are used first, even during the quiet start; the limits below only
// hold back the creation of new ones.
Object* ZederAvar::TakeToast() {
    if (!tipPool.empty()) {
        Object* toast = tipPool.front();
        tipPool.erase(tipPool.begin());
        return toast;
    }
    if (tps.size() > MostToasts || Clock::Game() <= QuietStart)
        return nullptr;
    return &canvas->At("TipPool").CreateFrom("ShowAnim/Showtip2");
}

// They rise above the bottom bar, and above what is read or was just pressed when that lies there.
void ZederAvar::KeepToastsClear() {
    constexpr float BottomBar = 92, Height = 140, Gap = 8;
    float lowest = canvas->Place().height - BottomBar, bottom = lowest;
    // On a canvas 1000 high, `lowest` is 908. Something at 800 with a height of 50 reaches into
    // the 140 above that, so with a gap of 8 `bottom` becomes 792 and the offset -116. Each call
    // starts from the `bottom` that the one before left, so the toasts only ever move further up.
    auto rise = [&](Object* covered, float gap) {
        if (!covered || !covered->Visible())
            return;
        Rect place = covered->Place();
        bool inTheWay = place.y > lowest / 2 && place.y < bottom && place.y + place.height > bottom - Height;
        if (inTheWay && !BehindWindow(*covered, place))
            bottom = place.y - gap;
    };
    for (auto [path, gap] : AllKeptClear)
        rise(canvas->Find(path), gap);
    rise(Button::LastPressed(), Gap);
    Object& toasts = canvas->At("TipPool");
    if (toasts.Offset().y != bottom - lowest)
        toasts.SetOffset({0, bottom - lowest});
}

void ZederAvar::PaceToasts() {
    if (!tps.empty())
        KeepToastsClear(); // what has opened since then, too
    if (++tipcd < 8 || tps.empty())
        return;
    // The size still includes the toast about to go. With one or two the next wait is 23 calls,
    // with more it is 8.
    tipcd = tps.size() <= FewToasts ? -15 : 0;
    Object* oldest = tps.front();
    tps.erase(tps.begin());
    oldest->Hide();
}

void ZederAvar::NewMethod() {
    Object& log = canvas->At(BattleLog);
    Text* text = log.At("Content").Get<Text>();
    // Before there is a role, the default limit of the settings applies.
    int longest = Player::current ? Player::current->log->maxlogcount : LogSetting().maxlogcount;
    std::string trimmed = TrimmedLog(text->Get(), longest);
    if (trimmed != text->Get())
        text->Set(std::move(trimmed));
    if (ScrollView* view = log.Get<ScrollView>())
        view->ScrollTo(1);
}

void ZederAvar::ClearLog() {
    canvas->At(BattleLog).At("Content").SetText("");
    // Comes after the emptying, so that this message becomes the first line of the new log.
    ShowRollTip("清理完毕");
}

Task ZederAvar::AdjustmentLog(std::string show) {
    co_await Seconds(0.2);
    ShowRollTip(show);
}

void ZederAvar::CopyLog(const std::string& json) {
    UIManager::Copy(json);
}
