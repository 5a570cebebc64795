/*
 * Lets the player browse the places to fight at, look at one's cost and drops in a tip, and buy
 * copy entries or food there. A button of the fight bar leads through WaitSelect to SelectNode,
 * which decides what may open; ShowMaps then fills a page with slots, a slot's click fills the
 * tip, and the tip's button starts the fight. The members `tab`, `page` and `chosen` carry the
 * choice from one step to the next. Browsing leaves running fights alone. Both purchases pass
 * through Offer, which takes the ingots before it calls back.
 */
#include "battle/Drops.h"
#include "battle/Fighters.h"
#include "battle/SoarFight.h"
#include "battle/StartBattle.h"
#include "battle/Sweeps.h"
#include "engine/Controls.h"
#include "engine/DateTime.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "engine/Strings.h"
#include "inventory/KnapsackPanel.h"
#include "model/Gates.h"
#include "model/ItemNames.h"
#include "model/LoadConfig.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include "shell/BackgroundMusic.h"
#include "shell/PagedList.h"
#include "shell/Pages.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"
#include <algorithm>

// The lists of maps, the tip of a chosen one, and what can be bought there.

namespace {
constexpr auto Slot = "NormalLevelItem";
constexpr int BoughtSource = 104; // source: the ingots count as spent
constexpr auto Food = "咖喱饭";
constexpr auto Village = "5070000"; // the first map: fights there run fast for everybody

// One row per list. `tab` names the list, its window and, in front of "/Down" or "/Return", the
// controls inside it. A row without a level is open to everybody, so only rows with one need a
// refusal.
struct List {
    const char* tab;
    const char* button; // in the fight bar
    int maptype;        // 0 when it lists no maps
    float level = 0;    // the role level that opens it
    const char* refusal = "";
};
// Click handlers keep references to these rows, which works because the table lives as long as the
// program. The refusals spell out their levels in words, so a changed gate needs a changed text,
// too.
constexpr List Lists[] = {
    {"NormalLevel", "Button", MapType::NormalLevel},
    {"Copy", "Button (1)", MapType::Copy},
    {"Fam", "Button (2)", MapType::Fam, gates::SecretRealms,
     "<color=yellow>65级开放秘境\n秘境掉落大量珍奇道具\n难度也更高</color>"},
    {"BOSS", "Button (3)", MapType::BOSS, gates::Bosses, "<color=yellow>20级开放BOSS</color>"},
    {"Collection", "Button (4)", 0},
    {"OutField", "Button (6)", 0, gates::Tower, "180级[炼虚期]才能进入外域"},
};
constexpr float CollectionIntroLevel = 60; // below this role level the gathering tab explains itself

// Null for an unknown name. SelectNode checks for that once; ShowMaps doesn't, so it must get the
// name of a row.
const List* Find(const std::string& tab) {
    auto found = std::ranges::find_if(Lists, [&](const List& list) { return list.tab == tab; });
    return found == std::end(Lists) ? nullptr : found;
}

std::string TwoDigits(std::int64_t number) {
    return (number < 10 ? "0" : "") + std::to_string(number);
}

// 3725 seconds give "-01:02:05". The hours don't wrap at a day: 90000 seconds give "-25:00:00".
std::string CountdownText(std::int64_t seconds) {
    return "-" + TwoDigits(seconds / DateTime::Hour) + ":" + TwoDigits(seconds / DateTime::Minute % 60) + ":" +
           TwoDigits(seconds % 60);
}

// What is left now of a wait that lasts `seconds` by the server's clock, which stands still between two answers.
std::int64_t SecondsLeftNow(std::int64_t seconds) {
    // With 40 seconds left at the last answer, 15 seconds later this gives 25. After 50 seconds it
    // gives 0 rather than -10, and IsDue relies on that 0.
    return std::max<std::int64_t>(seconds - LoginRole::instance->SecondsSinceAnswer(), 0);
}

// Whether the boss's countdown is over and only the server's word is missing.
bool IsDue(const LogCopy& stage) {
    // The first value stands still until the server answers; the second runs on locally. Once an
    // answer brings the first to 0, the boss is no longer due, and CountDown stops asking on its
    // account.
    std::int64_t waiting = UntilBossReturns(stage, LoginRole::instance->Now());
    return waiting > 0 && SecondsLeftNow(waiting) == 0;
}

// The names of what a monster may leave.
std::string DropSummary(const Monster& monster) {
    return Joined(NamedDropsOf(monster), "、", [](const NamedDrop& drop) { return drop.name; });
}

// A normal level shows the price of a single fight, since each is paid for; elsewhere one payment
// covers all waves.
std::string Cost(const Map& map) {
    return numbers::WholeText(map.maptype == MapType::NormalLevel ? NormalEnergy : CostOf(map).energy);
}

std::string Purchase(int time, float price) {
    return "第" + numbers::Text(time) + "次购买需要花费" + numbers::WholeText(price) + "元宝";
}

// Tells whether the place was won before, since only those places are included when a whole list is swept.
const char* WonOrNot(const Map& map, const LogCopy* stage) {
    if (map.maptype == MapType::NormalLevel)
        return "";
    return stage && stage->die ? "<color=#8fd0bb>已通关</color>" : "<color=#f1c550>未通关</color>";
}

// Why a list of the immortal realm is closed to the role; null when it is open.
const char* RealmRefusal(const Player& role, const std::string& tab) {
    constexpr std::size_t realmDays = 10;
    if (tab == "Copy")
        return role.ce2 < gates::ImmortalCopyPower ? "战力达到1000兆可挑战仙界副本" : nullptr;
    if (tab != "Fam")
        return nullptr;
    // Both outcomes refuse: level and sign-in days only choose the message. Secret realms
    // therefore stay closed to a role in the immortal realm.
    bool early = role.level < gates::ImmortalRealm && role.log->signlist.size() < realmDays;
    return early ? "签到10天可进入仙界秘境" : "仙界秘境暂未开放";
}

// The home's setting that brings the highest maps of a list to its first page.
bool& ShortcutOf(int maptype) {
    // Returns a reference, so the toggle writes straight into the role's settings. Copies, secret
    // realms and bosses share one flag: switching it in one of these lists turns the order of all
    // three.
    LogSetting& log = *Player::current->log;
    return maptype == MapType::NormalLevel ? log.mapfilter : log.famup;
}

bool BuysAllCopies() {
    return Preferences::GetInt("AddALLCount") == 1;
}
}

