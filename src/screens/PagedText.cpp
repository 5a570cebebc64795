/*
 * Cuts a text resource into pages at "^" and lets the player turn them with buttons. The
 * constructor pairs pages with buttons by index and wires each button to Turn, which shows the
 * text object, fills it, marks the button and then calls onTurn. The pages are views into the
 * resource's text, so that text must outlive this object.
 */
#include "screens/PagedText.h"
#include "engine/Controls.h"
#include "engine/Input.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "progression/Looks.h"
#include <algorithm>

namespace {
std::string TitleOf(std::string_view page) {
    std::string title;
    // Cutting at "<" leaves each tag at the head of a part: "<b>Help</b>" gives "", "b>Help" and
    // "/b>", which add up to "Help". Without a ">", find gives npos, npos + 1 is 0, and the part
    // is kept whole.
    for (std::string_view part : Split(page.substr(0, page.find('\n')), "<"))
        title += part.substr(part.find('>') + 1);
    return title;
}
}

PagedText::PagedText(std::string_view resource, std::vector<Object*> texts, std::vector<Object*> pageButtons)
    : pages(Split(Resources::Text(resource), "^")), texts(std::move(texts)), buttons(std::move(pageButtons)) {
    // There is now one page for each button. Surplus pages are dropped, and missing ones are
    // empty, which hides their buttons below.
    pages.resize(buttons.size());
    for (std::size_t i = 0; i < buttons.size(); i++) {
        buttons[i]->Show(!pages[i].empty());
        buttons[i]->SetText(TitleOf(pages[i]));
        buttons[i]->OnClick([this, i] { Turn(static_cast<int>(i)); });
    }
}

void PagedText::Turn(int page) {
    current = std::clamp(page, 0, static_cast<int>(pages.size()) - 1);
    auto shown = static_cast<std::size_t>(current);
    // With one text object the remainder is 0 for each page; with three for three pages, each page
    // has its own.
    Object& text = *texts[shown % texts.size()];
    for (Object* other : texts)
        other->Show(other == &text);
    text.SetText(std::string(pages[shown]));
    if (auto* scroll = text.GetAbove<ScrollView>())
        scroll->ScrollTo(0);
    for (Object* button : buttons)
        SetChosen(*button, button == buttons[shown]);
    Input::BringIntoView(*buttons[shown]);
    onTurn(current);
}

std::vector<Object*> PagedText::Numbered(Object& parent, const std::string& name, int first, int count) {
    std::vector<Object*> found;
    for (int number = first; number < first + count; number++)
        found.push_back(&parent.At(name + " (" + std::to_string(number) + ")"));
    return found;
}
