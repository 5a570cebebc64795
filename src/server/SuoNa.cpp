#include "server/SuoNa.h"
#include "server/LoginRole.h"

namespace {

constexpr double LooksEvery = 5000 / 60.0; // real seconds
const Registered<SuoNa> registered{"SuoNa"};

}

void SuoNa::Update() {
    if (Clock::Real() - timer <= LooksEvery)
        return;
    timer = Clock::Real();
    // On the kept object: the stop for maintenance leaves this scene and must go on.
    LoginRole::instance->Run(LoginRole::instance->GetErrorIEnumerator());
}