void StartBattle::RegisterLists() {
    for (const List& list : Lists) {
        std::string name = list.tab;
        // `list` may be captured by reference because it is a row of the static table, while
        // `name` is local to the loop and must be copied. The level is tested at each click, so a
        // role that has grown gets in without a new registration.
        Bar().At(list.button).OnClick([this, &list, name] {
            if (Player::current->level < list.level)
                return Game().ShowTip(list.refusal);
            if (name == "Collection" && Player::current->level < CollectionIntroLevel)
                ZederAvar::instance->notifier->Introduce("<color=yellow>在这里可以挖矿、种地、钓鱼</color>");
            WaitSelect(name);
        });
        if (list.maptype == 0)
            continue;
        OnClick(name + "/Down", [this] { TurnPage(1); });
        OnClick(name + "/Up", [this] { TurnPage(-1); });
        OnClick(name + "/Return", [this] {
            page = 0;
            CloseList();
        });
        // The order of the maps changes, so the old page number would point at other maps; the
        // list starts again at its first page.
        At(name + "/Shortcut").Get<Toggle>()->onChange.Add([this, &list](bool on) {
            ShortcutOf(list.maptype) = on;
            page = 0;
            ShowMaps(list.tab);
            Game().SaveGame(false);
        });
    }
    // The check comes first so that nobody is asked to give up a running entry for a fight that he
    // can't begin. EnterFight checks again, since the role's energy may have changed while the
    // question was open.
    OnClick("Tip/Sure", [this] {
        if (MayFightAt(*chosen))
            EndFightsFor([this] { Fight(); });
    });
}

void StartBattle::Open() {
    Soar::Instance->Refresh();
    // A fight that has ended stays until the player leaves it.
    if (FightsGoOn() || At("BGClick").IsShown())
        ShowFight(true);
    else
        ReopenList();
}

