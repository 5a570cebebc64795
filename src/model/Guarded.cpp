/*
 * Digests a number's text, so the overload chosen decides the digits; GUARDED therefore casts to
 * one fixed type.
 */
#include "model/Guarded.h"
#include "engine/Numbers.h"
#include "persistence/EncryptionCode.h"

std::string DigestOf(std::int64_t value) {
    return EncryptionCode::GetMD5(numbers::Text(value));
}

std::string DigestOf(float value) {
    return EncryptionCode::GetMD5(numbers::Text(value));
}

std::string DigestOf(double value) {
    return EncryptionCode::GetMD5(numbers::Text(value));
}
