/*
 * Expands RECORD_CODE for LogCopy, whose fields the header declares.
 */
#include "model/LogCopy.h"
#include "engine/RecordCode.h"

RECORD_CODE(LogCopy)