// The partner's screen lies over this page and closes the tower, which leaves nothing to come back to.
void StartBattle::TabChosen(const std::string& chosen) {
    if (chosen != node.name && node.IsShown() && tab == "OutField")
        CloseList();
}

void StartBattle::WaitSelect(const std::string& wanted) {
    BackgroundMusic::PlayMusicByName(wanted == "Collection" ? "Normal" : "Battle");
    SelectNode(wanted);
}

void StartBattle::SelectNode(std::string nowselect) {
    // These lists show times, so they need the server's clock at once.
    bool timed = nowselect == "BOSS" || nowselect == "Collection";
    LoginRole::instance->GetTime(timed ? LoginRole::Fetch : LoginRole::Tick, false);
    if (!Find(nowselect)) {
        Game().QuestionLog(12, "为什么会进来呢");
        nowselect = "NormalLevel";
    }
    // Lists without maps are the same in both realms, so gathering and the tower skip the realm's
    // refusals.
    bool inRealm = Player::current->mo->soarState >= 1 && Find(nowselect)->maptype != 0;
    if (const char* refusal = inRealm ? RealmRefusal(*Player::current, nowselect) : nullptr) {
        Game().ShowTip(refusal);
        // A refused list leaves the present one on screen. But if it is the one opened last, as
        // when ReopenList calls, returning could leave the page without a list, so the normal
        // levels, which are never refused here, take its place.
        if (nowselect != tab)
            return;
        nowselect = "NormalLevel";
    }
    tab = nowselect;
    // Stopped for each list, and started again below for bosses only, so that two clocks never run
    // at once.
    Tasks::Stop(&bossClock);
    ShowFight(false);
    HideLists();
    GiveLogThePage(false);
    HighlightTab(Bar(), Find(tab)->button);
    if (inRealm)
        return SoarGate(tab);
    Show(tab);
    if (Find(tab)->maptype != 0)
        ShowMaps(tab);
    if (Find(tab)->maptype == MapType::BOSS)
        Tasks::Run(&bossClock, CountDown());
}

// Keeps the waiting times of the bosses up to date.
Task StartBattle::CountDown() {
    // Redraws the list once a second and ends by itself when the list is out of sight; SelectNode
    // starts it anew.
    while (true) {
        co_await RealSeconds(1);
        if (!At("BOSS").IsVisible())
            co_return;
        ShowMaps("BOSS");
        // A boss stays due until the answer arrives, so without the test for a busy connection
        // each second could send another request.
        if (std::ranges::any_of(Player::current->logCopy, IsDue) && !Http::IsBusy())
            LoginRole::instance->RefreshTime();
    }
}

void StartBattle::HideLists() {
    for (const List& list : Lists)
        Hide(list.tab);
    for (const char* window : {"Tip", "ClearUp", "SoarPanel", "XianJieFubenPanel", "SoarFightLog"})
        Hide(window);
}

// Lets the log fill the page, or gives it a fixed height below a list, so that no button moves while lines come in.
void StartBattle::GiveLogThePage(bool whole) {
    constexpr float belowList = 186, allThereIs = 100;
    Layouter::Set(At("BigLog"), Measure::Height, whole ? Measures::Fill : belowList);
    Layouter::Set(At("BigLog"), Measure::Grow, whole ? allThereIs : 0);
    At("BigLog/Viewport").Get<ScrollView>()->ScrollTo(1);
}

void StartBattle::CloseList() {
    BackgroundMusic::PlayMusicByName("Normal");
    HideLists();
    // Fights run on behind the lists, so closing one leads back to them. Otherwise the log gets
    // the whole page and no tab stays highlighted.
    if (FightsGoOn())
        return ShowFight(true);
    GiveLogThePage(true);
    HighlightTab(Bar(), "");
}

// Shows the immortal realm's own list of that name.
void StartBattle::SoarGate(const std::string& name) {
    if (name == "Copy")
        Show("XianJieFubenPanel");
    else
        At("SoarPanel").Get<SoarFight>()->ShowStages(name);
}

void StartBattle::TurnPage(int pages) {
    // Counts from the page really shown. If `page` is 5 from a longer list and this one ends at 2,
    // a step back must lead to 1, not to 4.
    page = shownPage + pages;
    WaitSelect(tab);
}

