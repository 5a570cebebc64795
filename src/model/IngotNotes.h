#pragma once

// A purse that grows too full turns ingots into notes, 250 million at a time. It keeps at least a hundred million.
inline constexpr double KeptIngots = 350'000'000;

// Turns 250 million into notes. False when the bag has no room for them; the player has been told.
bool ExchangeIngots();
