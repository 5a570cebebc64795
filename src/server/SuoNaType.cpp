/*
 * Holds the record code of the horn's record.
 */
#include "server/SuoNaType.h"
#include "engine/RecordCode.h"

RECORD_CODE(SuoNaType)
