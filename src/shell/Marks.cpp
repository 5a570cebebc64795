/*
 * Makes three marker components known by name to scene files.
 */
#include "shell/Marks.h"

namespace {
const Registered<ClosesWithTab> closesWithTab{"ClosesWithTab"};
const Registered<ClosesWithPage> closesWithPage{"ClosesWithPage"};
const Registered<UnderToasts> underToasts{"UnderToasts"};
}
