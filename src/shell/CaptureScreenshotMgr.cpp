/*
 * Saves a picture of the screen to the home folder, except on iOS, and on Android then tells the
 * player its path. The work is a task, as it has to wait for the screen.
 */
#include "shell/CaptureScreenshotMgr.h"
#include "engine/Application.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "model/GameConfig.h"
#include "model/World.h"
#include "shell/UIManager.h"

namespace {
const Registered<CaptureScreenshotMgr> registered{"CaptureScreenshotMgr"};
}

void CaptureScreenshotMgr::CaptureScreenshot() {
    if (!GameConfig::isIos())
        Run(Capture());
}

Task CaptureScreenshotMgr::Capture() {
    std::string path =
        Application::HomeFolder() + "/Zorvane账号密码" + numbers::Text(Random::Whole(10000, 99998)) + ".png";
    co_await NextFrame(); // the panel with the account is on the screen by then
    if (!Application::TakePicture(path) || !GameConfig::isAndroid())
        co_return;
    // The tip is held back until the UIManager exists, which is checked once a second.
    while (!UIManager::instance)
        co_await Seconds(1);
    co_await Seconds(3);
    Game().ShowRollTip("账号已经截屏保存到：" + path);
}
