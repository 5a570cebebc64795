#include "model/PlayerCopy.h"
#include "engine/RecordCode.h"
#include "model/Equipment2.h"

RECORD_CODE(LogPropAdd)
RECORD_CODE(SkillInfo)
RECORD_CODE(PlantData)
RECORD_CODE(PlayerCopy)

PlayerCopy::PlayerCopy() = default;
PlayerCopy::PlayerCopy(const PlayerCopy&) = default;
PlayerCopy::PlayerCopy(PlayerCopy&&) noexcept = default;
PlayerCopy& PlayerCopy::operator=(const PlayerCopy&) = default;
PlayerCopy& PlayerCopy::operator=(PlayerCopy&&) noexcept = default;
PlayerCopy::~PlayerCopy() = default;
