#include "battle/StartBattle.h"
#include "battle/Drops.h"
#include "battle/Fighters.h"
#include "battle/Formulas.h"
#include "battle/MonsterQuery.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "inventory/KnapsackPanel.h"
#include "model/Food.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include "shell/ZederAvar.h"
#include <algorithm>
#include <array>

namespace {
constexpr int NormalEntrySource = 127, WonGoldSource = 143, WonExpSource = 123; // sources

constexpr std::array Speeds{0.2f, 1.f, 1.5f, 2.f, 4.f, 6.f, 8.f, 10.f, 12.f, 14.f, 16.f, 20.f};
constexpr float SecondsPerLine = 0.8f;

// Whether the bag holds food that the role may eat.
bool HasFood(const Player& role) {
    return std::ranges::any_of(Player::current->bag.itemList, [&](const auto& stack) {
        return stack->madeType == FoodMadeType && stack->level <= role.level;
    });
}

// Waits until a dialog can tell how the fights ended. A batch of sweeps would mute it, and it would replace one that is
// open.
Task UntilNoDialogIsOpen() {
    while (World::noshowtip || ZederAvar::instance->notifier->OpenDialog())
        co_await Seconds(0.5);
}

const Registered<StartBattle> registered{"StartBattle"};
}

void StartBattle::Destroyed() {
    Tasks::Stop(&fights);
    Tasks::Stop(&sweeps);
    Tasks::Stop(&bossClock);
    if (instance == this)
        instance = nullptr;
}

void StartBattle::Enter() {
    Application::mayClose = MayClose;
    view = At("BGClick").Get<FightView>();
    view->numberText = [](double number) { return ConvertNum(numbers::ToFloat(number)); }; // as the log writes them
    RegisterLists();
    OnClick("Copy/OneKey", [this] { RequestClear(MapType::Copy, [this] { OneKeyCopy(true); }); });
    OnClick("Fam/OneKey", [this] { RequestClear(MapType::Fam, [this] { OneKeyFam(true); }); });
    OnClick("BOSS/OneKey", [this] { RequestClear(MapType::BOSS, [this] { OneKeyBOSS(true); }); });

    OnClick("BGClick/Query", [this] { MonsterQuery::instance->QueryMonster(*monster); });
    OnClick("BGClick/HangUp2", [] { ZederAvar::instance->BtnQuitClick(true); });
    OnClick("BGClick/Return", [this] {
        EndFightsFor([this] {
            ExitFight();
            Game().SelectDownFuction("Fight");
        });
    });
    OnClick("Tip/MoppingUp", [this] { RequestSweep(); });
    At("BGClick/CutSpeed").Get<Dropdown>()->onChange.Add([this](int option) { ChangeFightSpeed(option); });
    SetFightSpeed();
    RememberSweepCount();
    MarkRewards();
}

void StartBattle::EnergyReturned() {
    if (cMap && At("BGClick").IsVisible())
        ShowProgress();
    if (At("ClearUp").IsVisible())
        SetText("ClearUp/Note", amountNote());
}

void StartBattle::LockForMaintenance() {
    locked = true;
    if (IsEntryAtStake()) {
        RefundEntry(*Player::current, *cMap);
        Game().ShowRollTip(cMap->nickName + "因维护中断，次数已经退还");
    }
    Tasks::Stop(&fights);
    TabPage::LockForMaintenance();
}

// Writes the role's personal gift codes into its save. Nothing reads them there.
void StartBattle::MarkRewards() {
    constexpr int codes = 5;
    auto& reward = Player::current->reward;
    reward.clear();
    for (int code = 0; code < codes; code++)
        reward.push_back(Application::Setting("rewardMarker") + numbers::Text(LoginRole::instance->pdd.roleId) + "SPE" +
                         numbers::Text(code));
}

// ---- one fight

