/*
 * Expands the record code of the partner's equipment piece, whose fields the header declares.
 */
#include "model/Equipment2.h"
#include "engine/RecordCode.h"

RECORD_CODE(Equipment2)
