#include "shell/UIManager.h"
#include "activities/GetNetTime.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "inventory/IngotNotes.h"
#include "inventory/KnapsackPanel.h"
#include "model/Player.h"
#include "model/World.h"
#include "screens/Strategy.h"
#include "server/LoginRole.h"
#include "shell/TabPage.h"
#include "shell/ZederAvar.h"
#include <algorithm>

namespace {
constexpr int SecondsEnergy = 140, TimeAwayEnergy = 141; // sources of energy
constexpr double TimeAway = 10;                          // seconds between two frames: the app was asleep
constexpr float LastUnpaidLevel = 10;
constexpr float MostIngots = 2e9F;

// What the keepsakes of two years are worth.
constexpr auto TigerYear =
    "虎年专属分为三个等级，各等级不叠加，只取最高"
    "<color=blue>虎年专属[稀有]增加角色攻防血1%，全属性2%，仙界伤害减免2%，仙界最终伤害10%"
    "，仙界战斗时，第一回合必定闪避"
    "</color><color=yellow>虎年专属[传说]增加角色攻防血3%，全属性5%，仙界伤害减免5%，仙界最终伤害20%，仙界战斗时，"
    "前三回合必定闪避</color><color=red>虎年专属[史诗]增加角色攻防血6%，全属性10%，仙界伤害减免10%，仙界最终伤害35%，"
    "仙界战斗时，前五回合必定闪避</color>";
constexpr auto RabbitYear =
    "兔年专属分为七个等级，各等级不叠加，只取最高兔年专属[普通]增加角色攻防血10%，[稀有]增加角色攻防血15%，"
    "[传说]增加角色攻防血20%，[史诗]增加角色攻防血25%，[唯一]增加角色攻防血30%，[神话]增加角色攻防血37%，"
    "[超脱]增加角色攻防血45%";

const Registered<UIManager> registered{"UIManager"};
}

void UIManager::Created() {
    instance = this;
    save = false;
    cTime = Clock::Real(); // the login isn't time away
}

void UIManager::Destroyed() {
    if (instance == this)
        instance = nullptr;
}

void UIManager::Start() {
    knapsack = KnapsackPanel::instance;
    limitOut = LoginRole::instance->Getol();
    Preferences::SetInt("SERVER", LoginRole::instance->pdd.areaId);
    ZederAvar::instance->SetResolution();
    WireMainScene();
    CreateGame();
    Run(WaitUpdateUI());
}

void UIManager::WireMainScene() {
    Show("Top/PayShop", ZederAvar::instance->op.addContackGM);
    At("Top/Button").SetInteractable(!ZederAvar::TestVersion());
    OnClick("Top/Button", [this] { CClose(); });
    OnClick("Fight/BigLog/Envelope", [this] { Show("Envelope"); });
    OnClick("DragPanel/Notice", [this] { Show("Notice"); });
    OnClick("Notice/Return", [this] {
        Hide("Notice");
        UpdateTopUI(true, true);
    });
    OnClick("MuteBG", [] { LoginRole::instance->MuteMusic(true); });
    OnClick("Role/State/BGClick/HunianButton", [] { ZederAvar::instance->ShowTipALL(TigerYear); });
    OnClick("Role/State/BGClick/TunianButton", [] { ZederAvar::instance->ShowTipALL(RabbitYear); });
}

void UIManager::Enter() {
    Player& role = *Player::current;
    ZederAvar& voice = *ZederAvar::instance;
    voice.ShowRollTip("正在进入 Zorva大陆");
    role.InitArt();
    CheckDigests();
    LoadBag();
    role.UpdateVIP();
    RegisterTopFunction();
    voice.ShowRollTip("正在计算离线收益");
    if (role.activity.fightScore != 0) {
        constexpr float Overflown = 2e9F;
        role.activity.SetFFF(role.activity.fightScore > 0 ? static_cast<float>(role.activity.fightScore) : Overflown);
        role.activity.fightScore = 0;
    }
    voice.ShowRollTip("初始化完毕");
    GetNetTime::instance->DecryptTimer();
    for (const char* tab : Tabs)
        if (TabPage* page = At(tab).Get<TabPage>())
            page->Enter();
    RegisterDownFunction();
    // pending: Meridians::Init
    // pending: Activitys::Init
    CheckVersion();
    RepairStartValues();
    entered = true;
}

void UIManager::EnterNewRole() {
    constexpr int Weapon = 2, WeaponLevel = 260;
    ShowBlackBG(false);
    Enter();
    auto sword = Equipment::Customized(Weapon, WeaponLevel);
    Player::current->bag.Wear(sword);
    LoginRole::instance->getDATA(*Player::current);
    UpdateTopUI(true, true);
    Settle();
}

