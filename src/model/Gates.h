#pragma once

// The role's levels from which parts of the game are open. Only those that code outside their page needs are here; the
// others are in their pages.
namespace gates {

inline constexpr int Bosses = 20;
inline constexpr int Home = 50;
inline constexpr int Activities = 50;
inline constexpr int SecretRealms = 65;
inline constexpr int Partner = 70;
inline constexpr int MagicWeapon = 90;
inline constexpr int Rankings = 100, LastOfRankings = 949;
inline constexpr int BookMerchant = 101;
inline constexpr int Xiangyang = 105;
inline constexpr int Suits = 119;
inline constexpr int Guild = 130;
inline constexpr int Twilight = 150;
inline constexpr int Tower = 180;
inline constexpr int ImmortalRealm = 255;
inline constexpr int City = 257; // compared with the role's level plus `articlemaxlv`
inline constexpr int DreamRealms = 290;
inline constexpr int Teams = 299;
inline constexpr int Dragon = 320;
inline constexpr int FallenImmortals = 399;
inline constexpr int Pets = 399;
inline constexpr int ImmortalCopies = 450;
inline constexpr int Nobility = 459;

// Combat power and floor that are required besides a level.
inline constexpr float CityPower = 1e9F, ImmortalCopyPower = 1e15F;
inline constexpr int CityFloor = 1000; // of the sky tower

}
