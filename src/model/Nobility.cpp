#include "model/Nobility.h"
#include "model/XianJieAtt.h"

namespace {

using Steps = float[12];
constexpr Steps Attributes = {0, 0.01f, 0.02f, 0.03f, 0.04f, 0.05f, 0.06f, 0.07f, 0.08f, 0.1f, 0.12f, 0.13f};
constexpr Steps SpiritStones = {0, 0.05f, 0.1f, 0.15f, 0.2f, 0.25f, 0.35f, 0.45f, 0.55f, 0.65f, 0.75f, 1};

void Add(const Steps& steps, const XianJieAtt& ranks, float& factor) {
    for (int rank : {ranks.goldIndex, ranks.ybIndex, ranks.mbIndex})
        if (rank >= 1 && rank < static_cast<int>(std::size(steps)))
            factor += steps[rank];
}

}

void nobility::GetNobilityATT(const XianJieAtt& ranks, float& factor) {
    Add(Attributes, ranks, factor);
}

void nobility::GetLingshi(const XianJieAtt& ranks, float& factor) {
    Add(SpiritStones, ranks, factor);
}