// From here on the role is whole, and saved after each change. A role without a name never is.
void UIManager::Settle() {
    LoginRole::instance->MuteMusic(false);
    save = true;
    SaveGame(false);
}

void UIManager::RepairStartValues() {
    Player& role = *Player::current;
    ExchangeExcessIngots();
    if (role.mo->skillList.empty()) {
        auto sword = std::make_shared<Skill>();
        sword->nickName = "基本剑术";
        sword->use = true;
        role.mo->skillList.push_back(sword);
        role.mo->alreadySkill.assign(5, sword);
    }
    if (role.mo->vvn.empty())
        for (int mark = 50; mark <= 995; mark += 5)
            role.mo->vvn.push_back(mark);
    role.Cmax();

    auto privileged = Split(Application::Setting("privilegedRoles"), ",");
    role.cardB = std::find(privileged.begin(), privileged.end(), role.id) != privileged.end();
    if (!role.id.empty() && role.id == Application::Setting("testRole"))
        for (int title = 30; title <= 46; title++)
            if (std::find(role.titles.begin(), role.titles.end(), title) == role.titles.end())
                role.titles.push_back(title);

    if (role.level <= 200)
        return;
    constexpr float HighestChance = 0.999F, NearlyHighest = 0.99F;
    if (role.lxc >= NearlyHighest)
        role.lxc = HighestChance;
    if (role.smh >= NearlyHighest)
        role.smh = HighestChance;
    constexpr float LastOldVersion = 2277;
    if (oldversion > LastOldVersion || ZederAvar::IOS())
        return;
    if (role.level > 255) {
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
    while (role.yB() >= KeptIngots)
        if (!ExchangeIngots())
            return;
    ZederAvar::noshowtip = false;
    ZederAvar::instance->ShowTipALL(
        "<color=red><size=30>元宝超过20亿\n多出的元宝已经自动转为元宝票放到背包</size></color>");
}

Task UIManager::WaitUpdateUI() {
    co_await Seconds(2);
    // pending: UIManager2::Start
    if (entered)
        UpdateTopUI(true, true);
}

void UIManager::Update() {
    double now = Clock::Real();
    if (now > nextenergy) {
        nextenergy = now + 1;
        AddEnergyOfSecond();
    }
    double gap = now - std::exchange(cTime, now);
    if (gap >= TimeAway && entered && Player::current->level > LastUnpaidLevel)
        CreditTimeAway(gap);
}

void UIManager::AddEnergyOfSecond() {
    constexpr int PressesPerSecond = 3;
    Player& role = *Player::current;
    limitlvskill = PressesPerSecond;
    role.logee += role.Excessenergy();
    role.AddEnergy(role.Excessenergy(), SecondsEnergy);
}

void UIManager::CreditTimeAway(double seconds) {
    Player& role = *Player::current;
    role.logee += static_cast<float>(seconds);
    ZederAvar::instance->ShowTipALL("欢迎回来\n外出期间恢复精力" + numbers::Text(numbers::ToInt(seconds)) + "点");
    role.AddEnergy(static_cast<float>(seconds) * role.Excessenergy(), TimeAwayEnergy);
}

void UIManager::PanelState(bool state) {
    SaveGame(false);
    if (ZederAvar::IOS())
        return;
    Show("Occlusion", state);
    Show("DragUI", !state);
}

void UIManager::ShowOrHideWaitPanel(bool show, const std::string& info) {
    Show("waitResult", show);
    if (show)
        SetText("waitResult/texInfo", info.empty() ? "请稍等。。。" : info);
}

void UIManager::ShowBlackBG(bool state) {
    Show("BlackBG", state);
}

void UIManager::Showgem(bool state) {
    for (const char* button : {"ShowGem/Introduce", "ShowGem/Sure", "ShowGem/OneKeyGem"})
        Show(button, state);
}

void UIManager::SetTime(int timer) {
    if (timer >= 2 && At("Partner").Shown())
        ZederAvar::instance->ShowTip("伙伴战斗时无法使用神行");
    else
        Clock::SetScale(static_cast<float>(timer));
}

void UIManager::Copy(const std::string& info) {
    Application::SetClipboard(info);
}

std::string UIManager::Paste() {
    return Application::Clipboard();
}

void UIManager::WAIT() {
    Run(WWAit());
}

Task UIManager::WWAit() {
    constexpr std::size_t Beginning = 44;
    co_await Seconds(0.2);
    auto entries = Split(Resources::Text("Strategy"), "^");
    if (entries.size() > Beginning)
        At("DragPanel2/Introduction").Get<Strategy>()->ShowContent(std::string(entries[Beginning]));
}
