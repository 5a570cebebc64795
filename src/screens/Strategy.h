#pragma once
#include "engine/Component.h"
#include "screens/PagedText.h"
#include <optional>

// The guide: a button for each topic beside the chosen topic's page, and a picture of each tab.
class Strategy : public Component {
public:
    void Created() override;
    // Opens the guide at its overview, which tells beginners where to start.
    void ShowBeginning();

private:
    void ShowPNG(int picture);

    std::optional<PagedText> topics, pictures;
};
