#pragma once
#include <functional>
#include <string>

// The one small window in which the player types a text: a confirm phrase, a new name, a gift code, an amount.
class TextEntry {
public:
    struct Question {
        std::string title, placeholder, sure;
        // Gets what was typed. The window stays open, so that a slip can be mended; Close ends it.
        std::function<void(const std::string&)> answer;
        // Makes proposals: one stands in the field from the start, and a button brings others.
        std::function<std::string()> propose = {};
        // Stands in the field from the start when there are no proposals.
        std::string text = {};
        bool amount = false;
    };

    static void Open(Question question);
    static void Close();
    static bool IsOpen();
    // What stands in the field, open or not: the area switch reads the phrase that was typed for a gift code.
    static std::string Typed();
};
