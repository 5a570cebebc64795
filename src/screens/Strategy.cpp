#include "screens/Strategy.h"
#include "engine/Controls.h"
#include "engine/Input.h"
#include "engine/Layouter.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include <algorithm>

namespace {

const Registered<Strategy> registered{"Strategy"};

// Each page begins with its title, on a line of its own.
std::string TitleOf(std::string_view page) {
    std::string title;
    std::string_view line = page.substr(0, page.find('\n'));
    for (std::string_view part : Split(line, "<"))
        title += part.substr(part.find('>') + 1);
    return title;
}

std::string Topic(std::size_t page) {
    return "Scroll View/Button (" + std::to_string(page + 1) + ")";
}
}

void Strategy::Start() {
    for (std::string_view page : Split(Resources::Text("Strategy"), "^"))
        pages.emplace_back(page);
    for (std::size_t i = 0; i < pages.size(); i++) {
        SetText(Topic(i), TitleOf(pages[i]));
        OnClick(Topic(i), [this, i] { ShowContent(pages[i]); });
    }
    // The next reader begins at the beginning.
    OnClick("Scroll View/Button (99)", [this] {
        ShowContent(pages.front());
        node.Hide();
    });
    ShowContent(pages.front());
}

void Strategy::ShowBeginning() {
    constexpr std::size_t Beginning = 44;
    node.Show();
    if (pages.size() > Beginning)
        ShowContent(pages[Beginning]);
}

void Strategy::ShowContent(const std::string& content) {
    node.Show();
    SetText("Scroll View/Viewport/Content/Text", content);
    At("Scroll View/Viewport").Get<ScrollView>()->ScrollTo(0);
    for (std::size_t i = 0; i < pages.size(); i++)
        Layouter::SetStyles(At(Topic(i)), pages[i] == content ? "tab chosen" : "tab");
    if (auto page = std::find(pages.begin(), pages.end(), content); page != pages.end())
        Input::BringIntoView(At(Topic(static_cast<std::size_t>(page - pages.begin()))));
}
