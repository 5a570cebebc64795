#pragma once
#include "engine/Component.h"
#include "equipment/WornPieces.h"

// A page of the item details on which the worn piece that they show is worked on. It takes their place.
class UpgradePage : public Component {
public:
    // Or says why the piece can't be worked on.
    void Open(Piece shown);
    void Created() override;

protected:
    virtual std::string Refusal(const Equipment& shown) const = 0;
    // Fills the page for a new piece.
    virtual void Begin() = 0;

    void BackToDetails();
    // The piece's values now, and as they would be in `raised`, a copy of it with higher levels.
    void ShowGain(Equipment raised);

    Piece piece;
};
