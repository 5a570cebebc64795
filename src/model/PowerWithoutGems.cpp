/*
 * Adds up a piece's points and values, each with its own weight. allPoint counts in all four point
 * terms, so one unit of it adds 3 * 2.22 + 5 = 11.66.
 */
#include "model/PowerWithoutGems.h"
#include "model/Equipment.h"

float PowerWithoutGems(const Equipment& piece) {
    float all = piece.allPoint;
    return 2.22f * (all + piece.healthPoint) + 0.05f * (piece.intensifyHp + piece.maxHp2) +
           5 * (all + piece.bodyPoint) + 2.22f * (all + piece.strongPoint) + 2.22f * (all + piece.staminaPoint) +
           0.27f * (piece.IntensifyAttack() + piece.attack2) + 0.27f * (piece.IntensifyDefence() + piece.defence2) +
           0.25f * (piece.IntensifyHitrate() + piece.hitRate) + 33.33f * (piece.intensifyCrit + piece.crit) +
           0.74f * (piece.IntensifyDodge() + piece.dodge);
}
