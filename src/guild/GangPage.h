#pragma once
#include "engine/Component.h"
#include "guild/Gang.h"

// A page that the guild's hall leads to. Its button "Return" leads back.
class GangPage : public Component {
public:
    void Created() override;

    // Whether the page may open; asked when its button in the hall is pressed. An override that returns false tells the
    // player why.
    virtual bool MayOpen() { return true; }
    // Shows the guild: when the page opens, and whenever a newer guild arrives while it is open.
    virtual void Fill(const Gang& gang) = 0;

protected:
    // Shows the guild again when something else has changed, such as what is selected on the page.
    void Refill();
};
