/*
 * Expands RECORD_CODE for both records and explicitly instantiates Lazy<LogSetting> in this
 * translation unit.
 */
#include "model/LogSetting.h"
#include "engine/RecordCode.h"

RECORD_CODE(Position)
RECORD_CODE(LogSetting)
template class Lazy<LogSetting>;
