#pragma once
#include "equipment/WornPieces.h"
#include "shell/Panel.h"

// A page for work on the worn piece that the item details show. It takes the place of the details.
class UpgradePage : public Panel {
public:
    // Opens the page for that piece, or says why it can't be worked on.
    void Open(Piece shown);
    void Created() override;
    void RoleChanged(bool /*details*/) override {
        if (node.IsVisible())
            ShowPrice();
    }

protected:
    virtual std::string Refusal(const Equipment& shown) const = 0;
    // Fills the page for a new piece.
    virtual void Begin() = 0;
    // Shows what the next step costs and what the role has of it, which the fights behind the page change.
    virtual void ShowPrice() {}

    void BackToDetails();
    // Shows the piece's values now, and as they would be in `raised`, a copy of it with higher levels.
    void ShowGain(Equipment raised);

    Piece piece;
};
