#include "shell/Notifier.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/RichText.h"
#include "engine/Screen.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include "shell/ToastRoom.h"
#include <algorithm>

namespace {
constexpr int LongestLog = 10000; // characters
constexpr int LogMargin = 20;     // lines by which the log may exceed the player's limit
constexpr int MostToasts = 5;
constexpr int LongestToast = 40;    // letters
constexpr int LongestReminder = 80; // letters; of a longer tip, a toast shows only the first line
constexpr int MostToastLines = 4;   // the lines of a longer text are joined into one
constexpr int FewToasts = 2;        // up to this number, each stays long enough to be read
constexpr int FramesPerPlacing = 4; // frames from one placing of the toasts to the next
// Real seconds that the oldest toast stays: in a crowd, among few, and among few after a new one has come.
constexpr double Beat = 1.0 / 30;
constexpr double StaysInACrowd = 8 * Beat, StaysAmongFew = 23 * Beat, StaysWhenNew = 53 * Beat;
constexpr float LogUnderToasts = 0.2F;
constexpr double QuietStartSeconds = 7; // seconds without new toasts: the start has a lot to say

// A part of a technical text that must not reach the player, and the words that replace that text.
struct Replacement {
    const char* part;
    const char* instead;
};
constexpr Replacement Replacements[] = {
    {"500 Internal Server Error", "服务器繁忙，耐心等待公告或者联系群主。。。"},
    {"token", "出现这种情况有2种原因\n1.GM登陆了你的账号\n2.GM给你生成了礼包\n重进游戏即可解决\n\n"
              "账号在别的电脑上登录\n或者游戏开了一年没关，也会这样"},
    {"Cannot connect to destination host", "游戏正在维护中，请稍候再试\n或者联系群主解决"},
};

// The text without its size tags, so that the log's window holds whole lines.
std::string WithoutSizes(std::string text) {
    for (std::size_t at; (at = text.find("<size=")) != text.npos;)
        text.erase(at, std::min(text.find('>', at), text.size() - 1) - at + 1);
    return Replace(text, "</size>", "");
}

int PrintedLetters(std::string_view line) {
    RichText text(line);
    int letters = 0;
    for (char32_t letter = 0; text.Next(letter);)
        letters++;
    return letters;
}

// Whether a line is as long as a paragraph; such text is aligned left.
bool HasParagraph(std::string_view message) {
    constexpr int LongLine = 60;
    auto lines = Split(message, "\n");
    return std::any_of(lines.begin(), lines.end(),
                       [](std::string_view line) { return PrintedLetters(line) > LongLine; });
}
}

std::string ForThePlayer(const std::string& content) {
    for (const auto& [part, instead] : Replacements)
        if (Contains(content, part))
            return instead;
    return content;
}

std::string TrimmedLog(const std::string& log, int longest) {
    constexpr std::size_t LongestMessage = 5; // lines
    auto lines = Split(log, "\n");
    if (lines.size() <= LongestMessage)
        return log;
    int count = static_cast<int>(lines.size());
    int skip = std::max(count - longest - LogMargin, 0);
    // The log can't begin with a line that closes a tag of an earlier one.
    for (std::size_t i = 0; i < LongestMessage; i++)
        for (std::string tag : {"color", "size", "b"})
            if (Contains(lines[i], "</" + tag) && !Contains(lines[i], "<" + tag))
                skip++;
    if (skip == 0)
        return log;
    auto first = static_cast<std::size_t>(skip);
    return first < lines.size() ? log.substr(static_cast<std::size_t>(lines[first].data() - log.data())) : "";
}

// ---- dialogs

Object* Notifier::Show(Message message) {
    message.text = ForThePlayer(message.text);
    return ShowAsItStands(message);
}

Object* Notifier::ShowAsItStands(const Message& message) {
    if (message.text.empty() || World::noshowtip)
        return nullptr;
    if (auto cutOff = std::exchange(speech, std::nullopt); cutOff && OpenDialog())
        waiting.push_front(std::move(*cutOff));
    // What this dialog says needn't be said again after it.
    std::erase_if(waiting, [&](const Message& other) { return ForThePlayer(other.text) == message.text; });
    if (go)
        go->Destroy();
    go = &root.CreateFrom("Prefab/Dialog");

    Object& text = go->At("Image/Text");
    text.SetText(message.text);
    if (message.leftAligned || HasParagraph(message.text))
        Layouter::SetStyles(text, "body");
    if (!message.title.empty())
        go->At("Text (1)").SetText(message.title);
    go->At("Beside").SetInteractable(!message.insistent);
    go->At("Button").OnClick([content = message.text] { Application::SetClipboard(content); });
    go->Show();
    return go;
}

void Notifier::Advise(const Message& message) {
    if (std::exchange(advised, message.text) != message.text)
        AddToLog(message.title + "：" + message.text);
    ShowInTurn(message);
}

void Notifier::ShowInTurn(const Message& message) {
    auto saysIt = [&](const Message& other) { return other.text == message.text; };
    if ((IsAdvising() && saysIt(*speech)) || std::ranges::any_of(waiting, saysIt))
        return;
    waiting.push_back(message);
    ShowNextWaiting();
}

void Notifier::ShowNextWaiting() {
    if (waiting.empty() || World::noshowtip || OpenDialog())
        return;
    Message said = std::move(waiting.front());
    waiting.pop_front();
    if (Show(said))
        speech = std::move(said);
}

