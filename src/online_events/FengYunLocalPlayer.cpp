/*
 * Supplies the record code for FengYunLocalPlayer, the contest data in a role's log.
 */
#include "online_events/FengYunLocalPlayer.h"
#include "engine/RecordCode.h"

RECORD_CODE(FengYunLocalPlayer)