void StartBattle::ShowMaps(const std::string& name) {
    Player& role = *Player::current;
    int maptype = Find(name)->maptype;
    // Must come before MapsInReach, which goes by the levels that UpdateChain sets.
    if (maptype != MapType::NormalLevel)
        UpdateChain(role, maptype);
    Maps maps = MapsInReach(role, maptype);
    if (maptype != MapType::NormalLevel && role.log->famup)
        std::ranges::reverse(maps);
    // The label has to match what CloseList does: back to the fight if one goes on, otherwise to
    // the log.
    SetText(name + "/Return", FightsGoOn() ? "返回战斗" : "看日志");
    Show(name + "/Shortcut", role.level >= gates::Home);
    // Set quietly, because the toggle's handler saves the game and calls ShowMaps again.
    At(name + "/Shortcut").Get<Toggle>()->SetQuietly(ShortcutOf(maptype));
    shownPage = page;
    ShowPageWithButtons(At(name), Slot, static_cast<int>(maps.size()), shownPage,
                        [&](Object& slot, int entry) { DescribeSlot(slot, maps[static_cast<std::size_t>(entry)]); });
}

void StartBattle::DescribeSlot(Object& slot, const std::shared_ptr<Map>& map) {
    std::string level = numbers::Text(map->level);
    LogCopy* stage = FindLogCopy(*Player::current, map->id);
    std::string name = "Lv." + level + map->nickName, state;
    std::int64_t waiting = 0;
    switch (map->maptype) {
    case MapType::NormalLevel:
        name = map->nickName;
        state = "怪物等级:" + level;
        break;
    case MapType::BOSS:
        waiting = stage ? UntilBossReturns(*stage, LoginRole::instance->Now()) : 0;
        state = waiting > 0 ? CountdownText(SecondsLeftNow(waiting)) : "";
        break;
    case MapType::Fam:
        if (stage)
            stage->SetLimitCount(1); // whatever an older save allows
        [[fallthrough]];
    default:
        // A limit of 3 with 2 entries used shows 1. Before the first entry there is no record, so
        // the map's own limit is shown.
        state = "剩余次数:" + numbers::Text(stage ? stage->LimitCount() - stage->AlreadyCount() : map->LimitCount());
    }
    slot.SetSprite(LandOf(*map));
    slot.At("Text").SetText(name);
    slot.At("Text (1)").SetText(state);
    slot.At("Won").SetText(WonOrNot(*map, stage));
    // Goes by the server's wait, not by the local countdown: a slot that already shows "-00:00:00"
    // stays locked until the next answer.
    slot.SetInteractable(waiting == 0);
    slot.SetOnClick([this, map] { SelectMap(map); });
}

void StartBattle::SelectMap(std::shared_ptr<Map> map) {
    chosen = map;
    // On a normal level this draws a monster just for the tip; EnterMap draws another for the
    // fight. The drops shown are those of the last wave.
    Monsters waves = GetMonsters(*map, *Player::current);
    std::string content = "消耗：" + Cost(*map) + "点精力\n掉落：" + (waves.empty() ? "" : DropSummary(*waves.back()));
    if (map->level == 1 && map->maptype != MapType::NormalLevel)
        content += "\n<color=yellow>该BOSS挑战不消耗精力，只为测试伤害，战斗回合额外增加20，战力500w左右可战胜</color>";
    SetText("Tip/Title", map->nickName + "Lv." + numbers::WholeText(map->level));
    At("Tip/Land").SetSprite(LandOf(*map));
    SetText("Tip/Introduce", map->introduce);
    SetText("Tip/Content", content);
    Show("Tip/MoppingUp", map->level >= FirstSweptLevel);

    bool copy = map->maptype == MapType::Copy;
    Object& add = At("Tip/Add");
    add.Show(copy || map->maptype == MapType::NormalLevel);
    add.SetText(copy ? "增加次数" : "购买食物");
    // The button is shared by all maps, so its action is set anew for each: entries for a copy,
    // food for a normal level.
    add.SetOnClick([this, copy] { copy ? AskToBuyCopy() : AskToBuyFood(); });
    Show("Tip");
}

