#pragma once
#include "engine/Component.h"
#include <string>

// The repair tools of the home panel. They mend small faults of the stored game, and turn surplus cards and scrolls
// into ingot notes.
class Fixed : public Component {
public:
    void Start() override;

private:
    // A card that is taken back for ingot notes.
    struct Card {
        const char* name;
        int notes;  // the ingot notes paid for one card
        int source; // the source number passed to the bag
        const char* offer;
        const char* refusal; // shown below the VIP level that opens the recycling
        const char* none;
    };
    static const Card BossCard, CopyCard;

    void ClearCollection();
    void RecycleSpeedScrolls();
    void RepairBag();
    void RestoreDragUI();
    void ShowHeartLevels();
    void OfferRecycling(const Card& card);
    void Recycle(const Card& card, const std::string& typed);
    void ShowGemWorth();
    void RemoveGems();
};
