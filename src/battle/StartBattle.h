#pragma once
#include "battle/Fight.h"
#include "battle/Stages.h"
#include "battle/Sweeps.h"
#include "model/Rewards.h"
#include "shell/Panel.h"
#include <string>

class FightView;

// The fight panel: the lists of places to fight at, the fights themselves, and the sweeps that only pay for them.
//
// A fight is decided and paid at once; the fight view tells it afterwards. While it does, the next ones follow by
// themselves, also when the player looks at other panels.
class StartBattle : public TabPage {
public:
    static inline StartBattle* instance = nullptr;

    std::shared_ptr<Monster> monster; // the last opponent, as it was before the fight

    void Created() override { instance = this; }
    void Destroyed() override;

    // Wires the panel when the role enters the game.
    void Enter() override;
    // What the panel shows when its tab is chosen: the fight that goes on, or a list.
    void Open() override;
    void TabChosen(const std::string& chosen) override;
    void LockForMaintenance() override;
    void EnergyReturned() override;

    // ---- lists

    // Opens a list with its music: "NormalLevel", "Copy", "Fam", "BOSS", "Collection" or "OutField".
    void WaitSelect(const std::string& tab);
    void SelectNode(std::string nowselect);
    // The list that was open last, also while a fight goes on.
    void ReopenList() { SelectNode(tab); }
    void CloseList();

    // The window "ClearUp": how often, or for how long. It stays open, so that a slip can be mended.
    struct AmountQuestion {
        std::string deed, text, placeholder, proposal;
        std::function<std::string()> note; // asked again while the window is open
        std::function<void(const std::string&)> answer;
    };
    void AskForAmount(AmountQuestion question);

    // ---- fights

    // False when the role can't go there.
    bool EnterFight(std::shared_ptr<Map> map);
    // Another fight and a clear of a list end the fights that go on. In a copy or a secret realm that costs the entry,
    // so the action then waits for the player's yes.
    void EndFightsFor(std::function<void()> action);
    void ExitFight();
    // After the role may fight faster.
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
        std::string goods; // in words
        Rewards items = {};
    };
    void Offer(Bargain bargain, std::function<void()> bought);

    // Fights
    static bool Admits(const Map& map);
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
    bool EntryAtStake() const;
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
    // Returns what it has brought, in a line.
    std::string OneKeyMopping(int maptype, float energy);
    void EndOneKey(const std::string& result, const char* offersCard, const char* card);
    void AutoEjectRefresh(const std::string& card);

    FightView* view = nullptr;
    std::string tab = "NormalLevel"; // the list opened last
    int page = 0;                    // of all lists
    std::shared_ptr<Map> chosen;     // the map in the tip
    std::function<std::string()> amountNote = [] { return ""; };
    int proposed = 0; // sweeps, by the window itself

    std::shared_ptr<Map> cMap; // where the role fights
    Monsters monsterlist;      // the waves still to come, the current one first
    // Kept from fight to fight: a normal level has as many rounds as the last place that set them.
    int maxRoundNum = UsualRounds;

    // Chains of fights and sweeps belong to these and not to the panel, so that they outlive a change of tabs.
    int fights = 0, sweeps = 0, bossClock = 0;
    bool locked = false; // for maintenance
};
