/*
 * Shows the guide as two sets of pages: topics with text, and pictures laid out in "Int". Created
 * builds both and ties the turning of a picture to ShowPNG, which draws it and opens "Int".
 * ShowBeginning is the way in from other pages, such as through a BeginnersGuide button.
 */
#include "screens/Strategy.h"
#include "shell/Panel.h"
#include <array>

namespace {
constexpr int Topics = 47, BeginnersTopic = 44;
// The sky behind each picture.
constexpr std::array Skies{"journey", "role", "village", "city", "bamboo", "partner", "heaven"};

// A button on some other page that opens the guide for beginners.
class BeginnersGuide : public Component {
public:
    void Start() override {
        node.OnClick([] { OnCanvas("DragPanel2/Introduction").Get<Strategy>()->ShowBeginning(); });
    }
};

const Registered<Strategy> registered{"Strategy"};
const Registered<BeginnersGuide> button{"BeginnersGuide"};
}

void Strategy::Created() {
    topics.emplace("Strategy", std::vector{&At("Scroll View/Viewport/Content/Text")},
                   PagedText::Numbered(At("Scroll View"), "Button", 1, Topics));
    // The picture buttons are numbered on from the topics: with 47 topics they begin at 48, one
    // for each sky.
    pictures.emplace("PictureTexts", std::vector{&At("Int/Text")},
                     PagedText::Numbered(At("Int"), "Button", Topics + 1, Skies.size()));
    pictures->onTurn = [this](int picture) { ShowPNG(picture); };
    OnClick("Int/Image/Left", [this] { pictures->Turn(pictures->Page() - 1); });
    OnClick("Int/Image/Right", [this] { pictures->Turn(pictures->Page() + 1); });
    // Turning to the current page runs ShowPNG again, which brings back the picture seen last.
    OnClick("Scroll View/Pictures", [this] { pictures->Turn(pictures->Page()); });
    OnClick("Scroll View/Button (99)", [this] { node.Hide(); });
}

void Strategy::ShowBeginning() {
    // A picture may still be open from the last visit.
    Hide("Int");
    node.Show();
    topics->Turn(BeginnersTopic);
}

void Strategy::ShowPNG(int picture) {
    // Skies are indexed from 0 but the marks from 1: picture 0 uses "Land/journey" and
    // "Introduction/1".
    At("Int/Image").SetSprite(std::string("Land/") + Skies[static_cast<std::size_t>(picture)]);
    At("Int/Image/Mark").SetSprite("Introduction/" + std::to_string(picture + 1));
    for (Object* steps : At("Int/Image/Steps").Children())
        steps->Show(steps->Index() == picture);
    // Switching the arrows off at both ends keeps the page that they ask for within 0 to 6.
    At("Int/Image/Left").SetInteractable(picture > 0);
    At("Int/Image/Right").SetInteractable(picture + 1 < std::ssize(Skies));
    Show("Int");
}
