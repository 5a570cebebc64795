/*
 * Expands the record code for the fields that BaseItem declares.
 */
#include "model/BaseItem.h"
#include "engine/RecordCode.h"

RECORD_CODE(BaseItem)
