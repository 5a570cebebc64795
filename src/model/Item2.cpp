/*
 * Expands the record code of the partner's items, catalogue entries and stacks alike.
 */
#include "model/Item2.h"
#include "engine/RecordCode.h"

RECORD_CODE(Item2)
