#include "server/SuoNa.h"
#include "server/LoginRole.h"

namespace {

constexpr double SecondsBetweenLooks = 5000 / 60.0; // real seconds
const Registered<SuoNa> registered{"SuoNa"};

}

void SuoNa::Update() {
    if (Clock::Real() - timer <= SecondsBetweenLooks)
        return;
    timer = Clock::Real();
    // On the kept object: the stop for maintenance leaves this scene and must go on.
    LoginRole::instance->Run(LoginRole::instance->GetErrorIEnumerator());
}
