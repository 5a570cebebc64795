#pragma once
#include "engine/DateTime.h"
#include "equipment/WornPieces.h"
#include "model/Map.h"
#include "model/Player.h"
#include <optional>

class Gang;

// A role at a point of time, and what waits for him then: all that the note of his next step asks.
struct Moment {
    const Player& role;
    DateTime now;

    // ---- the role
    bool LevelWaits() const;
    bool Tired() const;
    bool RunsLow() const;
    bool HasHome() const;
    bool IsLearning() const;
    bool PillWaits() const;
    bool MayBreakThrough() const;
    bool HasFewSkills() const;
    bool MeridianCanOpen() const;
    // While no god piece asks for his ingots, and with half of them at most.
    bool MayBuyHerbs() const;
    const Heart& LowestHeart() const;
    // Dearer levels compete with the role's own for experience: those are the player's choice.
    bool LowestHeartIsCheap() const;
    bool PetsAreUntried() const;

    // ---- what he wears and carries
    bool BagIsFull() const;
    bool HasBetterPiece() const;
    // One that was bought beside an ordinary piece: 一键装备 passes it by.
    Piece UnwornGodPiece() const;
    bool WearsOldPiece() const;
    bool WeaponIsPlain() const;
    Piece PlainPiece() const; // with stones to spare
    double LooseGems() const; // in gem points
    double RawStones() const; // the same
    bool MagicWeaponCanRise() const;
    bool AccessoryCanRise() const;
    bool GodPieceWaits() const;
    bool SuitCanRise() const;
    // Only with stones that the next set of god pieces doesn't need.
    bool MayBless() const;
    bool HoldsPack() const;

    // ---- where he fights
    bool HasClearedACopy() const;
    bool HasNotTried(float level) const;
    // He has been there, hasn't won it, and may go in again.
    bool MayRetryCopy(float level) const;
    // A try is enough: what the role can't beat yet isn't urged again.
    std::shared_ptr<Map> Untried(int maptype) const;
    bool HasSweepsLeft(int maptype) const;
    // The furthest that isn't won, and still has today's entry. The list's first is the dojo, which takes weeks.
    std::shared_ptr<Map> RealmToBrave() const;
    // A battlefield of Xiangyang leaves a boss's record too, but isn't in the list that is swept.
    bool BossesAreBack() const;
    bool TowerLagsBehind() const;
    bool TowerIsUntried() const;

    // ---- the day's gifts
    bool MaySignIn() const;
    bool HaulWaits() const;
    // Its window opens on the first page, also when that gift is long taken.
    std::optional<int> PageWithVipGift() const;

    // ---- with others
    bool MeetsTwilight() const;
    bool TwilightWaits() const;
    bool TwilightPays() const;
    bool GuildWaits() const;
    const Gang* OwnGuild() const;
    bool GuildPays() const;
    bool GuildBossWaits() const;
    bool MayOpenGuildBoss() const;
    bool MayGive() const;
};

// The last level at which a newcomer is given a breakthrough pill.
inline constexpr float LastPillLevel = 89;
