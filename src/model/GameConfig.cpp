/*
 * Answers questions about the running build from the application's platform, version, name and
 * settings. Nothing is cached here, so each call asks Application again.
 */
#include "model/GameConfig.h"
#include "engine/Application.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"

double VersionNumber(std::string_view version) {
    // Dropping the dots orders versions only while their parts have equal digit counts: "3.6.65"
    // gives 3665, but "3.10.1" gives 3101.
    return numbers::Parse(Replace(version, ".", ""));
}

std::vector<int> VersionParts(std::string_view version) {
    std::vector<int> parts;
    for (std::string_view part : Split(version, "."))
        parts.push_back(numbers::ParseInt(part));
    return parts;
}

bool GameConfig::Payments() {
    return Application::Setting("payments") == "true";
}

std::string GameConfig::OpenActivities() {
    return Application::Setting("openActivities");
}

std::optional<int> GameConfig::ExtraRewardStep(std::string_view roleId) {
    std::string listed = Application::Setting("ExtraRewardRoles");
    // The first matching entry wins. Entries without exactly one colon are skipped, and an empty
    // role id matches nothing, not even an entry such as ":50".
    for (std::string_view entry : Split(listed, ","))
        if (auto parts = Split(entry, ":"); parts.size() == 2 && !roleId.empty() && Trim(parts[0]) == roleId)
            return numbers::ParseInt(Trim(parts[1]));
    return std::nullopt;
}

bool GameConfig::isAndroid() {
    return Application::CurrentPlatform() == Application::Platform::Android;
}

bool GameConfig::isIos() {
    return Application::CurrentPlatform() == Application::Platform::IPhone;
}

bool GameConfig::androidHaveSdk() {
    return isAndroid() && Payments();
}

// The development environment passes for an iPhone when the version has the short form of that store.
bool GameConfig::IOS() {
    // Counts characters, dots included: "3.6.5" has five, "3.6.65" six.
    constexpr std::size_t ShortForm = 5;
    return isIos() || (EditorVersion() && Application::Version().size() == ShortForm);
}

bool GameConfig::EditorVersion() {
    return Application::IsForDevelopers();
}

bool GameConfig::TestVersion() {
    std::string name = Application::ProductName(), marker = Application::Setting("testBuildMarker");
    // An empty marker must be left out, because each name contains the empty text.
    return Contains(name, "测试") || (!marker.empty() && Contains(name, marker));
}
