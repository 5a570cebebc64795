#pragma once
#include "engine/Component.h"
#include "guild/Gang.h"

// A page that the guild's hall leads to. Its button "Return" leads back.
class GangPage : public Component {
public:
    void Created() override;

    // Asked when its door is pressed. Who refuses tells the player why.
    virtual bool MayOpen() { return true; }
    // When it opens, and whenever a newer guild arrives while it is open.
    virtual void Fill(const Gang& gang) = 0;

protected:
    // After a change that the page made by itself.
    void Refill();
};
