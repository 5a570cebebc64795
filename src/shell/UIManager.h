#pragma once
#include "engine/Component.h"
#include "model/Enums.h"
#include <array>
#include <optional>
#include <string>
#include <string_view>

class KnapsackPanel;
class Player;

// The main scene's controller. It loads or makes the role, saves it, and switches between the panels.
class UIManager : public Component {
public:
    static inline UIManager* instance = nullptr;
    static inline bool newgame = true; // the role is being made
    static inline bool save = true;    // off while the scene starts and during batches; see "shell/Batch.h"

    Object* tran = &node; // every panel's path starts here
    KnapsackPanel* knapsack = nullptr;
    ItemState itemstate = ItemState::Knapsack; // where the shown item lies
    int iconstate = 1;                         // page of the avatar frames
    int limitOut = 30;                         // age of the stored copy, for the sign-in rule
    bool clickCdk = false;                     // the gift-code copy button was pressed
    int limitlvskill = 10;                     // presses of the heart upgrade left in this second
    int nowselectSign = 1;                     // 1 when the role's page was selected last
    std::string nows = "S";                    // the tab selected last
    int saveA = 0;                             // saves made in this scene
    bool rese = false;                         // the stored role asked for a new start
    float oldversion = 0;                      // number of the version that wrote the loaded save: 3665

    static constexpr std::array Tabs{"Fight", "Role", "Article", "Shop", "Other"};

    void Created() override;
    void Start() override;
    void Update() override;
    void Destroyed() override;

    // The entry of every role, loaded or new, once per scene.
    void Enter();
    // What follows when the player has named a new role.
    void EnterNewRole();

    // Shows another tab: "Fight", "Role", "Article", "Shop" or "Other".
    void SelectDownFuction(std::string nowselect);
    // Rewrites the top bar; before that the role's page when `down`, and the role's values when `calculation`.
    void UpdateTopUI(bool down, bool calculation);
    // The numbers of the role's page. With details also what they are made of.
    void UpdatePlayerInformation(bool details);

    // Saves the game, and uploads it when `cloud`. Call it after each settled change.
    void SaveGame(bool cloud);
    struct SaveStrings {
        std::string player, equipment, bag;
    };
    // The three texts of a save. Writes the digests of the bag into the role before packing it.
    SaveStrings GetSaveInfo();

    // Saves and covers the whole screen, or uncovers it; see InputBlocked in "shell/Batch.h".
    void PanelState(bool state);
    void ShowOrHideWaitPanel(bool show, const std::string& info);
    void ShowBlackBG(bool state);
    void Showgem(bool state);
    void SetTime(int timer); // speed of the game
    void UseText(std::string_view path, std::string content) { SetText(path, std::move(content)); }
    static void Copy(const std::string& info);
    static std::string Paste();
    void WAIT(); // the guide's page, a moment later

    // Repairs of older saves.
    void RecoveryProp(const std::string& nick);
    void InheritGX(std::optional<int> contribution); // after each read of the guild's record
    void NewMethod4();                               // takes back what the misused sign-in cards brought

    // Typed where gift codes are, it opens the list of areas.
    static constexpr auto AreaPhrase = "altq";
    void CClose();  // opens the list of areas
    void CClose2(); // opens the account change

private:
    // The start of the scene, in its order.
    void WireMainScene();
    void CreateGame();
    bool LoadRole();
    void BeginNewRole();
    void TellOfDamagedSave();
    void CG2();
    void RepairStartValues();
    void ExchangeExcessIngots();
    void Settle();
    Task WaitUpdateUI();
    Task WWAit();

    bool MaySave(const Player& role) const;
    void Write(bool cloud);
    void CheckDigests();
    void LoadBag();

    void RegisterDownFunction();
    void RegisterTopFunction();
    void CloseOverlays();
    void OpenPartner();
    void AddEnergyOfSecond();
    void CreditTimeAway(double seconds);

    void CheckVersion();
    void TeachGiftedSkills(Player& role);

    void SelectArea(int state);
    Task SwitchArea(int area);
    Task CloseSele();
    void ChangeAccount(const std::string& typed);

    bool saveFailed = false; // the last save couldn't be written
    bool entered = false;    // the role is playing; before that there is nothing to save
    double nextenergy = 0;   // real time of the next energy tick
    double cTime = 0;        // real time of the last frame
};
