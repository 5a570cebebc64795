#pragma once
#include "partner/panels/Page.h"

namespace partner {

// The window that shows one piece, worn or in the bag, with buttons for all that can be done to it.
class PieceDetail : public Page {
public:
    void Start() override;
    void Fill() override;
    void Hidden() override;

    void Open(Piece piece);

    Piece curE;
    std::size_t slot = 0; // where it is worn, or would be

private:
    void CloseIf(bool done);
    void ToggleLock();
    void AskToSell();
    void AskForStar();
    void ShowEnhancement();
    void ShowGems();
};

}
