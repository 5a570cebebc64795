#include "engine/Component.h"
#include "model/World.h"
#include "screens/Reader.h"
#include "server/LoginRole.h"
#include "shell/ZederAvar.h"
#include <optional>

// The pages that are only read. Each begins at its beginning whenever it is opened.
namespace {

class Reading : public Component {
public:
    void Shown() override { reader->Turn(0); }

protected:
    std::optional<Reader> reader; // from Start on
};

class HelpPages : public Reading {
public:
    void Start() override {
        reader.emplace("Help", Reader::Numbered(node, "Text", 1, 7), Reader::Numbered(node, "Page", 1, 7));
    }
};

class Questions : public Reading {
public:
    void Start() override {
        reader.emplace("Questions", std::vector{&At("State")}, Reader::Numbered(node, "Button", 0, 10));
        reader->onTurn = [](int topic) {
            constexpr int answered = 4; // what is asked before it has no answer yet, only a page to look for one
            if (topic < answered && !ZederAvar::UpdatePage().empty())
                ZederAvar::instance->UpDateFile();
        };
    }

    void Shown() override {
        constexpr int levelsAndRealms = 8; // the answers before it are missing or out of date
        reader->Turn(levelsAndRealms);
    }
};

class AboutPages : public Reading {
public:
    void Start() override {
        reader.emplace("About", std::vector{&At("Text1"), &At("Text2"), &At("PlotText")},
                       std::vector{&At("World"), &At("fairyland"), &At("Plot")});
        OnClick("ContackGM", [] { Game().ShowTip("可点击右边的加群按钮加入qq群联系群主解决各种问题"); });
        OnClick("AddGroup", [] { ZederAvar::instance->AddGroup(); });
        OnClick("UpdateFile", [] { ZederAvar::instance->UpDateFile(); });
        OnClick("Update", [] { ZederAvar::instance->OpenUrlQLMK(); });
    }

    void Shown() override {
        Reading::Shown();
        SetText("Version", "上线十分钟，挂机一整天\n当前版本：" + LoginRole::GetVersion());
        // A link is offered where the platform allows it and there is an address.
        const OtherPlat& platform = ZederAvar::instance->op;
        for (const char* button : {"ContackGM", "AddGroup"})
            Show(button, platform.addContackGM && platform.HasGroupLink());
        Show("UpdateFile", platform.addContackGM && !ZederAvar::UpdatePage().empty());
        Show("Update", platform.addContackGM && !ZederAvar::SisterPage().empty());
    }
};

const Registered<HelpPages> help{"HelpPages"};
const Registered<Questions> questions{"Questions"};
const Registered<AboutPages> about{"AboutPages"};

}
