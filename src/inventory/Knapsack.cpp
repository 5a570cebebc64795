/*
 * Registers the Knapsack component under the name "Knapsack".
 */
#include "inventory/Knapsack.h"

namespace {
const Registered<Knapsack> registered{"Knapsack"};
}
