/*
 * Sends requests to the game server and keeps the game's clock by its answers. Replies to Post and
 * Get pass through Checked, which limits their values and puts errors into the player's words, and
 * TextOrTellError then returns the text or reports the error. Answer times go from TakeTime
 * through GetTime to ParseTime, while FetchTime sets the clock directly and reports only success
 * or failure.
 */
#include "server/LoginRole.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/GameConfig.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"
#include "server/Untrusted.h"
#include "server/WaitNote.h"

namespace {

const Registered<LoginRole> registered{"LoginRole"};

// A login that follows a tap at once would give the screen no time to show it.
constexpr double WaitBeforeRequest = 0.05;
constexpr int FirstServerTime = 101; // smaller ones are commands
constexpr int LeastStep = 5;
constexpr int TicksToFetch = 10;

// An empty result means success to the callers. Status 0, no answer at all, must be tested before
// the range below 400, which would include it. A reply with status 200 can still carry an error,
// for instance when Checked has emptied it.
std::string InPlayersWords(const HttpReply& reply) {
    if (reply.error.empty())
        return "";
    if (reply.status == 0)
        return "连接不上服务器\n请检查网络后再试，一个人玩就重进游戏";
    if (reply.status < 400)
        return "网络不稳定，数据没有收全\n请再试一次";
    if (reply.status >= 500)
        return "服务器繁忙，请稍后再试";
    return "服务器没有接受请求（" + numbers::Text(reply.status) + "）";
}

// Prints once an outage why the server can't be reached: a wrong address, say, or a certificate that has expired.
void TellWhyUnreached(const HttpReply& reply) {
    static bool told = false;
    bool unreached = reply.status == 0 && !reply.error.empty();
    if (unreached && !told)
        Log::Info("no answer from " + Application::Setting("server") + ": " + reply.error);
    // Any reply that did reach the server resets this, so the next outage is printed again.
    told = unreached;
}

// Anybody may run this server, so its answers aren't trusted.
HttpReply Checked(HttpReply reply) {
    // Must run before the error is replaced by the player's words, since the log needs the
    // original reason.
    TellWhyUnreached(reply);
    if (!HasFewValues(reply.text)) {
        reply.text.clear();
        reply.error = "no answer has so many values";
    }
    reply.error = InPlayersWords(reply);
    return reply;
}

}

void LoginRole::Start() {
    LLgoin();
}

void LoginRole::Destroyed() {
    // Another instance may have taken the place already, and its pointer must stay.
    if (instance == this)
        instance = nullptr;
}

// ---- requests

std::string LoginRole::URI(std::string_view word, bool android) const {
    // A configured address wins over the packed ones in "T12", which are separated by "^". The
    // bool serves as the index: iOS takes entry 1 if there is one, and `android` forces entry 0.
    std::string base = Application::Setting("server");
    if (base.empty()) {
        auto bases = Split(Resources::Text("T12"), "^");
        bool second = GameConfig::IOS() && !android && bases.size() > 1;
        base = EncryptionCode::DecompressString(Trim(bases[second]));
    }
    return base.append(word);
}

// The texts are taken by value because the coroutine can pause before it uses them, when a
// caller's temporaries may be gone.
TaskOf<HttpReply> LoginRole::Post(std::string word, std::string body, bool android) {
    if (!GameConfig::EditorVersion())
        co_await RealSeconds(WaitBeforeRequest);
    co_return Checked(co_await Http::Post(URI(word, android), std::move(body)));
}

TaskOf<std::optional<std::string>> LoginRole::Ask(std::string word, std::string body, By by, bool android) {
    // Lives until the coroutine ends, and so spans the whole wait for the answer.
    WaitNote note(by == By::Player);
    co_return TextOrTellError(co_await Post(std::move(word), std::move(body), android), by);
}

TaskOf<std::optional<std::string>> LoginRole::Get(std::string word, By by) {
    co_return TextOrTellError(Checked(co_await Http::Get(URI(word, false))), by);
}

std::optional<std::string> LoginRole::TextOrTellError(HttpReply reply, By by) {
    // Each outcome updates `offline`, also one that the player asked for. If the game's own
    // requests fail, fail, succeed and fail, the first and the last failure are told.
    bool toldBefore = std::exchange(offline, !reply.error.empty());
    if (reply.error.empty())
        return std::move(reply.text);
    if (by == By::Player)
        Game().ShowTip(reply.error);
    else if (!toldBefore)
        Game().ShowInTurn(reply.error); // the player may be reading a question
    return std::nullopt;
}

bool LoginRole::CheckAccepted(const PCode& reply, const std::string& failure) {
    // Only an accepted reply moves the clock. The toast for a refusal therefore shows the time of
    // an earlier answer.
    bool taken = reply.code == "200";
    if (taken)
        TakeTime(reply.time);
    else
        TellRefusal(failure, reply);
    return taken;
}

