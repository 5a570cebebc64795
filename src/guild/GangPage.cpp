/*
 * Leads back to the hall, and redraws a page from the held guild, or leaves it as it is while
 * there is none.
 */
#include "guild/GangPage.h"
#include "guild/GangJoin.h"

void GangPage::Created() {
    OnClick("Return", [] { GangJoin::Instance->SelectNode("Content"); });
}

void GangPage::Refill() {
    if (const Gang* gang = GangJoin::CurrentGang())
        Fill(*gang);
}
