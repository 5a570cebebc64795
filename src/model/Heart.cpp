/*
 * Expands the record code of a heart method, including its skills.
 */
#include "model/Heart.h"
#include "engine/RecordCode.h"

RECORD_CODE(Heart)
