/*
 * Supplies the code that the record declaration of PlayerCopy needs.
 */
#include "partner/PlayerCopy.h"
#include "engine/RecordCode.h"

RECORD_CODE(PlayerCopy)
