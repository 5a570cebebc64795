/*
 * Expands the record code of the kennel, including its numbered places.
 */
#include "model/Kennel1.h"
#include "engine/RecordCode.h"

RECORD_CODE(Kennel1)
