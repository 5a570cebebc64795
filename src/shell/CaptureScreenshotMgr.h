#pragma once
#include "engine/Component.h"

// Keeps a picture of the login screen with a new account's name, by which the role can be found again. The password on
// it is masked.
class CaptureScreenshotMgr : public Component {
public:
    void CaptureScreenshot();

private:
    Task Capture();
};
