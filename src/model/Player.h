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
    FIELD(PlayerCopy, pc); // The partner; src/partner plays it where it stands
    FIELD(bool, reset);    // Set by the server reset; a loaded role with reset true is replaced by a new game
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
    int registered = 0;               // The second in which the server took the role in; each login brings it
    FIELD(std::string, password);     // only kept for older saves
    FIELD(int, server, 7);            // The area (server) number, set from the login data
    FIELD(std::string, seCode, "1");
    // Equipment exchange available today; the daily reset and an item set it, the divine-equipment exchange clears
    // it
    FIELD(bool, exchangeE, true);
    FIELD(bool, getgodgift); // only kept for older saves
    // Id of the highest stage of the stage chain (ids from startfloor up to 5070229) won so far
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
    FIELD(bool, quickFight);           // Quick fight unlocked by an item; the fight tab reads it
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

    // Every change of a balance goes through these. The second number says what for; only AddYB reads it: some
    // sources count as spending.
    void AddYB(double count, int source);
    void AddMB(double count);
    void AddLingShi(int count);
    void AddGold(double count, int source);
    void AddEnergy(double count, int source);
    void AddKillCount(double count, bool boss);
    // At most one level-up a call; the rest stays for the next.
    void AddExp(double count, int source);
    void AddExp2(double count, int source); // counts parts of a point too
    // Says so when the role can't eat any more.
    bool FullEnergy();

    static constexpr int maxLV = 749;
    // Follows whatever is said of a breakthrough there.
    static constexpr auto NobodyWentFurther = "再往上的境界，还没有人去过";
    int LevelCap() const;
    // What reaching the current level brings.
    void Levelup();
    void NewPlayerTip();
    // Asks a role without a sect to choose one.
    void EnterArt();
    void InitArt();

    // False for a role whose creation was never finished. A game without its settings left even a late one no version.
    bool Begun() const { return level > 1 || !log->version.empty(); }
    // Takes out of a stored role what older versions could leave in it.
    void MendStored();
    // Begins the monthly activities anew.
    void ResetAct();
    // Sign-ins made: days in the sign list.
    int GetSignt() const;
    // The last of them; none while the list holds no date there.
    std::optional<DateTime> GetSignTime() const;
    // The VIP level that the score has reached.
    void UpdateVIP();
    // Its label for the top bar.
    std::string GetVIP() const;

    // New entries to the copies and the secret realms; new bosses.
    void ResetCopy();
    void ResetSecret();
    void ResetBoss();

    void CountMaxExp();        // works out MAXEXP
    std::string getME() const; // the same to read: "10000%"
    void SetArtivalMax();      // works out `articlemaxlv`, by the skill 驾轻就熟
    void Cmax();               // works out `eMax`
    void SetECOUNT();          // one more wish has raised it
    void TotalScore();         // works out AnswerScore2 and EndlessScore2 from the floors reached
    float GetP() const;        // per cent of attack from 攻击秘术
    float CountHJ() const;     // the best floors of all dream realms together

    // Computes all fighting values anew from what the role owns.
    void CalculateBaseAttribute();

    // The pieces that the role's own progress makes: magic weapon, hidden weapon, fashion and mount.
    void BaseEquipmentInit(bool clear);
    void BaseHiddenWeapon(int lv);
    void BaseArmor(int lv);
    void BaseMounts(int lv);

private:
    void ResetEntries(int maptype, float entries);
    struct Accessory;

    void CountWornPieces();
    void CountAllPoints(const GangBonus* gang, bool inHallOfFame);
    void CountBaseValues();
    void SumUp(const PlayerCopy& partner);
    void CountGang(const GangBonus* gang);
    void ApplyRebirth();
    void AddBeastEssence();
    void CountEnergy();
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
