/*
 * Expands the record code for the fields that Active declares.
 */
#include "model/Active.h"
#include "engine/RecordCode.h"

RECORD_CODE(Active)
