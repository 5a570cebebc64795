#pragma once
#include "engine/Component.h"

// Keeps a picture of a new account's name and password, for the day when the player changes phones.
class CaptureScreenshotMgr : public Component {
public:
    void CaptureScreenshot();

private:
    Task Capture();
};
