#pragma once
#include <functional>
#include <string>

namespace partner {

// How the partner's rules reach the player, as the role's do through World. This base class stays silent and never
// confirms; in the running game ZederAvar2 takes its place.
class PartnerWorld {
public:
    virtual ~PartnerWorld() = default;

    // Shows a dialog. The log keeps its text, too, since the player may not be looking.
    virtual void ShowTip(const std::string& /*text*/) {}
    // Announces a new level, and the news of what it opens, if anything.
    virtual void Cheer(const std::string& cheer, const std::string& news) { ShowTip(cheer + news); }
    virtual void ShowToast(const std::string& /*text*/) {}
    // Adds a line to the log alone.
    virtual void AddChat(const std::string& /*text*/) {}
    virtual void Confirm(const std::string& /*text*/, std::function<void()> /*action*/) {}
    // Updates the screen after a change to the partner.
    virtual void RefreshScreen() {}
};

}
