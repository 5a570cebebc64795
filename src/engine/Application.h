#pragma once
#include <string>

// The running program and the device it runs on. Settings come from resources/settings.json, an options file in the
// home folder and the command line, the later ones winning. A release takes only "sound" from the options file.
class Application {
public:
    enum class Platform { Android, IPhone, Windows, Linux };

    static const std::string& HomeFolder(); // holds the save file, the preferences and the pictures
    static std::string Version();           // "3.6.65"
    static std::string ProductName();
    static Platform CurrentPlatform();
    // Whether the setting "development" is on, which lifts some limits for developers.
    static bool IsForDevelopers();
    static std::string Setting(const std::string& name, const std::string& otherwise = "");
    // Throws a std::runtime_error when the settings that come with the program are missing, damaged or without a
    // version. Without them, the program would look for its files elsewhere, and its saves would name no version.
    static void CheckSettings();
    // Changes a setting for this run, as the command line does. The name "home" stands for the home folder.
    static void Set(const std::string& name, const std::string& value);

    // A random text that identifies this home folder, in which it is kept.
    static std::string DeviceIdentifier();
    static void OpenLink(const std::string& address);
    static std::string Clipboard();
    static void SetClipboard(const std::string& text);
    static bool TakePicture(const std::string& pngFile);
    // Calls beforeLeaving, which saves, and quits. For when the player closes the window or presses a button to quit.
    static void SaveAndQuit();
    static inline void (*beforeLeaving)() = nullptr;
    // Whether the window's cross closes the game at once. If not, the player has been asked.
    static inline bool (*mayClose)() = nullptr;
    static void Quit(bool quit = true);
    static bool IsQuitting();
};
