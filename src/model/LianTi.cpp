/*
 * Supplies a fresh starting list of eight lines at level 0.
 */
#include "model/LianTi.h"
#include "engine/RecordCode.h"

RECORD_CODE(LianTi)

std::vector<LianTi> LianTi::All() {
    return {{0, "星芒"}, {0, "惩戒"}, {0, "炼体"}, {0, "破甲"}, {0, "神威"}, {0, "守护"}, {0, "破绽"}, {0, "虚弱"}};
}
