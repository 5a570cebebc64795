#include "model/Equipment.h"
#include "engine/RecordCode.h"

RECORD_CODE(Equipment)
