#include "server/SuoNa.h"
#include "server/LoginRole.h"

namespace {

constexpr int FramesBetween = 5000;
const Registered<SuoNa> registered{"SuoNa"};

}

void SuoNa::Update() {
    if (++timer <= FramesBetween)
        return;
    timer = 0;
    // On the kept object: the stop for maintenance leaves this scene and must go on.
    LoginRole::instance->Run(LoginRole::instance->GetErrorIEnumerator());
}
