/*
 * Expands the record macro for Skill, whose fields the header declares.
 */
#include "model/Skill.h"
#include "engine/RecordCode.h"

RECORD_CODE(Skill)
