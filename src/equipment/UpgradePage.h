#pragma once
#include "equipment/WornPieces.h"
#include "shell/Panel.h"

// A page of the item details on which the worn piece that they show is worked on. It takes their place.
class UpgradePage : public Panel {
public:
    // Or says why the piece can't be worked on.
    void Open(Piece shown);
    void Created() override;
    void RoleChanged(bool /*details*/) override {
        if (node.Visible())
            ShowPrice();
    }

protected:
    virtual std::string Refusal(const Equipment& shown) const = 0;
    // Fills the page for a new piece.
    virtual void Begin() = 0;
    // What the next step takes, and what the role has of it: the fights behind the page change that.
    virtual void ShowPrice() {}

    void BackToDetails();
    // The piece's values now, and as they would be in `raised`, a copy of it with higher levels.
    void ShowGain(Equipment raised);

    Piece piece;
};
