#pragma once
#include "engine/Clock.h"
#include "engine/Component.h"
#include "shell/Notifier.h"
#include "shell/OtherPlat.h"
#include <optional>

// The scene's heartbeat: its dialogs, the server notice, the autosave and the way out. The login scene has one on
// "Canvas", the main scene one on "Main Camera".
class ZederAvar : public Component {
public:
    static inline ZederAvar* instance = nullptr;

    // Set when the version gate has refused this client: nothing is saved any more, so that an old client can't
    // overwrite what a newer one wrote.
    static inline bool oldversion = false;

    // Switches for developers only. `test`: nothing is saved; `test2`: a save is uploaded as well; `saveeditor`: set
    // by the developers' panel, but nothing reads it.
    static inline bool test = false, test2 = false, saveeditor = false;

    // Prepares the controller for its scene. SelectServer calls it before any other component starts.
    void Init();
    void Start() override;
    void Update() override;
    void Destroyed() override;

    std::optional<Notifier> notifier;     // set by Init
    Task AdjustmentLog(std::string show); // shows a toast a moment later

    // Waits for the server's notice, and passes it on to all panels.
    Task ShowNotice();
    // Whether the server's notice admits this version of the game. If not, sets `oldversion` and asks for an update.
    // Without a notice, only tells the player and returns false.
    bool CheckVersion();
    static std::string DownloadUrl();   // of this game; "" when there is none
    void UpDateFile();                  // opens DownloadUrl
    static std::string SisterGameUrl(); // of the makers' other game; "" when there is none
    void OpenUrlQLMK();                 // opens SisterGameUrl
    void OpenURL(std::string_view url);
    void AddGroup();

    OtherPlat op;
    std::string hof; // the hall-of-fame line of the role's area

    void BtnQuitClick(bool tip); // quits the game; with `tip`, asks first, except on Android with payments
    bool IsAskingToQuit() const;
    void SetResolution();

private:
    bool InLoginScene() const;
    Task ShowNoticeSoon();

    void GoBack();
    void PeriodicStep();
    bool InBatch() const;
    void StopInOldArea();
    void CountPlayTime();
    void UpdateToTime();
    void LockForMaintenance();

    void AskForUpdate();

    Object* canvas = nullptr;
    double tim = Clock::Real(); // the real time of the last periodic step
    double unsaved = 0;         // seconds of play since the last autosave
    double lastFrame = 0;       // the real time of the last frame
    bool stopDue = false;       // the game must stop: the role is too young for its old area
};
