/*
 * Registers the marker components under the names that scene files use, and makes a GivesWay
 * window transparent while another window covers its middle.
 */
#include "shell/MarkerComponents.h"
#include "engine/Input.h"
#include "engine/Layout.h"
#include "engine/Screen.h"
#include "engine/Styles.h"
#include "shell/Dialog.h"

namespace {
const Registered<ClosesWithTab> closesWithTab{"ClosesWithTab"};
const Registered<ClosesWithPage> closesWithPage{"ClosesWithPage"};
const Registered<ClosesWithEscape> closesWithEscape{"ClosesWithEscape"};
const Registered<UnderToasts> underToasts{"UnderToasts"};
const Registered<ToastLog> toastLog{"ToastLog"};
const Registered<GivesWay> givesWay{"GivesWay"};
}

void GivesWay::Update() {
    // Places are only up to date after arranging.
    Screen::Arrange();
    Rect place = node.Place();
    Object* above = Input::ObjectTouchedAt({place.x + place.width / 2, place.y + place.height / 2});
    // Climbs from the touched object to the window or dialog that holds it.
    while (above && !above->layout().look().window && !above->Get<Dialog>())
        above = above->Parent();
    // A window inside this one, or around it, doesn't count as covering it.
    float alpha = !above || above->IsWithin(node) || node.IsWithin(*above) ? 1 : 0;
    if (node.Alpha() != alpha)
        node.SetAlpha(alpha);
}
