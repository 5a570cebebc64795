#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"
#include "server/LoginRole.h"
#include <optional>
#include <string>

class Player;

// The main scene's controller. It loads or makes the role, saves it, and switches between the tabs. Features reach it
// through Game(); it reaches them through Panel.
class UIManager : public Component {
public:
    static inline UIManager* instance = nullptr;
    static inline bool newgame = true; // the role was made in this run, not loaded

    std::string nows = "S";      // the tab selected last
    std::vector<int> oldversion; // parts of the version that wrote the loaded save; none for a new role

    void Created() override;
    void Start() override;
    void Update() override;
    void Destroyed() override;

    // Called when the player has named a new role.
    void EnterNewRole();

    // World documents these functions, under the same names.
    void SelectDownFuction(const std::string& tab);
    void UpdateTopUI(bool down, bool calculation);
    // Returns false when the role may not be saved now.
    bool SaveGame(bool cloud, LoginRole::By by = LoginRole::By::Player);
    void SaveSoon();
    void PanelState(bool state);
    void ShowOrHideWaitPanel(bool show, const std::string& info);
    void SetTime(int timer);
    // Shows a tab for a quick look, during which the fights keep their speed. Returns false when a panel refuses it.
    bool LookAtTab(std::string nowselect);
    // Restores the speed of the open tab after something else has covered it.
    void ResumeSpeed();
    // Whether SetTime would speed the game up. If not, the player is told why.
    static bool MayRunFaster();

    struct SaveStrings {
        std::string player, equipment, bag;
    };
    // Returns the three texts of a save. Writes the digests of the bag into the role before packing it.
    SaveStrings GetSaveInfo();

    // Repairs of older saves.
    void RecoveryProp(const std::string& nick);      // takes back an item that the role has outgrown
    void InheritGX(std::optional<int> contribution); // called after each read of the guild's record
    void NewMethod4();                               // takes back what the misused sign-in cards brought

private:
    // The steps of the scene's start.
    void CreateGame();
    bool LoadRole();
    void BeginNewRole();
    void TellOfDamagedSave();
    static void TellOfKeptSave();
    void TellOfOwnServer();
    void CG2();   // gives a new role what it begins with
    void Enter(); // called for every role, loaded or new, once per scene
    void RepairStartValues();
    void ExchangeExcessIngots();
    void StartSaving();
    Task WaitUpdateUI();

    bool MaySave(const Player& role);
    void Write(bool cloud, LoginRole::By by);
    void CheckDigests();
    void LoadBag();

    void RegisterDownFunction();
    void AddEnergyOfSecond();
    void CreditTimeAway(double seconds);
    void RefreshAtMidnight();

    void CheckVersion();
    void TeachGiftedSkills(Player& role);

    bool rese = false;       // the player has asked for a new start
    bool saveDue = false;    // since SaveSoon
    double nextSoon = 0;     // the real time from which that save may be made
    bool saveFailed = false; // the last save couldn't be written
    std::string saveRefusal; // why the last save was refused
    DateTime day;            // the server's day that the pages show
    bool entered = false;    // the role has entered the game
    double nextenergy = 0;   // real time of the next energy tick
    double cTime = 0;        // real time of the last frame
};
