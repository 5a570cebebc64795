#include "battle/Drops.h"
#include "battle/StartBattle.h"
#include "battle/Sweeps.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "engine/Strings.h"
#include "inventory/KnapsackPanel.h"
#include "inventory/QuickEat.h"
#include "model/Batch.h"
#include "model/NumberFormat.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "shell/Panel.h"
#include "shell/TypedNumber.h"
#include "shell/ZederAvar.h"
#include <algorithm>
#include <chrono>
#include <cmath>

// Sweeps of one map, of a whole list, and of what a refresh card brings back.

namespace {
constexpr int KillsPerStep = 2000;
constexpr double PauseAfterStep = 0.07;
constexpr float LowEnergy = 0.3f;
constexpr auto SweepCount = "Other/Set/Viewport/Content/AutoReply/InputField";
constexpr auto KeptSweepCount = "AutoReply"; // preference
constexpr int MostInARow = 1000;             // sweeps; nothing can be pressed while they last

constexpr auto NothingSwept = "一处也没扫成：要通关过、有次数、精力够，次数签到后恢复";
constexpr auto NoBossBack = "打赢过的BOSS都还没回来";

constexpr auto CopyCard = "副本重置卡", RealmCard = "秘境刷新卡", BossCard = "BOSS刷新卡";

// Suppresses saves while it lives and, on request, dialogs and toasts.
class SuspendSaves {
public:
    explicit SuspendSaves(bool mute)
        : muted(World::noshowtip, World::noshowtip || mute), unlogged(World::nolog, World::nolog || mute) {}

private:
    ScopedSwitch unsaved{World::save, false};
    ScopedSwitch muted, unlogged;
};

InputField& SweepCountField() {
    return *OnCanvas(SweepCount).Get<InputField>();
}

int TimesInARow() {
    return std::min(TypedCount(SweepCountField().Get()), MostInARow);
}

std::string Gains(const Player& role, Earnings earned) {
    return "经验+" + ConvertNum2(earned.exp * role.speExp) + "\n金币+" + ConvertNum2(earned.gold * role.speGold);
}

std::string EnergyNote(const Player& role, const Map& map, float energyPerFight) {
    double energy = std::floor(static_cast<double>(role.Energy()));
    bool normal = map.maptype == MapType::NormalLevel; // elsewhere the entries are a limit, too
    std::string enough = normal ? "，够扫" + numbers::Text(numbers::ToInt(role.Energy() / energyPerFight)) + "场" : "";
    return "现有精力" + ConvertNum2(energy) + enough + "\n多出的经验要赢一场才升一级，每场也花精力";
}

// Why clearing that list would bring nothing, or "".
std::string ClearRefusal(const Player& role, int maptype) {
    auto waits = [&](const auto& map) { return ClearIncludes(role, *map); };
    if (std::ranges::any_of(MapsInReach(role, maptype), waits))
        return "";
    return maptype == MapType::BOSS ? NoBossBack : NothingSwept;
}

// What several sweeps in a row have done.
struct Tally {
    int rounds = 0;
    double fights = 0;
    Earnings earned;

    std::string Text(const Player& role, int asked) const {
        std::string text = "扫荡完毕";
        if (rounds > 0)
            text += "\n" + numbers::Text(rounds) + "轮共" + ConvertNum2(fights) + "场\n" + Gains(role, earned);
        if (rounds < asked)
            text += "\n有" + numbers::Text(asked - rounds) + "轮因为精力或战力不足没有扫成";
        return text;
    }
};
}

void StartBattle::RememberSweepCount() {
    SweepCountField().Set(Preferences::GetText(KeptSweepCount));
    SweepCountField().onEndEdit.Add([](const std::string& typed) { Preferences::SetText(KeptSweepCount, typed); });
}

void StartBattle::RequestSweep() {
    int times = TimesInARow();
    if (chosen->maptype == MapType::NormalLevel && times > 1) {
        Tasks::Run(&sweeps, QuickClear(times));
        return;
    }
    Game().ShowRollTip("<color=#00ff00>洞府>设置可以开启连续扫荡模式</color>");
    MoppingUp();
}

// Asks how often to sweep the chosen map.
void StartBattle::MoppingUp() {
    auto offer = OfferSweep(*Player::current, *chosen, maxRoundNum);
    if (!offer)
        return Hide("ClearUp");
    proposed = offer->most;
    AskForAmount({.deed = "扫荡",
                  .text = "预计每场战斗消耗" + numbers::Fixed(offer->energy, 2) + "点精力",
                  .placeholder = "次数",
                  .proposal = numbers::Text(proposed),
                  .note = [map = chosen, energy = offer->energy] { return EnergyNote(*Player::current, *map, energy); },
                  .answer = [this, energy = offer->energy](
                                const std::string& typed) { Tasks::Run(&sweeps, Sweep(TypedCount(typed), energy)); }});
}

