#include "engine/Clock.h"
#include "engine/Resources.h"
#include "partner/Words.h"
#include "partner/panels/Page.h"
#include "shell/Voice.h"

namespace partner {
namespace {

// The partner's controller: it wakes the partner with the role, speaks for it on its own screen, and adds its bag to
// every save.
class ZederAvar2 : public Panel, PartnerWorld {
public:
    void Enter() override {
        voice.emplace(node, &At("Fight/Chat"));
        auto tables = PartnerTables::Load(Resources::Read);
        role = Player::current;
        Partner::current = &awake.emplace(*role, std::move(tables), static_cast<PartnerWorld&>(*this));
    }
    void Destroyed() override {
        if (awake && Partner::current == &*awake)
            Partner::current = nullptr;
    }
    void Update() override { voice->PaceToasts(); }
    void BeforeSave(Player&) override {
        if (awake)
            awake->PackBag();
    }

private:
    void ShowTip(const std::string& text) override { Say({text}); }
    void Cheer(const std::string& cheer, const std::string& news) override {
        if (news.empty())
            Congratulate(cheer);
        else
            Announce({.text = cheer + "\n" + news, .insistent = true});
    }
    void ShowToast(const std::string& text) override {
        AddChat(text);
        if (node.Visible())
            voice->Toast(text);
    }
    void AddChat(const std::string& text) override { voice->Note(LocalTime("[%H:%M:%S]") + text); }
    void Confirm(const std::string& text, std::function<void()> action) override {
        voice->Ask({text, std::move(action)});
    }

    void Changed() override {
        if (!node.Visible())
            return;
        for (Page* page : All<Page>())
            if (page->node.Visible())
                page->Fill();
    }

    void Congratulate(const std::string& cheer) {
        if (IsReading())
            return ShowToast(cheer);
        Say({cheer});
        lastCheer = cheer;
    }

    // What a level opens is too long for a toast.
    void Announce(const Message& news) {
        if (!IsReading())
            return Say(news);
        AddChat(news.text);
        voice->ShowInTurn(news);
    }

    // Something else than a cheer stands before the player's eyes.
    bool IsReading() const {
        Object* open = voice->OpenDialog();
        return node.Visible() && open && open->At("Image/Text").Text() != lastCheer && !JoinsOpenDialog();
    }

    // A reward and the level it brings are told in one dialog, or the first would never be seen.
    bool JoinsOpenDialog() const { return voice->OpenDialog() && saidIn == Clock::Frames() && !Mine().speedIn; }

    // The fights go on behind a question. What they have to say mustn't take its place under the player's finger.
    void Say(Message message) {
        Object* open = voice->OpenDialog();
        if (open && open->At("Cancel").Shown())
            return ShowToast(message.text);
        AddChat(message.text);
        if (JoinsOpenDialog())
            message.text = open->At("Image/Text").Text() + "\n\n" + message.text;
        saidIn = Clock::Frames();
        voice->Show(message);
    }

    std::optional<Voice> voice;
    std::shared_ptr<Player> role; // a wrong clock puts another in its place while the partner lives in it
    std::optional<Partner> awake;
    std::int64_t saidIn = -1; // the frame of the last dialog
    std::string lastCheer;
};

const Registered<ZederAvar2> registered{"ZederAvar2"};

}
}
