/*
 * Wraps text in colour and size tags, and removes tags from text that others wrote. Untagged cuts
 * its input with Shortened first, so the loop has a bounded length to work on.
 */
#include "model/Tags.h"
#include "engine/RichText.h"
#include "model/SharedLimits.h"

std::string InColor(std::string_view color, std::string_view text) {
    return "<color=" + std::string(color) + ">" + std::string(text) + "</color>";
}

std::string Red(std::string_view text) {
    return InColor("red", text);
}

std::string Shouted(std::string_view color, std::string_view text) {
    return InColor(color, "<size=50><b>" + std::string(text) + "</b></size>");
}

std::string_view Shortened(std::string_view text, std::size_t longest) {
    // In UTF-8 every byte after a character's first is 10xxxxxx. If the first byte left out is
    // such a one, the cut would split a character, so it moves back: "龙鳞" cut to 4 bytes keeps 3,
    // which is "龙".
    auto continuesALetter = [](char byte) { return (byte & 0xc0) == 0x80; };
    while (longest > 0 && longest < text.size() && continuesALetter(text[longest]))
        longest--;
    return text.substr(0, longest);
}

std::string Untagged(std::string_view text) {
    text = Shortened(text, shared_limits::LongestLine);
    std::string plain;
    while (!text.empty()) {
        std::size_t end = text.front() == '<' ? text.find('>') : text.npos;
        // Whatever prints nothing is a tag.
        if (char32_t letter = 0; end != text.npos && !RichText(text.substr(0, end + 1)).Next(letter)) {
            text.remove_prefix(end + 1);
            continue;
        }
        // A '<' that begins no tag is dropped alone: "a<b" becomes "ab".
        if (text.front() != '<' && text.front() != '>' && text.front() != '\n')
            plain += text.front();
        text.remove_prefix(1);
    }
    return plain;
}