void StartBattle::AskForAmount(AmountQuestion question) {
    auto* field = At("ClearUp/InputField").Get<InputField>();
    field->placeholder = question.placeholder;
    field->Set(question.proposal);
    SetText("ClearUp/Title", question.deed);
    SetText("ClearUp/Text", question.text);
    amountNote = std::move(question.note);
    SetText("ClearUp/Note", amountNote());
    SetText("ClearUp/Sure", question.deed);
    At("ClearUp/Sure").SetOnClick([field, answer = std::move(question.answer)] { answer(field->Get()); });
    Show("ClearUp");
}

// Sweeps the chosen map. The price and the drops are saved together, however long the drops take.
Task StartBattle::Sweep(int count, float energy) {
    // The fights behind the window go on taking energy after it has made its proposal.
    if (count == proposed && energy > 0)
        count = std::min(count, numbers::ToInt(Player::current->Energy() / energy));
    std::shared_ptr<Map> map = chosen;
    Monsters waves = GetMonsters(*map, *Player::current);
    float levelBefore = Player::current->level;
    {
        SuspendSaves batch(false);
        auto earned = PaySweep(*Player::current, *map, waves, energy, count);
        // Even when it was refused: the window may have been open for a while.
        SetText("ClearUp/Note", amountNote());
        if (!earned)
            co_return;
        bool normal = map->maptype == MapType::NormalLevel;
        if (!normal)
            HandOutWaves(*Player::current, *map, waves, count);
        TellSweep(*earned, *map);
        if (normal) {
            InputBlocked blocked;
            co_await HandOutDrops(map, waves.front(), count);
        }
    }
    Game().SaveGame(Player::current->HasLevelToUpload(levelBefore));
}

void StartBattle::TellSweep(Earnings earned, const Map& map) {
    Player& role = *Player::current;
    Game().UpdateTopUI(true, true);
    // In the log, too: the village head may have something to say after it.
    Game().ShowTipALL("扫荡结束。获得奖励:\n" + Gains(role, earned));
    role.NewPlayerTip();
    if (map.maptype == MapType::NormalLevel)
        return;
    proposed = OfferForWonStage(role, map).most;
    At("ClearUp/InputField").Get<InputField>()->Set(numbers::Text(proposed));
    ShowMaps(tab);
}

// Gives the drops of `count` fights on a normal level, in steps, so that the game stays responsive.
Task StartBattle::HandOutDrops(std::shared_ptr<Map> map, std::shared_ptr<Monster> beaten, int count) {
    Player& role = *Player::current;
    if (count >= FirstExpectedSweep) {
        PayExpectedDrops(role, *beaten, *map, count);
        co_return;
    }
    Gathered gathered;
    auto drops = DropsOf(*beaten);
    for (int step = 1; count > 0; step++, count -= KillsPerStep) {
        auto start = std::chrono::steady_clock::now();
        for (int i = 0; i < std::min(count, KillsPerStep); i++)
            gathered.AddKill(role, *beaten, drops, *map);
        std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
        Game().ShowRollTip("第" + numbers::Text(step) + "次扫荡完毕，用时" + numbers::Fixed(taken.count(), 2) + "秒");
        co_await Seconds(PauseAfterStep);
    }
    gathered.HandOut(role, *map);
}

// Sweeps the chosen map several times in a row, with a meal before each sweep.
Task StartBattle::QuickClear(int times) {
    constexpr double secondsEach = 0.25;
    std::shared_ptr<Map> map = chosen;
    Game().ShowOrHideWaitPanel(true, "扫荡中请稍候...\n预计耗时" + numbers::Text(times * secondsEach) +
                                         "秒\n请不要关闭此窗口，如果时间太久了可以使用神行之后再扫荡，可能会很卡");
    Tally done;
    {
        SuspendSaves batch(true);
        for (int i = 0; i < times && !locked; i++) {
            QuickEatSure1(false);
            Player& role = *Player::current;
            Monsters waves = GetMonsters(*map, role);
            auto offer = OfferSweep(role, *map, maxRoundNum);
            auto earned = offer ? PaySweep(role, *map, waves, offer->energy, offer->most) : std::nullopt;
            if (!earned)
                continue; // the trial fights may go better next time
            done.rounds++;
            done.fights += offer->most;
            done.earned += *earned;
            co_await HandOutDrops(map, waves.front(), offer->most);
            co_await Seconds(0.03);
        }
    }
    Game().ShowOrHideWaitPanel(false, "");
    Game().UpdateTopUI(true, true);
    Game().SaveGame(false);
    if (locked) // the dialog that says so stays
        Game().ShowRollTip(done.Text(*Player::current, done.rounds));
    else
        Game().ShowTipALL(done.Text(*Player::current, times));
    Hide("ClearUp");
}

// ---- whole lists

