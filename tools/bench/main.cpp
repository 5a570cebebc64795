#include "Bench.h"

int main() {
    MeasureRules();
    MeasureServer();
}
