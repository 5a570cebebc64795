#pragma once
#include <functional>
#include <string>

// The one small window in which the player types a text: a confirm phrase, a new name, a gift code, an amount.
class TextEntry {
public:
    struct Question {
        std::string title, placeholder, sure;
        // Receives what was typed. The window stays open until Close, so that a mistake can be corrected.
        std::function<void(const std::string&)> answer;
        // Makes proposals: one is in the field from the start, and a button brings others.
        std::function<std::string()> propose = {};
        // What is in the field from the start when there are no proposals.
        std::string text = {};
        bool selectsOnPress = false;
    };

    static void Open(Question question);
    static void Close();
    static bool IsOpen();
    // What is in the field, even after Close: the area switch reads a phrase that was typed as a gift code.
    static std::string Typed();
};
