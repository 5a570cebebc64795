#pragma once
#include "activities/Claim.h"
#include "engine/Component.h"
#include <map>

// A page of the hub that is a list of cards to claim.
class ClaimList : public Component {
public:
    // Shows the claims that `offers` returns. Each press asks it anew, since the role fights on while the page is open.
    void Open(std::function<ClaimPage()> offers);

private:
    void Deal(const ClaimPage& page);
    void Fill(const ClaimPage& page);
    void ScrollToFirstDue(const ClaimPage& page);
    void Take(const std::string& key);

    std::function<ClaimPage()> current;
    std::map<std::string, int> cardOfKey;
};
