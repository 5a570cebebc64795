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
    static inline bool newgame = true; // the role is being made

    std::string nows = "S";      // the tab selected last
    std::vector<int> oldversion; // parts of the version that wrote the loaded save; none for a new role

    void Created() override;
    void Start() override;
    void Update() override;
    void Destroyed() override;

    // What follows when the player has named a new role.
    void EnterNewRole();

    // World says what these do.
    void SelectDownFuction(const std::string& tab);
    void UpdateTopUI(bool down, bool calculation);
    // False when nothing of the role may be saved now.
    bool SaveGame(bool cloud, LoginRole::By by = LoginRole::By::Player);
    void PanelState(bool state);
    void ShowOrHideWaitPanel(bool show, const std::string& info);
    void SetTime(int timer);
    // Shows a tab from which the player comes back: the fights stay as fast as they are. False when a panel refuses it.
    bool LookAtTab(std::string nowselect);
    // The speed of the tab that is open, after something else has stood before it.
    void ResumeSpeed();
    // Whether SetTime would speed the game up. If not, the player is told why.
    static bool MayRunFaster();

    struct SaveStrings {
        std::string player, equipment, bag;
    };
    // The three texts of a save. Writes the digests of the bag into the role before packing it.
    SaveStrings GetSaveInfo();

    // Repairs of older saves.
    void RecoveryProp(const std::string& nick);
    void InheritGX(std::optional<int> contribution); // after each read of the guild's record
    void NewMethod4();                               // takes back what the misused sign-in cards brought

private:
    // The start of the scene, in its order.
    void CreateGame();
    bool LoadRole();
    void BeginNewRole();
    void TellOfDamagedSave();
    static void TellOfKeptSave();
    void TellOfOwnServer();
    void CG2();   // what a new role begins with
    void Enter(); // of every role, loaded or new, once per scene
    void RepairStartValues();
    void ExchangeExcessIngots();
    void Settle();
    Task WaitUpdateUI();

    bool MaySave(const Player& role);
    void Write(bool cloud, LoginRole::By by);
    void CheckDigests();
    void LoadBag();

    void RegisterDownFunction();
    void AddEnergyOfSecond();
    void CreditTimeAway(double seconds);
    void FollowTheDay();

    void CheckVersion();
    void TeachGiftedSkills(Player& role);

    bool rese = false;       // the stored role asked for a new start
    bool saveFailed = false; // the last save couldn't be written
    std::string saveRefusal; // why the last save was refused
    DateTime day;            // the server's, as the pages show it
    bool entered = false;    // the role is playing; before that there is nothing to save
    double nextenergy = 0;   // real time of the next energy tick
    double cTime = 0;        // real time of the last frame
};
