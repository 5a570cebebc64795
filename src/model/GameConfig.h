#pragma once

// What kind of build this is.
class GameConfig {
public:
    // The store the build was made for, a setting: 2 has a pay shop of its own, 3 comes without a platform SDK.
    static int tapVersion();
    static bool isAndroid();
    static bool isIos();
    static bool androidHaveSdk();

    static bool IOS();           // the iPhone build, or the development environment passing for it
    static bool EditorVersion(); // the development environment
    static bool TestVersion();   // a test build
};
