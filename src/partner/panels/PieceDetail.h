#pragma once
#include "partner/panels/Page.h"

namespace partner {

// One piece, worn or in the bag, and what can be done to it there.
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
    void Lock();
    void AskToSell();
    void AskForStar();
    void Strengthen();
    void SetGems();
};

}
