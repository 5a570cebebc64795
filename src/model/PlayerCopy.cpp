/*
 * Defines the record code of the partner and its parts.
 */
#include "model/PlayerCopy.h"
#include "engine/RecordCode.h"
#include "model/Equipment2.h"

RECORD_CODE(LogPropAdd)
RECORD_CODE(SkillInfo)
RECORD_CODE(PlantData)
LARGE_RECORD_CODE(PlayerCopy)
