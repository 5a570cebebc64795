#include "engine/Component.h"
#include "model/World.h"
#include "screens/PagedText.h"
#include "server/LoginRole.h"
#include "shell/ZederAvar.h"
#include <optional>

// Panels that are only read. Each always opens at the same page.
namespace {

class PagedTextPanel : public Component {
public:
    void Shown() override { pages->Turn(0); }

protected:
    std::optional<PagedText> pages; // set by Start
};

class HelpPages : public PagedTextPanel {
public:
    void Start() override {
        pages.emplace("Help", PagedText::Numbered(node, "Text", 1, 7), PagedText::Numbered(node, "Page", 1, 7));
    }
};

class Questions : public PagedTextPanel {
public:
    void Start() override {
        pages.emplace("Questions", std::vector{&At("State")}, PagedText::Numbered(node, "Button", 0, 10));
        pages->onTurn = [](int topic) {
            constexpr int firstAnswered = 4; // earlier questions have no answer yet; they lead to a web page
            if (topic < firstAnswered && !ZederAvar::DownloadUrl().empty())
                ZederAvar::instance->UpDateFile();
        };
    }

    void Shown() override {
        constexpr int levelsAndRealms = 8; // the answers before it are missing or out of date
        pages->Turn(levelsAndRealms);
    }
};

class AboutPages : public PagedTextPanel {
public:
    void Start() override {
        pages.emplace("About", std::vector{&At("Text1"), &At("Text2"), &At("PlotText")},
                      std::vector{&At("World"), &At("fairyland"), &At("Plot")});
        OnClick("ContackGM", [] { Game().ShowTip("可点击右边的加群按钮加入qq群联系群主解决各种问题"); });
        OnClick("AddGroup", [] { ZederAvar::instance->AddGroup(); });
        OnClick("UpdateFile", [] { ZederAvar::instance->UpDateFile(); });
        OnClick("Update", [] { ZederAvar::instance->OpenUrlQLMK(); });
    }

    void Shown() override {
        PagedTextPanel::Shown();
        SetText("Version", "上线十分钟，挂机一整天\n当前版本：" + LoginRole::GetVersion());
        // A link is offered where the platform allows it and there is an address.
        const OtherPlat& platform = ZederAvar::instance->op;
        for (const char* button : {"ContackGM", "AddGroup"})
            Show(button, platform.addContackGM && platform.HasGroupLink());
        Show("UpdateFile", platform.addContackGM && !ZederAvar::DownloadUrl().empty());
        Show("Update", platform.addContackGM && !ZederAvar::SisterGameUrl().empty());
    }
};

const Registered<HelpPages> help{"HelpPages"};
const Registered<Questions> questions{"Questions"};
const Registered<AboutPages> about{"AboutPages"};

}
