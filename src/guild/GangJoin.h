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
    static const Gang* Held();
    static bool IsMember();
    static bool IsMaster();

    // Reads the guild anew. False when none came, or while the guilds are closed to the role. Silently, nobody is told
    // why none came.
    static TaskOf<bool> GetGang(SharedAccess::By by = SharedAccess::By::Player, bool silently = false);

    // Changes the guild and says whether the server has taken that; only then may the role pay or be paid. The change
    // gets a fresh copy, perhaps several times, and returns "", or why it has left the copy alone.
    // A change that costs or pays names its deed, which is asked for after it: should the answer be lost, the next
    // look at the guild settles that in the caller's place.
    // Run it on the kept object. The screen is covered meanwhile, yet what the player has just typed may start another
    // change: each waits for the one before it.
    using Change = std::function<std::string(Gang& fresh)>;
    struct Written {
        bool accepted = false;
        std::string refusal = {}; // the change's; of any other failure the player has been told

        // Whether it was accepted, after telling the player of a refusal.
        bool Told() const;
    };
    static TaskOf<Written> UpdateGang(Change change, std::function<Deed()> deed = {});

    void Created() override;
    void Destroyed() override;
    void Start() override;
    void Shown() override;
    void TabChosen(const std::string&) override { ReadIfNone(false); }
    void MinutePassed() override { ReadIfNone(true); } // at speed 10 every six seconds

    // "Content" is the hall itself; "Sign" says why there is none.
    void SelectNode(std::string_view page);
    // Donations and purchases pause for some minutes after midnight. Tells the player so.
    bool RestsAfterMidnight() const;

    // After a fight, a claim or a donation, until the next start.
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
    bool jg = false;      // the role is among its members
    bool op = true;       // the shop opens
    int atd = 1;          // minutes after midnight, so that not all games begin at once
    int writes = 0;       // accepted so far
    double heldSince = 0; // real time
    bool writing = false, asking = false;
};

// The setting "newYear": the boss is 夕, and strikes at it earn rewards.
bool GuildFestival();
