#pragma once
#include "engine/Component.h"

// Keeps a picture of a new account's name and password, for the day the player changes the phone.
class CaptureScreenshotMgr : public Component {
public:
    void CaptureScreenshot();

private:
    Task Capture();
};
