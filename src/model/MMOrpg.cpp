#include "model/MMOrpg.h"
#include "engine/RecordCode.h"

RECORD_CODE(MMOrpg)
