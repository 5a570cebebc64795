/*
 * Expands LARGE_RECORD_CODE for BaseMonster and for Monster, which derives from it.
 */
#include "model/Monster.h"
#include "engine/RecordCode.h"

LARGE_RECORD_CODE(BaseMonster)
LARGE_RECORD_CODE(Monster)
