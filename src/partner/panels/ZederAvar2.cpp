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

    struct Tip {
        std::string text;
        enum Kind { Answer, Cheer, News } kind = Answer;
    };

    // The fights go on while nobody looks, so a new text joins what is still unread. Only a cheer takes the place of
    // the one before. A question keeps its place under the player's finger: what a level opens awaits the answer.
    void Say(Tip tip) {
        constexpr int MostUnread = 10, Dropped = 5;
        Object* open = voice->OpenDialog();
        bool asked = open && open->At("Cancel").Shown();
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

    std::optional<Voice> voice;
    std::shared_ptr<Player> role; // a wrong clock puts another in its place while the partner lives in it
    std::optional<Partner> awake;
    std::vector<Tip> unread;   // in the open dialog, the oldest first
    bool awaitsAnswer = false; // the unread, since a question is open
};

const Registered<ZederAvar2> registered{"ZederAvar2"};

}
}