// Clears a list, which ends the current fights. A clear that brings nothing may run if no entry is at stake, since it
// ends with the offer of a refresh card. But fights aren't stopped for bosses that the role has no energy for.
void StartBattle::RequestClear(int maptype, std::function<void()> clear) {
    if (maptype == MapType::BOSS && FightsGoOn() && Player::current->Energy() <= BossEnergy)
        return RefuseBosses();
    if (!IsEntryAtStake() || !Game().Refuses(ClearRefusal(*Player::current, maptype)))
        EndFightsFor(std::move(clear));
}

void StartBattle::RefuseBosses() {
    Game().ShowTip("挑战需要" + numbers::WholeText(BossEnergy) + "点精力");
    OfferFood();
}

void StartBattle::OneKeyCopy(bool tip) {
    std::string result;
    {
        SuspendSaves batch(!tip);
        result = OneKeyMopping(MapType::Copy, SweptCopyEnergy);
    }
    EndOneKey(result, "AutoEjectRefreshCopy", CopyCard);
}

void StartBattle::OneKeyFam(bool tip) {
    std::string result;
    {
        SuspendSaves batch(!tip);
        result = OneKeyMopping(MapType::Fam, 0);
    }
    EndOneKey(result, "AutoEjectRefreshFam", RealmCard);
}

std::string StartBattle::OneKeyMopping(int maptype, float energy) {
    Player& role = *Player::current;
    Earnings realms, others;
    int taken = 0, swept = 0;
    for (const auto& map : MapsInReach(role, maptype)) {
        LogCopy* stage = FindLogCopy(role, map->id);
        if (!stage)
            continue;
        if (maptype == MapType::Fam && SweepRealm(*map, *stage, realms)) {
            taken++;
            continue;
        }
        int left = numbers::ToInt(stage->LimitCount() - stage->AlreadyCount());
        Monsters waves = GetMonsters(*map, role);
        if (auto paid = PaySweep(role, *map, waves, energy, left)) {
            HandOutWaves(role, *map, waves, left);
            others += *paid;
            swept++;
        }
    }
    if (taken > 0)
        PayRealms(role, realms, taken);
    if (taken + swept == 0)
        return NothingSwept;
    return "共" + numbers::Text(taken + swept) + "处，" + Replace(Gains(role, others += realms), "\n", "，");
}

// Clears the list of bosses, which are fought for real.
void StartBattle::OneKeyBOSS(bool tip) {
    Tasks::Stop(&fights);
    Player& role = *Player::current;
    bool tired = false;
    int met = 0;
    {
        SuspendSaves batch(!tip);
        for (const auto& map : MapsInReach(role, MapType::BOSS)) {
            const LogCopy* stage = FindLogCopy(role, map->id);
            if (stage && stage->addcount >= 1 && EnterMap(map)) {
                StartFight();
                met++;
            }
            tired = role.Energy() < BossEnergy;
            if (tired)
                break;
        }
    }
    if (tired) {
        RefuseBosses();
        Game().SaveGame(false);
        return ShowMaps(tab);
    }
    EndOneKey(met > 0 ? "打了" + numbers::Text(met) + "个BOSS，一小时后它们再回来" : NoBossBack, "AutoEjectRefreshBoss",
              BossCard);
}

void StartBattle::EndOneKey(const std::string& result, const char* offersCard, const char* card) {
    Game().UpdateTopUI(true, true);
    Game().SaveGame(false);
    ExitFight();
    ReopenList();
    ZederAvar::instance->Run(ZederAvar::instance->AdjustmentLog("扫荡完毕\n" + result));
    if (Preferences::GetInt(offersCard) == 1)
        AutoEjectRefresh(card);
}

// Offers to use a refresh card, which opens its list once more. Secret realms and bosses are then cleared at once.
void StartBattle::AutoEjectRefresh(const std::string& name) {
    Player& role = *Player::current;
    auto card = Player::current->bag.FindItem(name);
    if (!card || card->Count() < 1)
        return;
    if (role.Energy() < LowEnergy * role.Maxenergy()) {
        constexpr auto question = "精力低于30%是否要快速补充";
        Game().ShowRollTip(question);
        return Game().Confirm(question, [this, name] {
            if (QuickEatSure1(false) > 0)
                AutoEjectRefresh(name);
        });
    }
    Game().Confirm("在此页面扫荡不会显示日志\n\n是否要使用" + GetQualityColor(*card), [this, name, card] {
        if (!KnapsackPanel::instance->UseItem(*card, 1))
            return;
        auto left = Player::current->bag.FindItem(name);
        Game().ShowRollTip("使用成功" + GetQualityColor(*card) + "剩余数量:" + numbers::Text(left ? left->Count() : 0) +
                           "\n在此页面扫荡不会显示日志");
        WaitSelect(name == RealmCard ? "Fam" : name == BossCard ? "BOSS" : "Copy");
        if (name == RealmCard)
            OneKeyFam(false);
        else if (name == BossCard)
            OneKeyBOSS(false);
    });
}