void LoginRole::TellRefusal(const std::string& failure, const PCode& reply) const {
    Game().ShowRollTip(RefusalOf(failure, reply));
}

std::string LoginRole::RefusalOf(const std::string& failure, const PCode& reply) const {
    return nowtime.Format("yyyy/M/d H:mm:ss") + failure + "\n" + reply.message;
}

std::string LoginRole::PlatformName() {
    switch (Application::CurrentPlatform()) {
    case Application::Platform::Android:
        return "Android";
    case Application::Platform::IPhone:
        return "IPhonePlayer";
    case Application::Platform::Windows:
        return "WindowsPlayer";
    default:
        return "LinuxPlayer";
    }
}

// ---- areas

int LoginRole::Merge(int area) {
    return area == 4 && !GameConfig::IOS() ? 3 : area;
}

// Outside iOS, area 4 gives "3,4" for a ranking and "3" otherwise; on iOS it stays "4".
std::string LoginRole::Merge(int area, bool rank) {
    if (rank && !GameConfig::IOS() && area == 2)
        return "1,2";
    if (rank && !GameConfig::IOS() && area == 4)
        return "3,4";
    return numbers::Text(Merge(area));
}

std::string LoginRole::GetVersion() {
    // Can be called before there is an instance, and then reports area 0.
    int area = instance ? Merge(instance->pdd.areaId) : 0;
    return numbers::Text(area) + "区" + Application::Version();
}

// ---- the clock

void LoginRole::GetTime(int time, bool save) {
    // As `ttt` then holds the command's small number, the next server time is always accepted.
    if (time < FirstServerTime) {
        ttt = time;
        // `av` counts Ticks alone, as a Fetch ends the condition early. The 10th, 20th and 30th
        // Tick ask the server. Other small numbers only reset `ttt`.
        if (time == Fetch || (time == Tick && ++av % TicksToFetch == 0))
            Run(GetT());
        return;
    }
    // Drops times that are earlier than the last one or less than five seconds after it: after
    // 1000, 1004 is ignored and 1005 is taken.
    if (time - ttt < LeastStep) {
        if (save)
            Game().SaveGame(false);
        return;
    }
    ttt = ttttttime = time;
    ParseTime(time);
}

void LoginRole::TakeTime(int time) {
    // Keeps a small number in an answer, such as 0 or 2, from being run as a command.
    if (time >= FirstServerTime)
        GetTime(time, false);
}

void LoginRole::ParseTime(int time) {
    nowtime = DateTime::InChina(time);
    // Has to be set together with `nowtime`, because SecondsSinceAnswer counts from this moment.
    timeTaken = Clock::Real();
}

std::int64_t LoginRole::SecondsSinceAnswer() const {
    return numbers::ToLong(Clock::Real() - timeTaken);
}

std::int64_t LoginRole::Now() const {
    // Both readings are on China's clock, so the time zone cancels out. Anything before 1970
    // counts as 0.
    return std::max<std::int64_t>(0, nowtime - DateTime::InChina(0));
}

Task LoginRole::GetT() {
    if (auto reply = co_await Get("time", By::Game)) {
        GTime answer;
        FromJson(*reply, answer);
        TakeTime(answer.time);
    }
}

TaskOf<bool> LoginRole::FetchTime() {
    // Goes round Get so that no error is shown here: the caller decides what to tell, and
    // `offline` stays as it is. The least step of GetTime doesn't apply either.
    HttpReply reply = Checked(co_await Http::Get(URI("time", false)));
    GTime answer;
    if (!reply.error.empty() || !FromJson(reply.text, answer) || answer.time < FirstServerTime)
        co_return false;
    ParseTime(answer.time);
    co_return true;
}

// The panel is held by reference across the request, so it must exist until the answer arrives.
Task LoginRole::GoSeverEquipStrong(Object& panel) {
    if (co_await FetchTime())
        co_return;
    panel.Hide();
    Game().ShowTip("需要联网才参与活动");
}

std::string LoginRole::GetTimer() const {
    return nowtime.Format("yyyy/M/d");
}

std::string LoginRole::GetNowTimeFormat(DateTime reading) {
    return reading.Format("yyyy/MM/dd/HH:mm:ss");
}

std::string LoginRole::GetNowTimeFormatShort() const {
    return nowtime.Format("yyyy/MM/dd");
}

std::string LoginRole::GetFormatNOWTime() const {
    return nowtime.Format("yyyy-M-d-H-m-s");
}

DateTime LoginRole::NewMethod2(std::string_view hornsForm) {
    return DateTime::ParseOrZero(hornsForm);
}