void Notifier::Introduce(const std::string& content) {
    if (content.empty() || World::noshowtip)
        return;
    if (introduced.insert(content).second)
        ShowTip(content);
    else
        Toast(PrintedLetters(content) > LongestReminder ? content.substr(0, content.find('\n')) : content);
}

void Notifier::Ask(Question question) {
    // A question is the game's own: what looks technical in it is a player's name.
    Object* dialog = ShowAsItStands({question.text, question.title});
    if (!dialog)
        return;
    dialog->At("Cancel").Show();
    Object& agree = dialog->At("Return");
    agree.SetText(question.yes);
    agree.OnClick([action = std::move(question.action), done = false]() mutable {
        if (!std::exchange(done, true))
            action();
    });
}

void Notifier::OfferInDialog(const std::string& label, std::function<void()> action) {
    if (World::noshowtip || !go)
        return;
    Object& other = go->At("Other");
    other.SetText(label);
    other.OnClick(std::move(action));
    other.Show();
}

void Notifier::QuestionLog(int index, const std::string& content) {
    std::string code = numbers::Text(index);
    if (code.size() < 3)
        code.insert(0, 3 - code.size(), '0');
    ShowTip("<color=red>" + content + "\n错误代码:" + code + "</color>");
}

void Notifier::CloseDialog() {
    if (go)
        go->Hide();
}

// ---- toasts

void Notifier::ShowRollTip(const std::string& content) {
    if (content.empty() || World::noshowtip || !log)
        return;
    // A long text that the open dialog shows needs no toast.
    Object* dialog = OpenDialog();
    if (PrintedLetters(content) <= LongestToast || !dialog || dialog->At("Image/Text").Text() != content)
        ShowInFreeToast(content);
    AddToLog(content);
}

void Notifier::Toast(const std::string& content) {
    if (auto shown = ShownToasts(); shown.size() >= MostToasts)
        shown.front()->Hide();
    ShowInFreeToast(content);
}

void Notifier::ShowInFreeToast(const std::string& content) {
    if (Object* toast = FreeToast()) {
        toast->SetText(std::ranges::count(content, '\n') < MostToastLines ? content : Replace(content, "\n", "  "));
        toast->Show();
    }
    framesToPlacing = 0;
    if (ShownToasts().size() <= FewToasts)
        tipcd = Clock::Real() + StaysWhenNew;
}

std::vector<Object*> Notifier::ShownToasts() const {
    auto shown = toasts.Children();
    std::erase_if(shown, [](const Object* toast) { return !toast->IsShown(); });
    return shown;
}

void Notifier::DropToasts() {
    for (Object* toast : ShownToasts())
        toast->Hide();
}

Object* Notifier::FreeToast() {
    for (Object* toast : toasts.Children())
        if (!toast->IsShown())
            return toast;
    if (toasts.ChildCount() >= MostToasts || Clock::Game() <= QuietStartSeconds)
        return nullptr;
    return &toasts.CreateFrom("ShowAnim/Showtip2");
}

void Notifier::PlaceToasts() {
    framesToPlacing = FramesPerPlacing;
    if (toasts.Index() != toasts.Parent()->ChildCount() - 1)
        toasts.ToFront(); // in front of a dialog, too
    Screen::Arrange();
    Rect screen = root.Place(), room = RoomForToasts(screen, toasts.Place().height, log);
    Layouter::Set(toasts, Measure::Width, room.width);
    Screen::Arrange();
    for (auto shown = ShownToasts(); shown.size() > 1 && toasts.Place().height > room.height; shown = ShownToasts()) {
        shown.front()->Hide();
        Screen::Arrange();
    }
    float bottom = std::max(room.Bottom(), screen.y + toasts.Place().height);
    Point offset{room.x - screen.x - (screen.width - room.width) / 2, bottom - screen.Bottom()};
    if (toasts.Offset() != offset)
        toasts.SetOffset(offset);
    FadeLog(log && room.Overlaps(log->Place()) ? LogUnderToasts : 1);
}

void Notifier::FadeLog(float alpha) {
    if (log && log->Alpha() != alpha)
        log->SetAlpha(alpha);
}

void Notifier::PaceToasts() {
    ShowNextWaiting();
    if (ShownToasts().empty())
        return FadeLog(1);
    if (--framesToPlacing <= 0)
        PlaceToasts(); // pages open and close under them
    auto shown = ShownToasts();
    if (Clock::Real() < tipcd)
        return;
    tipcd = Clock::Real() + (shown.size() <= FewToasts ? StaysAmongFew : StaysInACrowd);
    shown.front()->Hide();
}

// ---- the log

void Notifier::AddToLog(const std::string& content) {
    if (!log)
        return;
    Text& text = *log->At("Content").Get<Text>();
    if (text.Get().size() > LongestLog && CountCharacters(text.Get()) > LongestLog)
        text.Set("");
    text.Append((text.Get().empty() ? "" : "\n") + WithoutSizes(content));
    int longest = Player::current ? Player::current->log->maxlogcount : LogSetting().maxlogcount;
    if (std::string trimmed = TrimmedLog(text.Get(), longest); trimmed != text.Get())
        text.Set(std::move(trimmed));
    log->Get<ScrollView>()->ScrollTo(1);
}

void Notifier::ClearLog() {
    if (log)
        log->At("Content").SetText("");
    ShowRollTip("清理完毕");
}
