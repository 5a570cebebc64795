#pragma once
#include "engine/Record.h"

// MD5 text of a number's text. A float's text has 7 significant digits, a double's 15.
std::string DigestOf(std::int64_t value);
std::string DigestOf(float value);
std::string DigestOf(double value);
inline std::string DigestOf(int value) {
    return DigestOf(std::int64_t{value});
}

// Accessors of a saved value that has a digest of its text beside it: GUARDED(float, Gold, gold, goldCode) gives Gold()
// and SetGold(), which updates both. `Type` is the type whose text is digested; the field may hold more than that.
#define GUARDED(Type, Property, field, digest)                                                                         \
    decltype(field) Property() const {                                                                                 \
        return field;                                                                                                  \
    }                                                                                                                  \
    void Set##Property(decltype(field) value) {                                                                        \
        field = value;                                                                                                 \
        digest = DigestOf(static_cast<Type>(value));                                                                   \
    }                                                                                                                  \
    RECORD_ENTRY(record::Setter<Self, decltype(field)>{&Self::field, &Self::Set##Property})
