#include "model/GangBuild.h"
#include "engine/RecordCode.h"

RECORD_CODE(GangBuild)
