#pragma once

// Names of items that turn up in many features. Others are written where they are used. All are also listed in
// src/tables/KnownItems.cpp, by which the catalogue is checked.
inline constexpr auto IngotNote = "10000元宝";
inline constexpr auto SpeedPowder = "神行の散";
inline constexpr auto HeartScroll = "心法直升卷";
inline constexpr auto Rubble = "碎石头";
inline constexpr auto IntensifyStone = "强化石";
inline constexpr auto StarStone = "玄星石";
inline constexpr auto IceStone = "极冰石胆";
inline constexpr auto BlackGold = "龙纹黑金";
inline constexpr auto PurpleSand = "星河紫砂";
inline constexpr auto ArtifactFragment = "神器の碎片"; // of an artifact
