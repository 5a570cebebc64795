#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// 3665 for "3.6.65", by which the gate compares a game with its server.
double VersionNumber(std::string_view version);
// {3, 6, 65}, which says of any two versions which is the older one.
std::vector<int> VersionParts(std::string_view version);

// What kind of build this is.
class GameConfig {
public:
    // The setting "payments": purchases for money are offered, as in a store's build. They grant at once.
    static bool Payments();
    // The setting "openActivities", "1,2,7": the activities that are on beside those of the calendar.
    static std::string OpenActivities();
    // The setting "ExtraRewardRoles", "id:50,id:100": the first step of a listed role's extra reward.
    static std::optional<int> ExtraRewardStep(std::string_view roleId);

    static bool isAndroid();
    static bool isIos();
    static bool androidHaveSdk();

    static bool IOS();           // the iPhone build, or the development environment passing for it
    static bool EditorVersion(); // the development environment
    static bool TestVersion();   // a test build
};
