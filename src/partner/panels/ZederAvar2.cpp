#include "engine/Resources.h"
#include "partner/Words.h"
#include "partner/panels/Page.h"
#include "shell/Notifier.h"

namespace partner {
namespace {

// The partner's controller: it creates the partner when the role enters, talks to the player on the partner's screen,
// and adds the partner's bag to every save.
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
    void Update() override {
        voice->PaceToasts();
        if (awaitsAnswer && !voice->OpenDialog())
            ShowUnread();
    }
    void BeforeSave(Player&) override {
        if (awake)
            awake->PackBag();
    }

private:
    void ShowTip(const std::string& text) override { Say({text}); }
    void Cheer(const std::string& cheer, const std::string& news) override {
        if (news.empty())
            Say({cheer, Tip::Cheer});
        else
            Say({cheer + "\n" + news, Tip::News});
    }
    void ShowToast(const std::string& text) override {
        AddChat(text);
        if (node.IsVisible())
            voice->Toast(text);
    }
    void AddChat(const std::string& text) override { voice->AddToLog(LocalTime("[%H:%M:%S]") + text); }
    void Confirm(const std::string& text, std::function<void()> action) override {
        voice->Ask({text, std::move(action)});
    }

    void RefreshScreen() override {
        if (!node.IsVisible())
            return;
        for (Page* page : All<Page>())
            if (page->node.IsVisible())
                page->Fill();
    }

    struct Tip {
        std::string text;
        enum Kind { Answer, Cheer, News } kind = Answer;
    };

    // The fights go on while nobody looks, so a new text is added to those still unread; only a cheer replaces an
    // earlier cheer. An open question isn't replaced, since the player may be about to press a button. News of a level
    // waits until he has answered.
    void Say(Tip tip) {
        constexpr int MostUnread = 10, Dropped = 5;
        Object* open = voice->OpenDialog();
        bool asked = open && open->At("Cancel").IsShown();
        if (asked && tip.kind != Tip::News)
            return ShowToast(tip.text);
        tip.text = ForThePlayer(tip.text);
        AddChat(tip.text);
        if (!awaitsAnswer && (asked || !open))
            unread.clear();
        if (tip.kind == Tip::Cheer)
            std::erase_if(unread, [](const Tip& other) { return other.kind == Tip::Cheer; });
        if (unread.size() > MostUnread)
            unread.erase(unread.begin(), unread.begin() + Dropped);
        unread.push_back(std::move(tip));
        if (asked)
            awaitsAnswer = true;
        else
            ShowUnread();
    }

    void ShowUnread() {
        awaitsAnswer = false;
        Message message;
        for (const Tip& tip : unread) {
            message.text += (message.text.empty() ? "" : "\n\n") + tip.text;
            message.insistent |= tip.kind == Tip::News;
        }
        voice->Show(message);
    }

    std::optional<Notifier> voice;
    std::shared_ptr<Player> role; // kept alive for the partner: a wrong clock makes the game replace its role
    std::optional<Partner> awake;
    std::vector<Tip> unread;   // shown in the open dialog, the oldest first
    bool awaitsAnswer = false; // `unread` isn't shown yet, since a question is open
};

const Registered<ZederAvar2> registered{"ZederAvar2"};

}
}
