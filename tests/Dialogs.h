#pragma once
#include "engine/Controls.h"
#include "shell/ZederAvar.h"
#include <gtest/gtest.h>

// What the open dialog of the running game says; "" without one.
inline std::string Dialog() {
    Object* dialog = ZederAvar::instance->voice->OpenDialog();
    return dialog ? dialog->At("Image/Text").Text() : "";
}

// Presses one of its buttons: "Return" agrees, "Cancel" doesn't.
inline void Answer(std::string_view button = "Return") {
    Object* dialog = ZederAvar::instance->voice->OpenDialog();
    ASSERT_TRUE(dialog) << "no dialog is open";
    dialog->At(button).Get<Button>()->Press();
}
