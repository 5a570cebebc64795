#pragma once
#include "engine/Controls.h"
#include "shell/ZederAvar.h"
#include <gtest/gtest.h>

// The text of the open dialog; "" when none is open.
inline std::string Dialog() {
    Object* dialog = ZederAvar::instance->notifier->OpenDialog();
    return dialog ? dialog->At("Image/Text").Text() : "";
}

// Presses a button of the open dialog: "Return" agrees, "Cancel" doesn't.
inline void Answer(std::string_view button = "Return") {
    Object* dialog = ZederAvar::instance->notifier->OpenDialog();
    ASSERT_TRUE(dialog) << "no dialog is open";
    dialog->At(button).Get<Button>()->Press();
}
