/*
 * Short name for an int array whose length belongs to its type.
 */
#pragma once
#include <array>

template <int N>
using Ints = std::array<int, N>;
