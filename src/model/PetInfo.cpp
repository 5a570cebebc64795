/*
 * Defines the record code of PetInfo, whose header declares its fields.
 */
#include "model/PetInfo.h"
#include "engine/RecordCode.h"

RECORD_CODE(PetInfo)
