/*
 * Expands RECORD_CODE for LogSetting2, whose fields and defaults the header declares.
 */
#include "model/LogSetting2.h"
#include "engine/RecordCode.h"

RECORD_CODE(LogSetting2)
