/*
 * Supplies the record code for the puzzle's board, whose fields the header declares.
 */
#include "model/ChessScore.h"
#include "engine/RecordCode.h"

RECORD_CODE(ChessScore)