void StartBattle::Fight() {
    Hide("Tip");
    if (!EnterFight(chosen) || chosen->id != Village || !UIManager::MayRunFaster())
        return;
    // A role that isn't under the powder's effect uses one here, and gets one first if the bag has
    // none. The bag is searched again afterwards because UseItem needs a stack that lies in it.
    if (auto powder = GetItem(SpeedPowder, ByName); powder && !Player::current->quickFight) {
        if (!Player::current->bag.FindItem(SpeedPowder))
            Player::current->bag.AddItem(*powder, true, 1, -1);
        if (auto stack = Player::current->bag.FindItem(SpeedPowder))
            KnapsackPanel::instance->UseItem(*stack, 1);
    }
    Game().SetTime(10);
}

void StartBattle::AskToBuyCopy() {
    Player& role = *Player::current;
    LogCopy* stage = FindLogCopy(role, chosen->id);
    if (!stage)
        return Game().ShowTip("次数还有很多呢(・-・*)");
    // Without a copy won from this level up the list is empty, and the purchase falls back to the
    // chosen copy alone.
    auto copies = BuysAllCopies() ? CopiesFrom(role, *chosen) : std::vector<LogCopy*>{};
    bool all = !copies.empty();
    float price = all ? PriceOfAll(copies) : CopyPrice(*stage);
    // A limit of 3 makes this the first purchase, 4 the second. When all are bought together, the
    // last copy of the list provides the number.
    int time = numbers::ToInt((all ? copies.back() : stage)->LimitCount()) - 2;
    std::string question = all ? "<color=yellow>是否要购买所有大于" + numbers::Text(chosen->level) +
                                     "级的副本\n通关过的才能购买\n</color>\n"
                               : "";
    Offer({"购买次数", question + Purchase(time, price), price, "副本次数+1"}, [this, all] {
        Player& buyer = *Player::current;
        // The records are looked up again on payment instead of keeping pointers while the dialog
        // is open.
        for (LogCopy* copy : all ? CopiesFrom(buyer, *chosen) : std::vector{FindLogCopy(buyer, chosen->id)})
            copy->SetLimitCount(copy->LimitCount() + 1);
        ShowMaps(tab);
        if (all)
            Game().ShowTip("使用成功\n所有副本次数+1");
        else
            AskToBuyCopy();
    });
}

void StartBattle::AskToBuyFood() {
    auto food = GetItem(Food, ByName);
    if (!food)
        return;
    LogSetting& log = *Player::current->log;
    float price = FoodPrice(*Player::current);
    // The counter holds the purchases already made, so 0 announces the first. The trade itself
    // delivers the food; the callback only counts it and asks again at the next price.
    int time = numbers::ToInt(log.Maxbuyfood()) + 1;
    std::string name = GetQualityColor(*food);
    Offer({"购买食物", Purchase(time, price) + "\n刚出炉的" + name + "！", price, "得到" + name + "*1", {{Food, 1}}},
          [this] {
              LogSetting& bought = *Player::current->log;
              bought.SetMaxbuyfood(bought.Maxbuyfood() + 1);
              AskToBuyFood();
          });
}

// Offers a purchase for ingots, and calls `bought` once it is paid. The role must have more than the price.
void StartBattle::Offer(Bargain bargain, std::function<void()> bought) {
    std::string owned = "\n<color=#93a19d>现有 " + numbers::WholeText(Player::current->yB()) + " 元宝</color>";
    auto pay = [bargain, bought = std::move(bought)] {
        // Compared on payment, since the ingots may have changed while the question was open.
        // Exactly 100 ingots don't buy something for 100.
        if (bargain.price >= Player::current->yB())
            return Game().ShowRollTip("元宝不足");
        Trade trade = GiftOf(bargain.items);
        trade.Take(Currency::Ingots, bargain.price);
        if (!trade.Settle(BoughtSource))
            return;
        Game().ShowRollTip("消耗" + numbers::WholeText(bargain.price) + "元宝，" + bargain.goods);
        // Runs before the save, so that the raised limit or counter is stored together with the
        // payment.
        bought();
        Game().SaveGame(false);
    };
    Game().Confirm(bargain.question + owned, pay, "购买", bargain.title);
}
