/*
 * Expands RECORD_CODE for Map, whose fields the header declares.
 */
#include "model/Map.h"
#include "engine/RecordCode.h"

RECORD_CODE(Map)
