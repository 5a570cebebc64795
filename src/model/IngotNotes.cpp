/*
 * Swaps ingots for notes in one trade: 250,000,000 / 10,000 gives 25,000 notes.
 */
#include "model/IngotNotes.h"
#include "model/ItemNames.h"
#include "model/Trade.h"

bool ExchangeIngots() {
    constexpr int Exchanged = 250'000'000, IngotsPerNote = 10'000, Source = 121;
    Trade trade;
    trade.Take(Currency::Ingots, Exchanged);
    trade.Give(IngotNote, Exchanged / IngotsPerNote);
    return trade.Settle(Source);
}
