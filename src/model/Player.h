#pragma once
#include "engine/DateTime.h"
#include "model/Active.h"
#include "model/BasePlayer.h"
#include "model/Guarded.h"
#include "model/Knapsack.h"
#include "model/PlayerCopy.h"

struct GangBonus;

// The role: all that one player owns and has done.
class Player : public BasePlayer {
    LARGE_RECORD(Player, BasePlayer)

    // The one main role; set when it is made or loaded.
    static inline std::shared_ptr<Player> current;

    Knapsack bag;          // saved beside the role
    FIELD(int, rongyu);    // Honour gained in the faction contest
    FIELD(PlayerCopy, pc); // The partner; src/partner works on it in place
    FIELD(bool, reset);    // Set when the player wipes the role; the next start then begins a new game
    FIELD(bool, AlreadyA); // only kept for older saves
    FIELD(float, fightspeed, 10);
    FIELD(std::string, fgsCode, "1");
    // Daily gift not yet taken today: the daily gift pays and clears it, the daily reset sets it again
    FIELD(bool, cdk, true);
    int MAXEXP = 100;                 // Experience cap in multiples of maxExp, set by CountMaxExp
    FIELD(std::string, getresources); // only kept for older saves
    FIELD(int, md5);                  // only kept for older saves
    FIELD(std::string, ip);           // Last login address reported by the server login
    FIELD(std::string, account);      // Server account name of the role
    int registeredAt = 0;             // The second in which the server registered the role; each login brings it
    FIELD(std::string, password);     // only kept for older saves
    FIELD(int, server, 7);            // The area (server) number, set from the login data
    FIELD(std::string, seCode, "1");
    // Cleared by buying a god piece, and set again by each sign-in. Nothing reads it
    FIELD(bool, exchangeE, true);
    FIELD(bool, getgodgift); // only kept for older saves
    // Id of the highest stage of the stage chain (ids from startfloor up to 5070228) won so far
    FIELD(int, maxfloor, 5070103);
    FIELD(int, startfloor, 5070103); // Id of the first stage of the stage chain
    FIELD(int, strongOrigin);        // Strength essence
    FIELD(int, heathOrigin);         // Health essence
    FIELD(int, bodyOrigin);          // Agility essence
    FIELD(int, enduranceOrigin);     // Stamina essence
    FIELD(float, originpoint);
    FIELD(int, progress);
    FIELD(std::string, strongOriginCode, "1");
    FIELD(std::string, heathOriginCode, "1");
    FIELD(std::string, bodyOriginCode, "1");
    FIELD(std::string, enduranceOriginCode, "1");
    FIELD(std::string, originpointCode, "1");
    FIELD(std::string, progressCode, "1");
    FIELD(Active, activity);
    FIELD(int, articlemaxlv);          // Level allowance for using items above the role's level
    FIELD(bool, quickFight);           // Set by an item: the game runs faster until the role leaves the fight tab
    FIELD(std::vector<int>, chesslog); // Used-chance marks of the flipping puzzle
    FIELD(std::string, equipmentLoad); // The partner's equipment list as a save string
    FIELD(std::string, bagLoad);       // The partner's bag as a save string
    FIELD(int, updateFIX, 1);          // only kept for older saves
    std::string tip;                   // Message built during a level-up
    std::string t;                     // Levels whose one-off guide message was already shown in this run
    FIELD(int, addgr, 1);              // The preference "SetAddGroup"
    FIELD(int, eCount);                // Number of dragon-ball exchanges that raised eMax

    GUARDED(float, Fightspeed, fightspeed, fgsCode)
    GUARDED(int, Server, server, seCode)
    GUARDED(int, StrongOrigin, strongOrigin, strongOriginCode)
    GUARDED(int, HeathOrigin, heathOrigin, heathOriginCode)
    GUARDED(int, BodyOrigin, bodyOrigin, bodyOriginCode)
    GUARDED(int, EnduranceOrigin, enduranceOrigin, enduranceOriginCode)
    GUARDED(float, Originpoint, originpoint, originpointCode)
    GUARDED(int, Progress, progress, progressCode)

