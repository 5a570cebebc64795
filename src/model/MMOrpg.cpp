/*
 * Expands RECORD_CODE for MMOrpg and explicitly instantiates Lazy<MMOrpg> in this translation
 * unit.
 */
#include "model/MMOrpg.h"
#include "engine/RecordCode.h"

RECORD_CODE(MMOrpg)
template class Lazy<MMOrpg>;