bool StartBattle::EnterFight(std::shared_ptr<Map> map) {
    if (!MayFightAt(*map))
        return false;
    Tasks::Stop(&fights);
    if (!EnterMap(map))
        return false;
    ShowFight(true);
    Tasks::Run(&fights, Challenge());
    return true;
}

// Whether the role can begin to fight at a place; if not, tells the player why. Checked before the current fights are
// ended for it.
bool StartBattle::MayFightAt(const Map& map) {
    const Player& role = *Player::current;
    if (map.maptype == MapType::NormalLevel)
        return HasEnergyForAFight();
    if (MayEnter(role, map))
        return true;
    if (role.Energy() <= CostOf(map).energy)
        OfferFood();
    return false;
}

// Fetches the monsters of a place and pays for the entry. Returns false if the role can't fight there.
bool StartBattle::EnterMap(const std::shared_ptr<Map>& map) {
    Player& role = *Player::current;
    monsterlist = GetMonsters(*map, role);
    if (monsterlist.empty()) {
        Game().ShowTip("你已经完成了当前关卡");
        return false;
    }
    cMap = map;
    cMap->currentIndex = 0;
    cMap->maxIndex = static_cast<float>(monsterlist.size() - 1);
    if (cMap->maptype == MapType::NormalLevel) {
        StrengthenByChance(*monsterlist.front(), role.level);
        return PayFight();
    }
    if (!PayEntry(role, *cMap))
        return false;
    maxRoundNum = CostOf(*cMap).rounds;
    Game().SaveSoon();
    return true;
}

// Adds a button that leads to the bag's food to the dialog that has just refused the fight.
void StartBattle::OfferFood() {
    if (HasFood(*Player::current))
        Game().OfferInDialog("吃点东西", [] {
            Game().SelectDownFuction("Article");
            KnapsackPanel::instance->OpenKnapsack(KnapsackPanel::PropTab);
        });
}

// Whether the role has the energy for one fight on a normal level. If not, tells the player so.
bool StartBattle::HasEnergyForAFight() {
    if (Player::current->Energy() >= NormalEnergy)
        return true;
    Game().ShowTipALL("精力不足");
    OfferFood();
    return false;
}

// Pays for one fight on a normal level.
bool StartBattle::PayFight() {
    if (!HasEnergyForAFight())
        return false;
    Player::current->AddEnergy(-NormalEnergy, NormalEntrySource);
    return true;
}

// Decides the fight against the first of the waves, and settles all that follows from it.
FightLog StartBattle::StartFight() {
    monster = monsterlist.front();
    Monster opponent = *monster;
    FightLog fight = ComputeFight(*Player::current, opponent, maxRoundNum);
    if (fight.thiswin)
        Win(fight);
    else if (cMap->maptype == MapType::Copy || cMap->maptype == MapType::Fam)
        Player::current->TotalScore();
    return fight;
}

void StartBattle::Win(FightLog& fight) {
    Player& role = *Player::current;
    monsterlist.erase(monsterlist.begin());
    if (std::string closing = RecordWin(role, *cMap, static_cast<int>(monsterlist.size())); !closing.empty()) {
        fight.log.push_back(closing);
        Game().ShowRollTip(closing);
    }
    role.AddGold(monster->Gold(), WonGoldSource);
    GetReward(role, *monster, *cMap);
    // Comes after the prize, since a new level saves the game at once.
    role.AddExp(monster->Exp(), WonExpSource);
    Game().UpdateTopUI(true, false); // an open page must show what the role now has and can afford
    Game().SaveSoon();
}

// ---- the chain of fights