    // These add to a balance, or take from it. `source` is the number of the reason; only AddYB reads it, since
    // some sources count as spending.
    void AddYB(double count, int source);
    void AddMB(double count);
    void AddLingShi(int count);
    void AddGold(double count, int source);
    void AddEnergy(double count, int source);
    void AddKillCount(double count, bool boss);
    // Adds experience. A call brings at most one level-up; the rest stays for the next call.
    void AddExp(double count, int source);
    void AddExp2(double count, int source); // counts parts of a point too
    // Whether the role's energy is full; if so, tells the player.
    bool FullEnergy();

    static constexpr int maxLV = 749;
    // Appended to the texts about the next breakthrough at the highest stage.
    static constexpr auto NobodyWentFurther = "再往上的境界，还没有人去过";
    int LevelCap() const;
    // Gives the role what reaching its current level brings.
    void Levelup();
    // Whether a level reached since `before` goes to the server at once. Who holds saves back asks this afterwards.
    bool HasLevelToUpload(float before) const { return level > before && level > 50; }
    void NewPlayerTip();
    // Asks a role without a sect to choose one.
    void EnterArt();
    void InitArt(); // sets `artstr` to the sect's name

    // Whether the role's creation was finished. The version alone doesn't tell: roles saved by a game without its
    // settings have none.
    bool WasCreated() const { return level > 1 || !log->version.empty(); }
    // Repairs what older versions could leave in a stored role.
    void MendStored();
    // Resets the counters of the monthly activities.
    void ResetAct();
    // The number of different entries in the sign list: the role's creation, and each day with a sign-in.
    int GetSignt() const;
    // The day of the last entry in the sign list; none when that is no date.
    std::optional<DateTime> GetSignTime() const;
    // Sets the VIP level to the one that the score has reached.
    void UpdateVIP();
    // The VIP level's label for the top bar.
    std::string GetVIP() const;

    // These give new entries to the copies and to the secret realms, and bring back the bosses.
    void ResetCopy();
    void ResetSecret();
    void ResetBoss();

    void CountMaxExp();        // works out MAXEXP
    std::string getME() const; // MAXEXP as text: "10000%"
    void SetArtivalMax();      // works out `articlemaxlv` from the skill 驾轻就熟
    void Cmax();               // works out `eMax`
    void SetECOUNT();          // counts one more wish that raises `eMax`
    void TotalScore();         // raises AnswerScore2 and EndlessScore2 to the floors reached
    float GetP() const;        // the per cent that 攻击秘术 add to attack
    float CountHJ() const;     // the sum of the best floors of all dream realms

    // Recalculates all fighting values from what the role owns.
    void CalculateBaseAttribute();

    // These make the pieces that grow with the role, and wear them: magic weapon, hidden weapon, fashion and mount.
    // `clear` first removes all worn pieces.
    void BaseEquipmentInit(bool clear);
    void BaseHiddenWeapon(int lv);
    void BaseArmor(int lv);
    void BaseMounts(int lv);

private:
    void ResetEntries(int maptype, float entries);
    struct Accessory;

    void SumWornPieces();
    void SumPoints(const GangBonus* gang, bool inHallOfFame);
    void ConvertPointsToBaseValues();
    void SumUp(const PlayerCopy& partner);
    void ApplyGuild(const GangBonus* gang);
    void ApplyRebirth();
    void AddBeastEssence();
    void CalculateEnergy();
    void ApplyLateFactors(bool inHallOfFame);
    static float JobBonus(const PlayerCopy& partner);

    void GainExp(double gain);
    static bool IsBottleneck(int reached);
    bool Receive(const std::string& name, int count, int source);
    bool AddLibraryProp(const std::string& name, int count);
    void PayLevel(int reached);
    void GiveStarterEquipment(int reached);
    void InlayFirstGems();
    void WearAccessory(const Accessory& kind, int lv);
};
