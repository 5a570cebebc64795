#pragma once
#include "guild/Deed.h"
#include "guild/Posts.h"
#include "server/SharedRecord.h"
#include "shell/Panel.h"

// The guild's hall on the role's tab. It holds the game's one copy of the guild, and leads to all its pages.
class GangJoin : public Panel {
public:
    static inline GangJoin* Instance = nullptr;

    // The guild as it was last read or written; none before that. It stays until a newer one has arrived.
    static const Gang* CurrentGang();
    static bool IsMember();
    static bool IsMaster();

    // Reads the guild anew. False when that fails, or while the guilds are closed to the role. With `silently`, the
    // player isn't told of a failure.
    static TaskOf<bool> GetGang(SharedAccess::By by = SharedAccess::By::Player, bool silently = false);

    // Changes the guild and says whether the server has taken that; only then may the role pay or be paid. The change
    // gets a fresh copy, perhaps several times, and returns "", or why it has left the copy alone. For a change that
    // costs or pays, `deed` is called after it to describe it: if the answer is lost, the next read of the guild
    // settles the deed instead of the caller. Run it on the kept object. The screen is covered meanwhile, yet what the
    // player has just typed may start another change: each waits for the one before it.
    using Change = std::function<std::string(Gang& fresh)>;
    struct Written {
        bool accepted = false;
        std::string refusal = {}; // why nothing was changed; "" when the player already knows

        // Whether it was accepted, after telling the player of a refusal.
        bool AcceptedOrTellWhy() const;
    };
    static TaskOf<Written> UpdateGang(Change change, std::function<Deed()> deed = {});

    void Created() override;
    void Destroyed() override;
    void Start() override;
    void Shown() override;
    void TabChosen(const std::string&) override { ReadIfNone(false); }
    void MinutePassed() override { ReadIfNone(true); } // at speed 10 every six seconds

    // Opens a page. "Content" is the hall itself; "Sign" says why there is none.
    void SelectNode(std::string_view page);
    // Whether donations and purchases pause, as they do for some minutes after midnight. If so, the player hears it.
    bool RestsAfterMidnight() const;

    // Called after a fight, a claim or a donation; the shop stays closed until the next start.
    void CloseShop() { op = false; }
    bool ShopIsOpen() const { return op; }

    Posts posts;

private:
    struct Writing;
    bool Try(Writing& write, Gang& fresh) const;
    bool Conclude(Writing& write);

    void Complete(Gang& fresh) const;
    void Hold(Gang fresh);
    void GiveBonus();

    Task IsJoin();
    void ReadIfNone(bool silently);
    Task LookAgain(bool silently);
    static Task AddGangGroup();
    void Open(std::string_view page);
    void UpdatePanel();
    void ShowHall();

    std::optional<Gang> gang;
    bool jg = false;      // the role is among the guild's members
    bool op = true;       // the shop opens
    int atd = 1;          // minutes of the pause after midnight; random, so that not all games begin at once
    int writes = 0;       // how often a write has brought a newer copy
    double heldSince = 0; // the real time at which `gang` was last set
    bool writing = false, asking = false;
};

// Whether the setting "newYear" is on: the boss is 夕, and strikes at it earn rewards.
bool GuildFestival();
