#pragma once
#include "engine/Component.h"
#include <string>

// The repair tools of the home panel: small faults of the stored game, mended by hand, and surplus cards and scrolls
// turned into ingot notes.
class Fixed : public Component {
public:
    void Start() override;

private:
    // A card that is taken back for ingot notes.
    struct Card {
        const char* name;
        int notes;   // for one card
        int takenAs; // what the bag is told
        const char* offer;
        const char* refusal; // below the VIP level that opens it
        const char* none;
    };
    static const Card BossCard, CopyCard;

    void ClearCollection();
    void RecycleSpeedScrolls();
    void RepairBag();
    void RestoreDragUI();
    void CountHearts();
    void OfferRecycling(const Card& card);
    void Recycle(const Card& card, const std::string& typed);
    void CountGems();
    void RemoveGems();
};
