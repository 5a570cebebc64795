#pragma once

// When a purse grows too full, ingots are turned into notes, 250 million at a time, while the balance is at least this.
inline constexpr double IngotExchangeThreshold = 350'000'000;

// Turns 250 million ingots into notes. Returns false, after telling the player, when the bag has no room for them.
bool ExchangeIngots();
