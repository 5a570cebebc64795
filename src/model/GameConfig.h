#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A version as one number, 3665 for "3.6.65", by which the version gate compares the game with its server.
double VersionNumber(std::string_view version);
// The parts of a version, {3, 6, 65} for "3.6.65", by which any two versions can be compared.
std::vector<int> VersionParts(std::string_view version);

// The kind of build that is running, and its settings.
class GameConfig {
public:
    // Whether purchases for money are offered, as in a store's build: the setting "payments". They are free.
    static bool Payments();
    // The activities that are on in addition to the calendar's: the setting "openActivities", such as "1,2,7".
    static std::string OpenActivities();
    // The first step of a role's extra reward; none for a role that the setting "ExtraRewardRoles", such as
    // "id:50,id:100", doesn't list.
    static std::optional<int> ExtraRewardStep(std::string_view roleId);

    static bool isAndroid();
    static bool isIos();
    static bool androidHaveSdk();

    static bool IOS();           // the iPhone build, or the development environment passing for it
    static bool EditorVersion(); // the development environment
    static bool TestVersion();   // a test build
};
