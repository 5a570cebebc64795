/*
 * Runs the main scene from its creation to its end. Start loads a role or begins a new one, Enter
 * brings it into the game, and Update then hands out energy, credits time asleep, refreshes pages
 * at midnight and makes the saves that were put off. World::save stays off from Created until
 * StartSaving, so that SaveGame refuses to write a role that is only half set up. In the same way,
 * entered holds back the credit for time away and the refreshes until Enter is through.
 */
#include "shell/UIManager.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "model/GameConfig.h"
#include "model/IngotNotes.h"
#include "model/Player.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include "shell/BackgroundMusic.h"
#include "shell/Panel.h"
#include "shell/ZederAvar.h"
#include <algorithm>

namespace {
constexpr int EnergyPerSecondSource = 140, TimeAwayEnergySource = 141; // sources of energy
constexpr double LeastSecondsAway = 10;                                // seconds without a frame: the app was asleep
constexpr float LastUnpaidLevel = 10;
constexpr float MostIngots = 2e9F;

// Fills the lists that are empty in a new role, and in one from before they were kept.
void FillEmptyLists(Player& role) {
    if (role.mo->skillList.empty()) {
        auto sword = std::make_shared<Skill>();
        sword->nickName = "基本剑术";
        sword->use = true;
        role.mo->skillList.push_back(sword);
        // Every slot shares this one Skill object; there are as many slots as the role has skills.
        role.mo->alreadySkill.assign(role.skill.size(), sword);
    }
    if (role.log->signlist.empty()) // a reset card once took the first day too
        role.log->signlist.push_back(LoginRole::instance->nowtime.Format(LogSetting::timeformat));
    // Gives 190 marks: 50, 55 and so on up to 995.
    if (role.mo->vvn.empty())
        for (int mark = 50; mark <= 995; mark += 5)
            role.mo->vvn.push_back(mark);
}

void GrantWhatTheSettingsName(Player& role) {
    constexpr int FirstTestersTitle = 30, LastTestersTitle = 46;
    role.cardB = GameConfig::ExtraRewardStep(role.id).has_value();
    // The test for an empty id keeps a role without one from matching a setting that is empty too.
    if (role.id.empty() || role.id != Application::Setting("testRole"))
        return;
    for (int title = FirstTestersTitle; title <= LastTestersTitle; title++)
        if (std::ranges::find(role.titles, title) == role.titles.end())
            role.titles.push_back(title);
}

const Registered<UIManager> registered{"UIManager"};
}

void UIManager::Created() {
    instance = this;
    World::save = false;
    Application::beforeLeaving = [] { Game().SaveGame(false); };
    cTime = Clock::Real(); // the login isn't time away
}

void UIManager::Destroyed() {
    // Another manager may have put itself here in its own Created; its pointer must stay.
    if (instance == this)
        instance = nullptr;
}

void UIManager::Start() {
    Preferences::SetInt("SERVER", LoginRole::instance->pdd.areaId);
    ZederAvar::instance->SetResolution();
    OnClick("MuteBG", [] { BackgroundMusic::MuteMusic(true); });
    CreateGame();
    Run(WaitUpdateUI());
}

void UIManager::Enter() {
    Player& role = *Player::current;
    Game().ShowRollTip("正在进入 Zorva大陆");
    role.InitArt();
    // Has to come while role.log still holds the digests that were loaded, since GetSaveInfo
    // overwrites them.
    CheckDigests();
    LoadBag();
    role.UpdateVIP();
    role.SetArtivalMax();
    role.CountMaxExp();
    role.addgr = Preferences::GetInt("SetAddGroup");
    Game().ShowRollTip("正在计算离线收益");
    // Moves an old score over once, then zeroes it so that later entries skip this. A negative
    // score is one that overflowed, and counts as 2e9.
    if (role.activity.fightScore != 0) {
        constexpr float Overflown = 2e9F;
        role.activity.SetFFF(role.activity.fightScore > 0 ? static_cast<float>(role.activity.fightScore) : Overflown);
        role.activity.fightScore = 0;
    }
    Game().ShowRollTip("初始化完毕");
    Panel::Tell(&Panel::Enter);
    RegisterDownFunction();
    CheckVersion();
    // Comes after CheckVersion, which reads oldversion out of the save.
    RepairStartValues();
    entered = true;
}

void UIManager::EnterNewRole() {
    constexpr int GiftLevel = 260;
    Hide("BlackBG");
    Enter();
    // Made after Enter, because LoadBag in there empties the bag of a new role.
    auto sword = Equipment::Customized(Equipment::Weapon, GiftLevel);
    Player::current->bag.Wear(sword);
    LoginRole::instance->getDATA(*Player::current);
    UpdateTopUI(true, true);
    StartSaving();
}

