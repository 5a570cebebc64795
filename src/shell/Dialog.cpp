/*
 * Hides the dialog when one of its four closing buttons is clicked.
 */
#include "shell/Dialog.h"
#include "engine/Controls.h"

namespace {
const Registered<Dialog> registered{"Dialog"};
}

void Dialog::Created() {
    for (const char* button : {"Beside", "Return", "Other", "Cancel"})
        At(button).Get<Button>()->onClick.AddFromScene([this] { node.Hide(); });
}
