#pragma once
#include "engine/Clock.h"
#include "engine/Component.h"
#include "shell/OtherPlat.h"
#include "shell/Voice.h"
#include <optional>

// The scene's heartbeat: its voice, the server notice, the autosave and the way out. Each scene has its own; in the
// login scene it sits on "Canvas", in the main scene on "Main Camera".
class ZederAvar : public Component {
public:
    static inline ZederAvar* instance = nullptr;

    // Set when the version gate has refused this client: nothing is saved any more, so that an old client can't
    // overwrite what a newer one wrote.
    static inline bool oldversion = false;

    // For developers only: nothing is saved; a save is uploaded as well; uploads are let through.
    static inline bool test = false, test2 = false, saveeditor = false;

    // Prepares the controller for its scene. SelectServer calls it before any other component starts.
    void Init();
    void Start() override;
    void Update() override;
    void Destroyed() override;

    std::optional<Voice> voice;           // from Init on
    Task AdjustmentLog(std::string show); // a toast, a moment later

    // The server's notice, and the gate that lets only fitting versions into the game.
    Task ShowNotice();
    bool CheckVersion();
    static std::string UpdatePage(); // "" when there is none
    void UpDateFile();
    static std::string SisterPage(); // of the makers' other game; "" when there is none
    void OpenUrlQLMK();
    void OpenURL(std::string_view url);
    void AddGroup();

    OtherPlat op;
    std::string hof; // the hall-of-fame line of the role's area

    void BtnQuitClick(bool tip);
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
    double tim = Clock::Real(); // of the last periodic step
    double unsaved = 0;         // seconds of play since the last save
    double lastFrame = 0;       // in real time
    bool stopDue = false;       // the role may not grow in its old area
};
