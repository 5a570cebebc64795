#pragma once

// The score that each VIP level from the first on needs.
inline constexpr double VipScores[] = {100,     3'000,   5'000,   10'000,  20'000,  50'000,   100'000,
                                       150'000, 230'000, 300'000, 390'000, 500'000, 1'000'000};
