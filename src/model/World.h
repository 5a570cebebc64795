#pragma once
#include <cstdint>
#include <functional>
#include <string>

struct GangBonus;

struct Message {
    std::string text;
    std::string title = {};   // "提示" when empty
    bool insistent = false;   // a press outside it doesn't close it
    bool leftAligned = false; // long paragraphs are in any case
};

struct Question {
    std::string text;
    std::function<void()> action;
    std::string yes = "确定", title = {};
};

enum class SealKind { Breakthrough, Success, Failure, Reward };

// The interface from rules and panels to the game around them: `Game().ShowTip("…")`, `Game().SaveGame(false)`.
// Code that speaks to the player only through this can be tested without a scene: a test overrides what it wants to
// see, and everything else stays silent. In the running game GameWorld passes the calls on.
class World {
public:
    virtual ~World() = default;

    // Switches that a batch sets while it lasts; see "model/Batch.h".
    static inline bool noshowtip = false; // no dialogs, no tips
    static inline bool nolog = false;     // set together with noshowtip; the game doesn't read it
    static inline bool selllog = true;    // each sale of equipment is reported
    static inline bool save = true;       // also off while the main scene starts

    // ---- speaking

    // Shows a dialog with one message, in place of the dialog before.
    virtual void ShowTip(const std::string& /*text*/) {}
    virtual void ShowDialog(const Message& message) { ShowTip(message.text); }
    // Shows a dialog once no other is open: for what happens by itself, which mustn't replace a question.
    virtual void ShowInTurn(const std::string& text) { ShowTip(text); }
    // Shows a toast: a short line that rises and disappears. The battle log keeps it. In the game's first seconds only
    // the log shows it.
    virtual void ShowRollTip(const std::string& /*text*/) {}
    void ShowTipALL(const std::string& text) {
        ShowTip(text);
        ShowRollTip(text);
    }
    // Tells the player the reason, if there is one: `if (Game().Refuses(TierRefusal(piece))) return;`
    bool Refuses(const std::string& reason) {
        if (!reason.empty())
            ShowTip(reason);
        return !reason.empty();
    }
    // Shows a seal that is pressed onto the screen for a moment. Only for what the player has just done himself.
    virtual void Stamp(SealKind) {}
    // Shows an error with its number.
    virtual void QuestionLog(int /*code*/, const std::string& /*text*/) {}
    // Shows the village head's advice. With `quickToolsOnTop`, the quick-tools button lies above it.
    virtual void ShowGuide(const std::string& text, bool /*leftAligned*/, bool /*quickToolsOnTop*/) {
        ShowTipALL(text);
    }

    // ---- asking

    // Asks a question. Its action runs when the player agrees, once at most, and never while dialogs are muted.
    virtual void Ask(Question question) { ShowTip(question.text); }
    void Confirm(std::string text, std::function<void()> action, std::string yes = "确定", std::string title = "") {
        Ask({std::move(text), std::move(action), std::move(yes), std::move(title)});
    }
    // Adds a second button to the dialog just shown, for something that helps.
    virtual void OfferInDialog(const std::string& /*label*/, std::function<void()> /*action*/) {}
    // Asks the player for a sect.
    virtual void ChangeArt() {}

    // ---- after a change

    // Rewrites the top bar; before that the role's pages when `down`, and the role's values when `calculation`.
    virtual void UpdateTopUI(bool /*down*/, bool /*calculation*/) {}
    virtual void UpdatePlayerInformation(bool /*details*/) {}
    // Saves the game, and uploads it when `cloud`. Call it after each settled change.
    virtual void SaveGame(bool /*cloud*/) {}
    // Saves like SaveGame, but at most once a second: for fights, which can follow each other much faster.
    virtual void SaveSoon() { SaveGame(false); }
    // Saves when the player hasn't asked for it: the reason why an upload failed is told once, not each time.
    virtual void Autosave(bool cloud) { SaveGame(cloud); }
    // Called when an upload that SaveGame began has ended.
    virtual void Uploaded(bool /*taken*/) {}

    // ---- the screen

    // Shows a tab of the bottom bar, by the name of its page.
    virtual void SelectDownFuction(const std::string& /*tab*/) {}
    // Saves, and covers the whole screen or uncovers it; see InputBlocked in "model/Batch.h".
    virtual void PanelState(bool /*blocked*/) {}
    virtual void ShowOrHideWaitPanel(bool /*show*/, const std::string& /*info*/) {}
    // Sets the speed of the game.
    virtual void SetTime(int /*speed*/) {}

    // ---- what only the running game knows

    // The server's seconds since 1970.
    virtual std::int64_t Now() { return 0; }
    virtual std::string DeviceIdentifier() { return "000000"; }
    // Whether this is a build for testers, which pays more.
    virtual bool TestVersion() { return false; }

    // What the role's guild gives it, or null without a guild.
    virtual const GangBonus* Gang() { return nullptr; }
    // The server notice's hall of fame: "title-praise-name-role id-" for each who is in it, joined by '+'.
    virtual std::string HallOfFame() { return ""; }

    // Sets the world that Game() returns; null for the silent one.
    static void Set(World* world);

private:
    friend World& Game();
    static World* current;
};

inline World& Game() {
    return *World::current;
}
