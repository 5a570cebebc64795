#pragma once
#include <string>

// The running program and the device it runs on. Settings come from resources/settings.json, an options file in the
// home folder and the command line, the later ones winning. A release takes only "sound" from the options file.
class Application {
public:
    enum class Platform { Android, IPhone, Windows, Linux };

    static const std::string& HomeFolder(); // save file, preferences, pictures
    static std::string Version();           // "3.6.65"
    static std::string ProductName();
    static Platform RunsOn();
    // A switch for developers, off unless a setting turns it on.
    static bool DevelopmentEnvironment();
    static std::string Setting(const std::string& name, const std::string& otherwise = "");
    // Throws a std::runtime_error, with the place, when the settings that come with the program are missing, damaged or
    // without a version. What runs without them looks for its files elsewhere, and saves what the next start refuses.
    static void CheckSettings();
    // For this run, as the command line does. "home" is the home folder.
    static void Set(const std::string& name, const std::string& value);

    // Stays the same for this home folder.
    static std::string DeviceIdentifier();
    static void OpenLink(const std::string& address);
    static std::string Clipboard();
    static void SetClipboard(const std::string& text);
    static bool TakePicture(const std::string& pngFile);
    // The player ends the game, by its window or by a button: what must be kept is kept first.
    static void Leave();
    static inline void (*beforeLeaving)() = nullptr;
    static void Quit(bool quit = true);
    static bool Quitting();
};
