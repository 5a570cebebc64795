#pragma once
#include "partner/Partner.h"

// The events on the partner's screen speak through its dialog.
inline void TellAsPartner(const std::string& text) {
    partner::Partner::current->world.ShowTip(text);
}
