/*
 * Ties the buttons of a bar to pages by name, with the bar's own children as the only list of
 * both. The chosen tab isn't stored in a variable: HighlightTab writes it into the buttons'
 * styles, and ChosenTab reads it back from there.
 */
#include "shell/Pages.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/ShowHideOnClick.h"
#include "shell/MarkerComponents.h"

namespace {
const std::string& PageOf(const Object& button) {
    const PageName* named = button.Get<PageName>();
    return named ? named->page : button.name;
}
}

void WirePages(Object& bar, const std::function<void(const std::string&)>& select) {
    for (Object* button : bar.Children())
        button->OnClick([&bar, select, page = PageOf(*button)] {
            // The covers are hidden before `select` runs, so one that `select` shows stays open.
            // Those inside the bar are left alone.
            for (ClosesWithPage* cover : Panel::All<ClosesWithPage>())
                if (!bar.IsWithin(cover->node))
                    cover->node.Hide();
            select(page);
        });
}

void ShowOneOf(Object& pages, Object& bar, std::string_view page) {
    if (page.empty() || !pages.Find(page))
        page = PageOf(bar.Child(0));
    // The button's name can differ from its page's, and HighlightTab compares button names.
    std::string chosen;
    for (Object* button : bar.Children())
        if (PageOf(*button) == page)
            chosen = button->name;
        else
            pages.At(PageOf(*button)).Hide();
    HighlightTab(bar, chosen);
    pages.At(page).Show();
}

void HighlightTab(Object& bar, std::string_view name) {
    for (Object* button : bar.Children()) {
        // The first word says what kind of tab it is.
        const std::string& styles = button->layout().Styles();
        // A copy, because SetStyles replaces the text it is taken from. "tab chosen" gives "tab";
        // a single word is kept whole.
        std::string kind = styles.substr(0, styles.find(' '));
        Layouter::SetStyles(*button, button->name == name ? kind + " chosen" : kind);
    }
}

Button* ChosenTab(Object& bar) {
    // Relies on HighlightTab putting "chosen" last, after a space.
    for (Object* button : bar.Children())
        if (button->layout().Styles().ends_with(" chosen"))
            return button->Get<Button>();
    return nullptr;
}
