#include "model/Item.h"
#include "engine/RecordCode.h"

RECORD_CODE(Item)
