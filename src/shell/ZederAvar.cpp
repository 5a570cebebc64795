#include "shell/ZederAvar.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Scene.h"
#include "engine/Strings.h"
#include "model/Batch.h"
#include "model/GameConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "persistence/PlayerInfo.h"
#include "server/LoginRole.h"
#include "shell/MarkerComponents.h"
#include "shell/Panel.h"
#include "shell/ScreenWidth.h"
#include "shell/UIManager.h"
#include <cmath>

namespace {
constexpr double SaveEvery = 60;        // seconds of play
constexpr int UploadEvery = 360;        // minutes of play
constexpr double StepEvery = 30.1;      // real seconds
constexpr float FirstSteppedLevel = 20; // the periodic step is for roles that have begun to play
constexpr float FirstFreeLevel = 80;    // from then on a role may stay in an old area
constexpr auto QuitQuestion = "退出将放弃当前副本和秘境\n是否要退出";

const Registered<ZederAvar> registered{"ZederAvar"};

// Tells the player that a save wasn't uploaded. Somebody who has just bought something and hears only of a failure
// would buy it again, so this also says that purchases count. It speaks of none in particular, as the clock and new
// levels cause uploads, too. It waits its turn, since the dialog about a purchase may still be open.
void TellOfMissedUpload(const std::string& hindrance) {
    if (!ZederAvar::instance)
        return;
    Notifier& notifier = *ZederAvar::instance->notifier;
    // Another request of the same press may have failed just before, advising to try again. That dialog is closed.
    if (notifier.OpenDialog() && notifier.OpenDialog()->At("Image/Text").Text().starts_with(hindrance))
        notifier.CloseDialog();
    std::string kept = PlayerInfo::unwritten ? "" : "，进度已经保存在本机";
    notifier.ShowInTurn(
        {"<color=#00ff00>买到和领到的都算数" + kept + "</color>\n只是云存档没有传上去\n\n" + hindrance, "云存档"});
}
}

void ZederAvar::Init() {
    lastFrame = Clock::Real();
    World::noshowtip = World::nolog = oldversion = false;
    test = test2 = saveeditor = false;
    World::selllog = true;
    canvas = Scene::Find("Canvas");
    auto* log = canvas->GetBelow<ToastLog>();
    notifier.emplace(*canvas, log ? &log->node : nullptr);
}

bool ZederAvar::InLoginScene() const {
    return &node == canvas;
}

void ZederAvar::Start() {
    if (InLoginScene())
        return;
    Run(ShowNoticeSoon());
    LoginRole::instance->beforeStop = [] { Panel::Tell(&Panel::LockForMaintenance); };
    LoginRole::instance->onHindrance = TellOfMissedUpload;
}

void ZederAvar::Destroyed() {
    if (instance == this)
        instance = nullptr;
}

Task ZederAvar::ShowNoticeSoon() {
    co_await Seconds(1);
    co_await ShowNotice();
}

Task ZederAvar::AdjustmentLog(std::string show) {
    co_await Seconds(0.2);
    notifier->ShowRollTip(show);
}

void ZederAvar::Update() {
    notifier->PaceToasts();
    if (Clock::Real() - tim >= StepEvery) {
        tim = Clock::Real();
        PeriodicStep();
    }
    if (!InLoginScene())
        CountPlayTime();
    if (stopDue && !InBatch())
        StopInOldArea();
    if (oldversion && !notifier->OpenDialog())
        AskForUpdate();
    if (Input::WasPressed("Escape"))
        GoBack();
}

void ZederAvar::GoBack() {
    auto windows = Panel::All<ClosesWithEscape>();
    std::erase_if(windows, [](const Panel* window) { return !window->node.IsVisible(); });
    if (notifier->IsAdvising())
        notifier->CloseDialog();
    else if (!windows.empty() && !notifier->OpenDialog())
        windows.back()->node.Hide();
    else
        BtnQuitClick(true);
}

void ZederAvar::PeriodicStep() {
    LoginRole* server = LoginRole::instance;
    auto role = Player::current;
    if (!role || !server || role->level < FirstSteppedLevel)
        return;
    bool oldArea = !GameConfig::IOS() && !GameConfig::TestVersion() && server->pdd.areaId < server->MaxArea;
    stopDue = oldArea && role->level < FirstFreeLevel && UIManager::instance;
    server->GetTime(LoginRole::Fetch, true);
    role->log->exittime = server->nowtime.Format(LogSetting::timeformat);
}

// Whether a batch is running. Stopping it would leave the dialogs muted or the screen covered for good.
bool ZederAvar::InBatch() const {
    return World::noshowtip || canvas->At("Occlusion").IsShown();
}

void ZederAvar::StopInOldArea() {
    stopDue = false;
    canvas->At("LimitLV").Show();
    Game().SetTime(0);
}

// Counts game time, so that a faster game saves more often, or real time while the game is paused.
void ZederAvar::CountPlayTime() {
    double sinceLastFrame = Clock::Real() - std::exchange(lastFrame, Clock::Real());
    unsaved += Clock::Scale() > 0 ? Clock::FrameSeconds() : sinceLastFrame;
    if (unsaved < SaveEvery)
        return;
    unsaved = std::fmod(unsaved, SaveEvery); // even if hours have passed in a single frame, one save is enough
    UpdateToTime();
}

void ZederAvar::UpdateToTime() {
    const auto& switches = LoginRole::instance ? LoginRole::instance->kn : std::nullopt;
    if (switches && switches->notVersion && Contains(switches->notVersionList, "-" + Application::Version() + "-"))
        LockForMaintenance();
    if (!Player::current || !UIManager::instance)
        return;
    int minutes = ++Player::current->pc.log.alltime;
    Panel::Tell(&Panel::MinutePassed);
    Game().Autosave(minutes % UploadEvery == 0);
}

void ZederAvar::LockForMaintenance() {
    ScopedSwitch heard(World::noshowtip, false);
    notifier->ShowTip("活动正在维护中，请关注Q群公告\n维护结束后，请重新进入游戏");
    for (Object* tab : canvas->At("DownFunction").Children())
        tab->SetInteractable(false);
    Panel::Tell(&Panel::LockForMaintenance);
}

void ZederAvar::BtnQuitClick(bool tip) {
    if (!tip || GameConfig::androidHaveSdk())
        Application::SaveAndQuit();
    else
        Game().Confirm(QuitQuestion, Application::SaveAndQuit, "退出");
}

bool ZederAvar::IsAskingToQuit() const {
    Object* dialog = notifier->OpenDialog();
    return dialog && dialog->At("Image/Text").Text() == QuitQuestion;
}

void ZederAvar::SetResolution() {
    ScreenWidth::Apply();
}
