#pragma once
#include "engine/Task.h"
#include <string>
#include <string_view>

// Where the player types a gift code.
class GiftCodeEntry {
public:
    // Asks for a code and redeems it.
    static void CDK();
    // The watchdog, started after CDK: it tries again when the window has not come up.
    static void WCDK();
    // Fetches the gift of that code, and says whether the role has it now. Run it on the kept object.
    static TaskOf<bool> GetCDK(std::string code);
    // Whether the text is a phrase that, typed in place of a code, lets the player open the list of areas.
    static bool IsAreaPhrase(std::string_view text);
};
