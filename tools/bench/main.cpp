#include "Bench.h"

int main() {
    MeasureEngine();
    MeasureRules();
    MeasureServer();
}
