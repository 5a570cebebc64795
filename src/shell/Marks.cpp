#include "shell/Marks.h"
#include "shell/ZederAvar.h"

namespace {
const Registered<ClosesWithTab> closesWithTab{"ClosesWithTab"};
const Registered<ClosesWithPage> closesWithPage{"ClosesWithPage"};
const Registered<UnderToasts> underToasts{"UnderToasts"};
const Registered<NeedsContact> needsContact{"NeedsContact"};
}

void NeedsContact::Created() {
    node.Show(ZederAvar::instance->op.addContackGM);
}
