#pragma once
#include "battle/Fight.h"
#include "battle/Stages.h"
#include "battle/Sweeps.h"
#include "model/Rewards.h"
#include "shell/Panel.h"
#include <string>

class FightView;

// The fight panel: the lists of places to fight at, the fights, and the sweeps, which pay like fights but show none.
//
// A fight is decided and paid at once, and the fight view replays it afterwards. The next fights follow by themselves,
// even while the player looks at other panels.
class StartBattle : public TabPage {
public:
    static inline StartBattle* instance = nullptr;

    std::shared_ptr<Monster> monster; // the last opponent, as it was before the fight

    void Created() override { instance = this; }
    void Destroyed() override;

    // Wires the panel when the role enters the game.
    void Enter() override;
    // Shows the fight that goes on, or a list, when the panel's tab is chosen.
    void Open() override;
    void TabChosen(const std::string& chosen) override;
    void LockForMaintenance() override;
    void EnergyReturned() override;

    // ---- lists

    // Opens a list with its music: "NormalLevel", "Copy", "Fam", "BOSS", "Collection" or "OutField".
    void WaitSelect(const std::string& tab);
    void SelectNode(std::string nowselect);
    // Opens the last list again, even while a fight goes on.
    void ReopenList() { SelectNode(tab); }
    void CloseList();

    // What the window "ClearUp" asks: how often, or for how long. It stays open, so that a slip can be corrected.
    struct AmountQuestion {
        std::string deed, text, placeholder, proposal;
        std::function<std::string()> note; // called again while the window is open
        std::function<void(const std::string&)> answer;
    };
    void AskForAmount(AmountQuestion question);

    // ---- fights

    // Begins the fights at a place. Returns false if the role can't go there.
    bool EnterFight(std::shared_ptr<Map> map);
    // Runs an action that ends the current fights, such as another fight or the clear of a list. In a copy or a secret
    // realm that costs the entry, so the player is asked first.
    void EndFightsFor(std::function<void()> action);
    void ExitFight();
    // Called when the role may fight faster from now on.
    void SetFightSpeed();

    // ---- sweeps

    void OneKeyCopy(bool tip);
    void OneKeyFam(bool tip);
    void OneKeyBOSS(bool tip);

private:
    void MarkRewards();

    // Lists
    void RegisterLists();
    void ShowMaps(const std::string& tab);
    void DescribeSlot(Object& slot, const std::shared_ptr<Map>& map);
    Task CountDown();
    void TurnPage(int pages);
    void HideLists();
    void GiveLogThePage(bool whole);
    void SoarGate(const std::string& tab);
    void SelectMap(std::shared_ptr<Map> map);
    void Fight();
    void AskToBuyCopy();
    void AskToBuyFood();
    struct Bargain {
        std::string title, question;
        float price;       // in ingots
        std::string goods; // what is bought, in words
        Rewards items = {};
    };
    void Offer(Bargain bargain, std::function<void()> bought);

    // Fights
    static bool MayFightAt(const Map& map);
    bool EnterMap(const std::shared_ptr<Map>& map);
    static bool HasEnergyForAFight();
    bool PayFight();
    static void OfferFood();
    FightLog StartFight();
    void Win(FightLog& fight);
    Task Challenge();
    void ShowProgress();
    void TellLoss();
    bool NextFight();
    bool FightsGoOn() const;
    bool IsEntryAtStake() const;
    static bool MayClose();
    void ShowFight(bool shown);
    void ChangeFightSpeed(int option);

    // Sweeps
    void RememberSweepCount();
    void RequestSweep();
    void MoppingUp();
    Task Sweep(int count, float energy);
    void TellSweep(Earnings earned, const Map& map);
    Task HandOutDrops(std::shared_ptr<Map> map, std::shared_ptr<Monster> beaten, int count);
    Task QuickClear(int times);
    void RequestClear(int maptype, std::function<void()> clear);
    static void RefuseBosses();
    // Clears the list of copies or of secret realms. Returns what that has brought, in one line.
    std::string OneKeyMopping(int maptype, float energy);
    void EndOneKey(const std::string& result, const char* offersCard, const char* card);
    void AutoEjectRefresh(const std::string& card);

    FightView* view = nullptr;
    std::string tab = "NormalLevel"; // the list opened last
    int page = 0;                    // shared by all lists; a shorter one shows its last
    int shownPage = 0;
    std::shared_ptr<Map> chosen; // the map in the tip
    std::function<std::string()> amountNote = [] { return ""; };
    int proposed = 0; // the number of sweeps that the window itself has entered

    std::shared_ptr<Map> cMap; // where the role fights
    Monsters monsterlist;      // the waves still to come, the current one first
    // Kept from fight to fight: a normal level has as many rounds as the last place with a number of its own.
    int maxRoundNum = UsualRounds;

    // The owners of the running tasks. Fights and sweeps don't belong to the panel, so that they outlive a change of
    // tabs.
    int fights = 0, sweeps = 0, bossClock = 0;
    bool locked = false; // for maintenance
};
