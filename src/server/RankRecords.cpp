/*
 * Holds the record code of the ranking's request, answer and entries.
 */
#include "server/RankRecords.h"
#include "engine/RecordCode.h"

RECORD_CODE(PGRank)
RECORD_CODE(GetRank)
RECORD_CODE(QueryValue)
RECORD_CODE(PCRank)
