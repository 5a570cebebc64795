#pragma once
#include "engine/Component.h"
#include <cstdint>

struct Plant {
    int id = 0;                              // of its item
    std::int64_t startTime = 0, endTime = 0; // seconds since 1970
};

// The home's farm, which isn't open yet: it shows land and seeds, but does and saves nothing.
class Farm : public Component {
public:
    void Start() override;

    void OneKeySow() {}
    void OneKeyCollect() {}
    void Sow(int /*lv*/) {}
    void UpdateLand() {}

private:
    int LandCount = 3;
    // When the next plot opens.
    [[maybe_unused]] bool getnextland = false;
    [[maybe_unused]] std::int64_t nextWaitST = 1'630'766'600, nextWaitET = nextWaitST;
    std::vector<std::int64_t> nws, ews; // when each plot's wait starts and ends
    std::vector<Plant> plantList;
};
