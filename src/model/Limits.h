#pragma once

// Where more of something stops having an effect. Whoever sells or uses it stops there too.
namespace limits {

inline constexpr int EnergyCeiling = 19'900'000;        // however many wishes have raised it
inline constexpr int AttackArts = 200;                  // 攻击秘术 read
inline constexpr int Rounds = 100;                      // of a fight in the dream realms or in the immortal realm
inline constexpr float ExpCap = 50, CapOfAPill = 0.1F;  // times the first cap; what a 三纹清灵丹 adds
inline constexpr int CopyEntries = 3, RealmEntries = 1; // that a new day or a card gives

}
