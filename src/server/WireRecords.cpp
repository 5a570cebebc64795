/*
 * Holds the record code of the messages between the game and its server.
 */
#include "server/WireRecords.h"
#include "engine/RecordCode.h"

RECORD_CODE(PlayerData)
RECORD_CODE(PGData)
RECORD_CODE(PGRole)
RECORD_CODE(PPR)
RECORD_CODE(PGSave)
RECORD_CODE(UpRole)
RECORD_CODE(PCode)
RECORD_CODE(GTime)
RECORD_CODE(Notice)
RECORD_CODE(ZVNotice)
RECORD_CODE(QMNotice)
