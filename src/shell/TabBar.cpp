#include "shell/TabBar.h"
#include "engine/Layouter.h"

void ChooseTab(Object& bar, std::string_view name) {
    for (Object* button : bar.Children()) {
        // The first word says what kind of tab it is.
        const std::string& styles = button->layout().Styles();
        std::string kind = styles.substr(0, styles.find(' '));
        Layouter::SetStyles(*button, button->name == name ? kind + " chosen" : kind);
    }
}
