#include "screens/Strategy.h"
#include "engine/Controls.h"

namespace {
const Registered<Strategy> registered{"Strategy"};
}

void Strategy::Start() {
    OnClick("Return", [this] { node.Hide(); });
}

void Strategy::ShowContent(const std::string& content) {
    node.Show();
    SetText("Scroll View/Viewport/Content/Text", content);
    At("Scroll View").Get<ScrollView>()->ScrollTo(0);
}
