/*
 * Settles the partner's seclusion up to the server's time and leaves it unsettled when the server
 * can't be reached.
 */
#include "partner/panels/Plant.h"
#include "model/Batch.h"
#include "partner/Seclusion.h"
#include "partner/panels/Page.h"
#include "server/LoginRole.h"

namespace partner {
namespace {
const Registered<Plant> registered{"Plant"};
}

void Plant::PlantIE() {
    if (!asking && ThePartner().pc.level >= LevelForSeclusion)
        Run(AskAndSettle());
}

Task Plant::AskAndSettle() {
    // Holds until the coroutine ends, so further calls during the wait are ignored.
    ScopedSwitch underWay(asking, true);
    if (co_await LoginRole::instance->FetchTime())
        EndClosed(ThePartner(), LoginRole::instance->Now());
    else
        ThePartner().world.ShowTip("连不上服务器，修炼还没有结算\n联网后可在洞府》闭关修炼领取");
}

}
