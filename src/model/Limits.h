#pragma once

// Limits beyond which more of something has no effect. Code that sells or uses it must stop there, too.
namespace limits {

inline constexpr int EnergyCeiling = 19'900'000; // however many wishes have raised it
inline constexpr int AttackArts = 200;           // 攻击秘术 read
inline constexpr int Rounds = 100;               // rounds of a fight in the dream realms or in the immortal realm
inline constexpr float ExpCapFactor = 50,
                       ExpCapFactorPerPill = 0.1F;      // how many times the usual cap; what each 三纹清灵丹 adds
inline constexpr int CopyEntries = 3, RealmEntries = 1; // entries that a new day or a reset card gives

}
