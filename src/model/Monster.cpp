#include "model/Monster.h"
#include "engine/RecordCode.h"

RECORD_CODE(BaseMonster)
RECORD_CODE(Monster)
