#pragma once
#include <cstdint>
#include <memory>
#include <string>

class PlayerCopy;
struct GangBonus;

// What the rules need from outside the records: a way to speak to the player, the panels that show the role,
// and the clock. Rules report here and nowhere else, so each can be tried alone: a test overrides what it wants to
// see, and everything else stays silent. In the running game GameWorld passes the calls on.
class World {
public:
    virtual ~World() = default;

    virtual void ShowTip(const std::string& /*text*/) {}
    virtual void ShowRollTip(const std::string& /*text*/) {}
    void ShowTipALL(const std::string& text) {
        ShowTip(text);
        ShowRollTip(text);
    }
    virtual void QuestionLog(int /*code*/, const std::string& /*text*/) {}
    // A dialog that a press beside it can't close: the village head's advice. On top: the quick-tools button covers it.
    virtual void ShowGuide(const std::string& text, bool /*leftAligned*/, bool /*quickToolsOnTop*/) {
        ShowTipALL(text);
    }
    // Asks the player for a sect.
    virtual void ChangeArt() {}

    virtual void UpdateTopUI(bool /*down*/, bool /*calculation*/) {}
    virtual void UpdatePlayerInformation(bool /*details*/) {}
    virtual void SaveGame(bool /*cloud*/) {}

    // Whether each sale is told.
    virtual bool SellLog() { return true; }

    // The server's seconds since 1970.
    virtual std::int64_t Now() { return 0; }
    virtual std::string DeviceIdentifier() { return "000000"; }
    // A build for testers; it pays more.
    virtual bool TestVersion() { return false; }

    // What the role's guild gives it, or none without one.
    virtual const GangBonus* Gang() { return nullptr; }
    // The partner while its own controller runs it; until then the copy in the role counts.
    virtual const PlayerCopy* Partner() { return nullptr; }
    // The server notice's hall of fame: role ids, each between two '-'.
    virtual std::string HallOfFame() { return ""; }

    static World& Current() { return *current; }
    // The world that counts from now on; null for the silent one.
    static void Set(World* world);

private:
    static World* current;
};
