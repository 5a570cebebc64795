#pragma once

// The realm breakthroughs that a role has made; also the stars and the "+" of its magic weapon. The saved number is
// what counts; names exist for the first few only.
enum class Rebirth : int { Zero, One, Two, Three, Four, Five, Six, Seven, Eight, Nine, Ten, None = -100 };

// The sects.
enum class Art : int { ShaoLin, XingXiu, TianShan, MingJiao, MuRong, GaiBang, NONE = -100 };

// How much stronger than its kind a monster is.
enum class MonsterStrength : int { Normal, Commonly, SmallHead, Lord, EVIL };

// Where a shown item lies.
enum class ItemState : int { Knapsack, YBShop, MBShop, OnBody };

// The rankings.
enum class TypeRank : int { artstr, level, ce, pvp, endles, answer };
