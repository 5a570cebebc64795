#pragma once
#include "engine/Component.h"
#include "shell/OtherPlat.h"
#include <functional>
#include <string>
#include <string_view>
#include <vector>

// The battle log without its oldest lines, when it has more than the player wants.
std::string TrimmedLog(const std::string& log, int longest);

// The scene's voice and heartbeat: dialogs, scrolling tips and the battle log, the server notice, the autosave and the
// way out. Each scene has its own; in the login scene it sits on "Canvas", in the main scene on "Main Camera".
class ZederAvar : public Component {
public:
    static inline ZederAvar* instance = nullptr;

    // Switches that a batch sets for its time, with Switched from "shell/Batch.h".
    static inline bool noshowtip = false; // no dialogs, no tips
    static inline bool nolog = false;     // set together with noshowtip
    static inline bool selllog = true;    // recycling and new equipment report their results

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

    // A dialog with one message. The one shown last is `go`.
    void ShowTip(const std::string& content, bool white = false);
    // A short line that rises and disappears. The battle log keeps it.
    void ShowRollTip(const std::string& content);
    void ShowTipALL(const std::string& content);
    void QuestionLog(int index, const std::string& content);
    // Asks first: the action runs when the player agrees, once at most, and never while dialogs are muted.
    void Confirm(const std::string& content, std::function<void()> action, const std::string& yes = "确定",
                 const std::string& title = "");
    // A second button in the dialog just shown, for what helps.
    void OfferInDialog(const std::string& label, std::function<void()> action);
    void ClearLog();
    Task AdjustmentLog(std::string show); // the tip, a moment later
    void CopyLog(const std::string& json);

    Object* go = nullptr; // the dialog shown last; hidden once it is closed

    // The server's notice, and the gate that lets only fitting versions into the game.
    Task ShowNotice();
    void CheckVersion(bool sign);
    void UpDateFile();
    void OpenURL(std::string_view url);
    void AddGroup();
    void OpenUrlQLMK();
    void OtherPlog2();
    const std::string& PayTip() const { return payTip; }
    const std::string& GetHof() const { return hof; }

    OtherPlat op;
    std::string payTip; // shown by the pay button
    std::string hof;    // the hall-of-fame line of the role's area
    bool alreadyNextCDK = true;
    bool mainUI = false; // the role's page is open
    std::string testSTR; // marks the device accounts of special builds

    void BtnQuitClick(bool tip);
    void SetResolution();

    static bool IOS();               // the iPhone build
    static bool EditorVersion();     // the development environment
    static bool TestVersion();       // a test build
    static std::string GetVersion(); // "1区3.6.65"

private:
    friend class showROLL; // it puts toasts back

    bool InLoginScene() const;
    Task ShowNoticeSoon();

    Object* TakeToast();
    void PaceToasts();
    void KeepToastsClear();
    void NewMethod(); // trims the battle log

    void PeriodicStep();
    void CountPlayTime();
    void UpdateToTime();
    void LockForMaintenance();

    void ApplyIosSwitches(std::string_view field);
    void AskForUpdate(double newVersion, bool ahead);

    Object* canvas = nullptr;
    std::vector<Object*> tipPool; // toasts to be used again
    std::vector<Object*> tps;     // toasts shown, oldest first
    int tipcd = 0;                // frames until the oldest toast goes
    int tim = 0;                  // frames since the last periodic step
    double unsaved = 0;           // seconds of play since the last save
    double lastFrame = 0;         // in real time
};
