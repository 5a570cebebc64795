#include "model/BaseRole.h"
#include "engine/RecordCode.h"

RECORD_CODE(Vossel)
RECORD_CODE(BaseRole)
