#include "model/Player.h"
#include "engine/RecordCode.h"

RECORD_CODE(Player)
