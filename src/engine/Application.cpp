/*
 * Settings are looked up by name in three places, and the first that knows the name wins: the
 * values of this run, the player's options.json, the settings shipped with the program. The
 * options file lies in the home folder, and the default home folder is itself built from a
 * setting, so the lookup leaves that file out until `home` is filled. The rest covers the device
 * identifier, the clipboard, links and the quit flag, all kept in static state that lasts as long
 * as the program.
 */
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/KeyValueFile.h"
#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/Screen.h"
#include <SDL.h>
#include <map>
#include <sodium.h>
#include <stdexcept>

namespace {

namespace fs = std::filesystem;

constexpr int IdentifierBytes = 16;

#ifdef NDEBUG
std::map<std::string, std::string> settingsOfThisRun{{"release", "true"}};
#else
std::map<std::string, std::string> settingsOfThisRun;
#endif
std::string home;
bool quitting = false;
std::string clipboard; // the clipboard while there is no window

std::string DefaultHome() {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* user = std::getenv("HOME");
    // An empty XDG_DATA_HOME counts as unset, as the XDG rules ask. With HOME=/home/a the result
    // is /home/a/.local/share/game, unless "folder" names another.
    fs::path folder = data && *data ? fs::path(data) : fs::path(user ? user : ".") / ".local/share";
    return folder / Application::Setting("folder", "game");
}

const KeyValueFile& Shipped() {
    static const KeyValueFile settings(Resources::File("settings"));
    return settings;
}

// Finds a setting in the player's options.json. In a release, that file only decides about the sound.
const std::string* FindPlayersOption(const std::string& name) {
    // While `home` is empty this must not ask for HomeFolder(), since DefaultHome() calls
    // Setting() and the two would call each other without end.
    if (home.empty() || (settingsOfThisRun.contains("release") && name != "sound"))
        return nullptr;
    static KeyValueFile options;
    return options.SwitchTo(fs::path(home) / "options.json").Find(name);
}

}

const std::string& Application::HomeFolder() {
    if (home.empty())
        Set("home", DefaultHome());
    return home;
}

std::string Application::Setting(const std::string& name, const std::string& otherwise) {
    if (auto found = settingsOfThisRun.find(name); found != settingsOfThisRun.end())
        return found->second;
    if (const std::string* value = FindPlayersOption(name))
        return *value;
    const std::string* value = Shipped().Find(name);
    return value ? *value : otherwise;
}

void Application::CheckSettings() {
    std::string file = Resources::File("settings");
    if (file.empty())
        throw std::runtime_error("resources/settings.json is missing");
    auto settings = KeyValueFile::Read(file);
    // The version must be made of digits and dots alone: "3.6.65" passes, while "3.6b" or a
    // missing entry throws.
    if (std::string version = settings["version"];
        version.empty() || version.find_first_not_of("0123456789.") != version.npos)
        throw std::runtime_error(file + " names no version such as \"3.6.65\"");
}

void Application::Set(const std::string& name, const std::string& value) {
    if (name != "home") {
        settingsOfThisRun[name] = value;
        return;
    }
    // The path is made absolute so that a later change of the working directory doesn't move the
    // home folder. A folder that can't be made is only logged, and `home` names it all the same.
    home = fs::absolute(value);
    std::error_code error;
    fs::create_directories(home, error);
    if (error)
        Log::Error("the folder " + home + " can't be made: " + error.message());
}

std::string Application::Version() {
    return Setting("version");
}

std::string Application::ProductName() {
    return Setting("productName");
}

Application::Platform Application::CurrentPlatform() {
    static const std::map<std::string, Platform> platforms = {
        {"android", Platform::Android}, {"iphone", Platform::IPhone}, {"windows", Platform::Windows}};
    auto found = platforms.find(Setting("platform"));
    // An unknown or missing platform counts as Linux.
    return found == platforms.end() ? Platform::Linux : found->second;
}

bool Application::IsForDevelopers() {
    return Setting("development") == "true";
}

std::string Application::DeviceIdentifier() {
    fs::path file = fs::path(HomeFolder()) / "device";
    Files::MakePrivate(file); // the account's password is derived from it
    // An empty file counts as no identifier and is replaced by a new one.
    if (auto known = Files::Read(file); known && !known->empty())
        return *known;
    unsigned char bytes[IdentifierBytes];
    randombytes_buf(bytes, sizeof bytes);
    // Each byte becomes two hex digits, and the closing zero needs one more place: 16 bytes take
    // 33 characters.
    char text[2 * IdentifierBytes + 1];
    sodium_bin2hex(text, sizeof text, bytes, sizeof bytes);
    Files::ReplacePrivate(file, text);
    return text;
}

void Application::OpenLink(const std::string& address) {
    if (!address.starts_with("https://") && !address.starts_with("http://")) {
        Log::Error("not a web address: " + address);
        return;
    }
    Log::Info("opens " + address);
    if (Screen::Current() && Screen::Current()->Window())
        SDL_OpenURL(address.c_str());
}

std::string Application::Clipboard() {
    if (!SDL_WasInit(SDL_INIT_VIDEO))
        return clipboard;
    char* text = SDL_GetClipboardText();
    std::string result = text ? text : "";
    // SDL hands over a copy that the caller must release with SDL_free, so the text is copied into
    // `result` first.
    SDL_free(text);
    return result;
}

void Application::SetClipboard(const std::string& text) {
    // The copy is kept even when SDL has a clipboard, so Clipboard() still finds the text once the
    // video part is shut down.
    clipboard = text;
    if (SDL_WasInit(SDL_INIT_VIDEO))
        SDL_SetClipboardText(text.c_str());
}

bool Application::TakePicture(const std::string& pngFile) {
    return Screen::Current() && Screen::Current()->Save(pngFile);
}

void Application::SaveAndQuit() {
    if (beforeLeaving)
        beforeLeaving();
    Quit();
}

void Application::Quit(bool quit) {
    // This only raises a flag that IsQuitting() reports; Quit(false) takes it back.
    quitting = quit;
}

bool Application::IsQuitting() {
    return quitting;
}
