/*
 * Exchanges a whole batch of cards for fixed winnings, with no draw and no fight. A constant
 * describes each kind, and the same functions serve them all. A click runs Ask, which checks with
 * MaySweep, puts the question and then calls Sweep. SweepAll makes the same check without a
 * question and repeats it for each full batch. Sweep first has PreparePurse look at the ingots,
 * then trades cards for items, and only after that changes balances and kill counts. Everything
 * works on Player::current.
 */
#include "battle/CardSweeps.h"
#include "engine/Numbers.h"
#include "model/IngotNotes.h"
#include "model/ItemNames.h"
#include "model/Player.h"
#include "model/Rewards.h"
#include "model/Trade.h"
#include "model/World.h"
#include "shell/Panel.h"

namespace {
constexpr int Source = 1;
constexpr double MostIngots = 900'000'000; // with more, no sweep that brings ingots; some become notes instead
constexpr int IngotsPerNote = 10'000, NotesCashed = 90'000;

// All amounts are for a whole batch, not for one card: 500 boss cards bring 26,000,000 ingots,
// which is 52,000 per card. Changing `batch` alone would change what a card is worth, and `line`
// repeats the number in its text.
struct Kind {
    const char* button;
    // Both the name by which the bag is searched and the text that the player sees.
    const char* card;
    int batch;
    const char* condition;
    bool (*open)(const Player& role);
    const char* scope;
    const char* name; // what a stage is called in questions and results
    const char* line; // the beginning of each log line
    const char* cost; // what the result says of the price
    double ingots;    // won, or the price when it is negative
    double gold, exp;
    int kills, bosses;
    Rewards bundle;
};

bool IsStrong(const Player& role) {
    return role.ce > 1'000'000'000;
}
bool IsExperienced(const Player& role) {
    return role.level > 240;
}

const Kind Bosses{
    .button = "QuickBOSS",
    .card = "BOSS刷新卡",
    .batch = 500,
    .condition = "战力大于10亿才可以使用此功能",
    .open = IsStrong,
    .scope = "按boss页面的所有boss计算",
    .name = "BOSS",
    .line = "扫荡boss500次获得 ",
    .cost = "",
    .ingots = 26'000'000,
    .gold = 5e13,
    .exp = 1.2e14,
    .kills = 0,
    .bosses = 17'500,
    .bundle = {{"白虎宝珠", 190},
               {"朱雀宝珠", 190},
               {"玄武宝珠", 190},
               {"青龙宝珠", 190},
               {"天罚残页", 180},
               {"龙鳞", 900},
               {"空冥石", 3000},
               {"大魔石", 150},
               {"坦桑石", 1000},
               {"玄铁重剑", 10},
               {"打狗棒", 10},
               {"绣花针", 10},
               {"极冰石胆", 180},
               {"玄星石", 30}},
};
// The one kind with a price in ingots. PreparePurse never exchanges a surplus for it, but may cash
// notes to reach the 14,000,000.
const Kind Copies{
    .button = "QuickCopy",
    .card = "副本重置卡",
    .batch = 300,
    .condition = "等级大于241级才可以使用此功能",
    .open = IsExperienced,
    .scope = "按副本页面的所有副本计算\n此扫荡会默认购买6次副本，因此需要消耗1400万元宝",
    .name = "副本",
    .line = "扫荡副本300次获得 ",
    .cost = "，每次超级扫荡需要消耗1400万元宝用来购买副本次数",
    .ingots = -14'000'000,
    .gold = 2.808e13,
    .exp = 1.62e14,
    .kills = 3'358'800,
    .bosses = 270'000,
    .bundle = {{"龙血石", 3600},
               {"龙鳞", 3600},
               {"玄武宝珠", 1800},
               {"白虎宝珠", 1800},
               {"朱雀宝珠", 1800},
               {"青龙宝珠", 1800},
               {"精金石", 10000},
               {"玄星石", 960},
               {"蛋炒饭", 1800}},
};
const Kind Realms{
    .button = "QuickSpe",
    .card = "秘境刷新卡",
    .batch = 200,
    .condition = "战力大于10亿才可以使用此功能",
    .open = IsStrong,
    .scope = "按秘境页面的所有关卡计算",
    .name = "秘境",
    .line = "扫荡秘境200次获得 ",
    .cost = "",
    .ingots = 56'700'000,
    .gold = 1e14,
    .exp = 2.68e14,
    .kills = 1'499'000,
    .bosses = 292'200,
    .bundle = {{"天罚残页", 183600}, {"龙鳞", 20800}, {"龙血石", 21800}, {"九级原石", 52}, {"玄星石", 40}},
};

// Counted anew on each call, so a check inside SweepAll's loop sees what the sweep before it left.
int CardsHeld(const Kind& kind) {
    return numbers::ToInt(Player::current->bag.Count(kind.card));
}

std::string Card(const Kind& kind) {
    return std::string("<color=orange>") + kind.card + "</color>";
}

std::string Explain(const Kind& kind) {
    std::string batch = numbers::Text(kind.batch);
    return std::string(kind.condition) + "，\n点击后消耗" + batch + "张" + Card(kind) + "，\n直接获得" + batch +
           "张卡的资源，\n" + kind.scope;
}

// Whether the role may use this sweep and has a full batch of cards for it. If not, tells the player why.
bool MaySweep(const Kind& kind) {
    // The condition comes before the count, so a role that isn't strong enough yet doesn't read
    // about missing cards.
    if (!kind.open(*Player::current))
        Game().ShowTip(Explain(kind));
    else if (int held = CardsHeld(kind); held < kind.batch)
        Game().ShowTip("数量不足，当前拥有" + Card(kind) + "*" + numbers::Text(held) + "\n" + Explain(kind));
    else
        return true;
    return false;
}

// Whether the role's ingots allow the sweep. Too many of them are exchanged for notes, and too few are topped up from
// notes; the cards then wait for the next try.
bool PreparePurse(const Kind& kind) {
    Player& role = *Player::current;
    // A balance of exactly 900,000,000 still passes. A kind that costs ingots skips this, since it
    // lowers the balance.
    if (kind.ingots > 0 && role.yB() > MostIngots) {
        if (ExchangeIngots())
            Game().ShowTip("元宝过多，已经自动转化为元宝票放在背包");
        return false;
    }
    // For a kind that wins ingots the right side is negative, so any balance from zero up passes.
    // For copies it is 14,000,000.
    if (role.yB() >= -kind.ingots)
        return true;
    auto notes = Player::current->bag.FindItem(IngotNote);
    if (!notes || notes->Count() <= NotesCashed + 1) {
        Game().ShowTip("快速扫荡会默认购买6次副本，因此需要消耗1400万元宝");
        return false;
    }
    Trade trade;
    trade.Take(IngotNote, NotesCashed);
    if (trade.Settle(Source)) {
        // 90,000 notes of 10,000 each make 900,000,000 ingots, enough for 64 sweeps of copies.
        role.AddYB(static_cast<double>(NotesCashed) * IngotsPerNote, Source);
        Game().ShowTipALL("<color=purple>使用元宝票成功，获得9亿元宝</color>");
    }
    return false;
}

// Sweeps once. Returns false if the cards weren't used.
bool Sweep(const Kind& kind) {
    if (!PreparePurse(kind)) {
        // Saved even without a sweep, because PreparePurse may just have turned ingots into notes
        // or notes into ingots.
        Game().SaveGame(false);
        return false;
    }
    Trade trade = GiftOf(kind.bundle);
    trade.Take(kind.card, kind.batch);
    // The payments below must stay behind this check: without it, a failed trade would still bring
    // ingots, gold, experience and kills.
    if (!trade.Settle(Source))
        return false;
    for (const auto& [name, count] : kind.bundle)
        Game().ShowRollTip("<color=blue>" + std::string(kind.line) + name + " *" + numbers::Text(count) + "</color>");
    Player& role = *Player::current;
    // For copies the amount is negative, so this same call charges the price.
    role.AddYB(kind.ingots, Source);
    role.AddGold(kind.gold, Source);
    role.AddExp(kind.exp, Source);
    role.AddKillCount(kind.kills, false);
    role.AddKillCount(kind.bosses, true);
    if (kind.ingots < 0)
        role.MB += kind.ingots; // counts as spent
    Game().ShowTipALL("扫荡" + numbers::Text(kind.batch) + "次" + kind.name + "成功" + kind.cost);
    Game().SaveGame(false);
    return true;
}

void Ask(const Kind& kind) {
    if (!MaySweep(kind))
        return;
    std::string price = "\n<color=red>每次扫荡消耗" + numbers::Text(kind.batch) + "张</color>";
    // The answer comes after Ask may have returned. The captured reference stays valid only
    // because the kinds are constants that live as long as the program.
    Game().Confirm("是否要使用一键扫荡" + std::string(kind.name) + "功能\n" + Explain(kind) + price, [&kind] {
        if (!Sweep(kind))
            return;
        OnCanvas("Other/Event").At(kind.button).Hide();
        Game().UpdateTopUI(true, false); // the rest of the page may need what was found
    });
}

// Leaves locked cards alone: nobody was asked about them.
void SweepAll(const Kind& kind) {
    if (auto cards = Player::current->bag.FindItem(kind.card); cards && cards->lockItem)
        return;
    // The number of turns is fixed beforehand: 1,234 boss cards give two, and 234 cards stay. A
    // turn in which Sweep refuses is used up too, so the loop ends even if no card is ever spent.
    for (int batches = CardsHeld(kind) / kind.batch; batches > 0; batches--)
        if (MaySweep(kind))
            Sweep(kind);
}

const Registered<CardSweeps> registered{"CardSweeps"};
}

void CardSweeps::Start() {
    // Each handler copies the pointer, since the loop variable is gone by the time of a click.
    for (const Kind* kind : {&Bosses, &Copies, &Realms})
        OnClick(kind->button, [kind] { Ask(*kind); });
}

void CardSweeps::Shown() {
    for (const Kind* kind : {&Bosses, &Copies, &Realms}) {
        Show(kind->button);
        SetText(std::string(kind->button) + "/Note", "每次" + numbers::Text(kind->batch) + "张" + kind->card +
                                                         "，现有" + numbers::Text(CardsHeld(*kind)) + "张");
    }
}

void CardSweeps::VBos() {
    SweepAll(Bosses);
}

void CardSweeps::Vcopy() {
    SweepAll(Copies);
}

void CardSweeps::VSpe() {
    SweepAll(Realms);
}