// Fights until a loss or the end of the waves; on a normal level, until a loss or the end of the energy. Each fight is
// settled before its first line is shown, and the next one follows a second after the last.
Task StartBattle::Challenge() {
    do {
        view->SetPlace(LandOf(*cMap), cMap->nickName + " · " + cMap->introduce);
        // Before the fight: a win may make the role stronger.
        view->Begin(RoleSide(*Player::current), EnemySide(*monsterlist.front()));
        FightLog fight = StartFight();
        bool won = fight.thiswin;
        view->ShowExp(Player::current->Exp(), Player::current->maxExp);
        ShowProgress();
        co_await view->PlayBack(std::move(fight), 0);
        co_await Seconds(view->speed);
        if (!won) {
            monsterlist.clear(); // the entry is lost, however late he hears of it
            co_await UntilNoDialogIsOpen();
            TellLoss();
            co_return;
        }
        if (monsterlist.empty() && cMap->maptype != MapType::NormalLevel)
            co_return;
        co_await Seconds(1);
        if (cMap->maptype == MapType::NormalLevel && Player::current->Energy() < NormalEnergy)
            co_await UntilNoDialogIsOpen(); // if enough has come back by then, the fights go on
    } while (NextFight());
}

// Shows how many waves of the place are done or, if it has only one, the role's energy.
void StartBattle::ShowProgress() {
    if (cMap->maxIndex > 0)
        view->ShowProgress(cMap->currentIndex, cMap->maxIndex);
    else
        view->ShowProgress(Player::current->Energy(), Player::current->Maxenergy(), "精力");
}

// Tells the player of a loss, and offers to show why: the opponent's values beside his own.
void StartBattle::TellLoss() {
    Game().ShowTip("挑战失败");
    Game().OfferInDialog("差在哪里", [this] { MonsterQuery::instance->QueryMonster(*monster); });
}

// Prepares the next fight. The next wave waits already; a normal level sends a new monster, for its price.
bool StartBattle::NextFight() {
    if (cMap->maptype == MapType::NormalLevel)
        return EnterMap(cMap);
    cMap->currentIndex += 1;
    return true;
}

bool StartBattle::FightsGoOn() const {
    return Tasks::HasUnfinished(&fights);
}

bool StartBattle::IsEntryAtStake() const {
    return FightsGoOn() && (cMap->maptype == MapType::Copy || cMap->maptype == MapType::Fam) && !monsterlist.empty();
}

// Closing the window ends a copy like the button that leaves it, so it asks, too. While the question is open, the cross
// closes.
bool StartBattle::MayClose() {
    if (!instance || !instance->IsEntryAtStake() || ZederAvar::instance->IsAskingToQuit())
        return true;
    ZederAvar::instance->BtnQuitClick(true);
    return !ZederAvar::instance->IsAskingToQuit(); // dialogs may be muted
}

void StartBattle::EndFightsFor(std::function<void()> action) {
    if (!IsEntryAtStake())
        return action();
    Game().Confirm(cMap->nickName + "还剩" + std::to_string(monsterlist.size()) + "波\n现在放弃，这一次的次数不会退还",
                   std::move(action), "放弃");
}

void StartBattle::ExitFight() {
    Tasks::Stop(&fights);
    page = 0;
    ShowFight(false);
    HideLists();
}

void StartBattle::ShowFight(bool shown) {
    if (shown)
        HideLists();
    Show("BGClick", shown);
    Show("BigLog", !shown);
}

// ---- speed

void StartBattle::SetFightSpeed() {
    Player& role = *Player::current;
    std::vector<std::string> speeds;
    for (float speed : Speeds)
        if (speed <= role.Fightspeed())
            speeds.push_back(numbers::Text(speed) + "倍速");
    int fastest = std::max(static_cast<int>(speeds.size()) - 1, 0);
    role.SetFightspeed(Speeds[fastest]);
    Dropdown& choice = *At("BGClick/CutSpeed").Get<Dropdown>();
    choice.SetOptions(std::move(speeds));
    choice.SetQuietly(fastest);
    ChangeFightSpeed(fastest);
}

void StartBattle::ChangeFightSpeed(int option) {
    float speed = Speeds[option];
    view->speed = SecondsPerLine / speed;
    Game().ShowRollTip("战斗速度调整为" + numbers::Text(speed) + "倍速");
}
