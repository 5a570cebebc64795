#pragma once
#include <functional>
#include <string>

namespace partner {

// What World is to the role: the partner's own door to the player. As it stands it is silent and agrees to nothing; in
// the running game it is ZederAvar2.
class PartnerWorld {
public:
    virtual ~PartnerWorld() = default;

    // A dialog. The log keeps it, since nobody may be looking.
    virtual void ShowTip(const std::string& /*text*/) {}
    // A new level, and what it opens, if anything.
    virtual void Cheer(const std::string& cheer, const std::string& news) { ShowTip(cheer + news); }
    virtual void ShowToast(const std::string& /*text*/) {}
    // A line for the log alone.
    virtual void AddChat(const std::string& /*text*/) {}
    virtual void Confirm(const std::string& /*text*/, std::function<void()> /*action*/) {}
    // What is on the screen is out of date.
    virtual void Changed() {}
};

}