// Called when the role is whole: from here on it is saved after each change. A role without a name is never saved.
void UIManager::StartSaving() {
    BackgroundMusic::MuteMusic(false);
    World::save = true;
    SaveGame(false);
}

void UIManager::RepairStartValues() {
    Player& role = *Player::current;
    ExchangeExcessIngots();
    FillEmptyLists(role);
    role.Cmax();
    GrantWhatTheSettingsName(role);
    constexpr float LastUnrepairedLevel = 200;
    if (role.level <= LastUnrepairedLevel)
        return;
    // Caps both chances: anything from 0.99 up, also a value above 1, becomes 0.999.
    constexpr float HighestChance = 0.999F, NearlyHighest = 0.99F;
    if (role.lxc >= NearlyHighest)
        role.lxc = HighestChance;
    if (role.smh >= NearlyHighest)
        role.smh = HighestChance;
    const std::vector LastOldVersion = {2, 2, 77};
    // Versions compare part by part: 2.2.77 is still repaired, 2.2.78 and 2.3.0 are not.
    if (oldversion > LastOldVersion || GameConfig::IOS())
        return;
    if (role.level > 255) {
        // Uses the level before it is lowered: at 256, lvv loses 256 and the level becomes 255.
        role.lvv -= role.level;
        role.level -= 1;
        role.rb = Rebirth::Seven;
    }
    role.log->sidelist.clear();
}

void UIManager::ExchangeExcessIngots() {
    const Player& role = *Player::current;
    if (role.yB() <= MostIngots)
        return;
    // Starts only above MostIngots, but then goes on until the balance is below
    // IngotExchangeThreshold. A refused exchange ends it without the message.
    while (role.yB() >= IngotExchangeThreshold)
        if (!ExchangeIngots())
            return;
    World::noshowtip = false;
    Game().ShowTipALL("<color=red><size=30>元宝超过20亿\n多出的元宝已经自动转为元宝票放到背包</size></color>");
}

Task UIManager::WaitUpdateUI() {
    co_await Seconds(2);
    // A new role may still be waiting for its name; EnterNewRole updates the top itself.
    if (entered)
        UpdateTopUI(true, true);
}

void UIManager::Update() {
    double now = Clock::Real();
    if (now > nextenergy) {
        // Counted from when it was due, since a game at rest has only a few frames a second.
        nextenergy = (now - nextenergy < 1 ? nextenergy : now) + 1;
        AddEnergyOfSecond();
    }
    // Stores this frame's time and yields the last one's, so each gap is counted once.
    double gap = now - std::exchange(cTime, now);
    if (gap >= LeastSecondsAway && entered && Player::current->level > LastUnpaidLevel)
        CreditTimeAway(gap);
    RefreshAtMidnight();
    // Joins many requests into at most one save a second. SaveGame clears saveDue only when
    // World::save is on and there is a role; until then the request stays and is tried again.
    if (saveDue && now >= nextSoon) {
        nextSoon = now + 1;
        SaveGame(false);
    }
}

// Refreshes the open page at midnight, so that it doesn't go on saying that the day's things are done.
void UIManager::RefreshAtMidnight() {
    DateTime today = LoginRole::instance->nowtime.Midnight();
    // The day is empty at first, so the first frame only notes the date and refreshes nothing.
    DateTime before = std::exchange(day, today);
    if (entered && before != today && before != DateTime())
        Game().UpdatePlayerInformation(false);
}

void UIManager::AddEnergyOfSecond() {
    Player& role = *Player::current;
    role.logee += role.Excessenergy();
    role.AddEnergy(role.Excessenergy(), EnergyPerSecondSource);
    Panel::Tell(&Panel::EnergyReturned);
}

void UIManager::CreditTimeAway(double seconds) {
    Player& role = *Player::current;
    role.logee += static_cast<float>(seconds);
    Game().ShowTipALL("欢迎回来\n外出期间恢复精力" + numbers::WholeText(seconds) + "点");
    role.AddEnergy(static_cast<float>(seconds) * role.Excessenergy(), TimeAwayEnergySource);
}

void UIManager::PanelState(bool state) {
    SaveGame(false);
    if (GameConfig::IOS())
        return;
    Show("Occlusion", state);
    Panel::Tell(&Panel::Covered, state);
}

void UIManager::ShowOrHideWaitPanel(bool show, const std::string& info) {
    Show("waitResult", show);
    if (show)
        SetText("waitResult/texInfo", info.empty() ? "请稍等。。。" : info);
}

void UIManager::SetTime(int timer) {
    // Speeds 0 and 1 need no consent. A refused higher speed leaves the present one as it is.
    if (timer < 2 || MayRunFaster())
        Clock::SetScale(static_cast<float>(timer));
}

bool UIManager::MayRunFaster() {
    // Stops at the first panel that refuses, so the ones after it aren't asked.
    return std::ranges::all_of(Panel::All(), &Panel::AllowsSpeed);
}
