/*
 * Expands the record code of the contest record, whose fields the header declares.
 */
#include "model/FengYunLocalPlayer.h"
#include "engine/RecordCode.h"

RECORD_CODE(FengYunLocalPlayer)
