#include "model/BasePlayer.h"
#include "engine/RecordCode.h"

RECORD_CODE(BasePlayer)
