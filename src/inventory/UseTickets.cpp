#include "engine/Numbers.h"
#include "inventory/ItemUse.h"
#include "inventory/KnapsackPanel.h"
#include "model/Calendar.h"
#include "model/ItemNames.h"
#include "model/LoadConfig.h"
#include "model/MonthCard.h"
#include "model/QualityColor.h"
#include "model/World.h"

namespace {

// ---- ingots, VIP score and gems: all that were asked for at once

void CashNotes(ItemUse& use, int worth, int source) {
    int count = use.Left();
    if (!use.Pay(count))
        return;
    double ingots = static_cast<double>(worth) * count;
    use.role.AddYB(ingots, source);
    use.Say("元宝+" + numbers::Whole(ingots));
}

ItemEffect ScoreCard(int points) {
    return [points](ItemUse& use) {
        int count = use.Left();
        if (!use.Pay(count))
            return;
        use.role.SetVipscore2(use.role.Vipscore2() + static_cast<double>(points) * count);
        use.role.UpdateVIP();
        Game().UpdateTopUI(false, false);
        use.Say("使用成功，VIP积分增加");
    };
}

// All stones of one use hold the same gem.
ItemEffect RawStone(int level, bool spar) {
    return [=](ItemUse& use) {
        int count = use.Left();
        auto gem = KnapsackPanel::GetStone(level, spar, count);
        if (!gem)
            return Game().QuestionLog(29, "未知物品");
        Trade trade;
        trade.Give(*gem, count);
        if (use.Pay(count, std::move(trade)))
            use.Say("使用成功，获得" + GetQualityColor(*gem) + "*" + numbers::Text(count));
    };
}

// ---- cards that open things again

ItemEffect ResetCard(void (Player::*reset)(), const char* done) {
    return [=](ItemUse& use) {
        if (!use.Pay(1))
            return;
        (use.role.*reset)();
        Game().SelectDownFuction("Fight");
        use.Say(done);
    };
}

// Several cards at once bring what the copies drop without a fight: 3 or 6, for ingots.
struct Drops {
    int cards;
    double ingots;
    int factor; // of experience and gold
};
constexpr Drops DirectDrops[] = {{3, 136'000, 2}, {6, 576'000, 3}};

struct Drop {
    const char* id;
    int perCard;
};
constexpr Drop DropsOfACard[] = {
    {"6001565", 178}, {"6001229", 208}, {"6001230", 71}, {"6001333", 972}, {"6001334", 1}, {"6001335", 1},
    {"6001336", 13},  {"6001337", 30},  {"6001263", 2},  {"6001262", 2},   {"6001292", 2}, {"6001283", 2},
    {"6001257", 1},   {"6001256", 1},   {"6001255", 1},  {"6001254", 1},   {"6001400", 1},
};

void TakeDrops(ItemUse& use, const Drops& drops) {
    constexpr int entries = 104;
    constexpr double experience = 180e9, gold = 31.2e9;
    Trade trade;
    trade.Take(Currency::Ingots, drops.ingots);
    for (auto [id, perCard] : DropsOfACard)
        if (auto item = GetItem(id, ById))
            trade.Give(*item, perCard * drops.cards);
    if (!use.Pay(1, std::move(trade), entries))
        return;
    use.role.AddExp(drops.factor * experience, -1);
    use.role.AddGold(drops.factor * gold, -1);
    Game().UpdateTopUI(false, false);
    use.Say("输入数量大于1时可以直接获得副本内掉落的物品", true);
}

void ResetCopies(ItemUse& use) {
    constexpr float lastLevelOfSingles = 240;
    bool several = use.Asked() >= 2 && use.item->Count() - 1 > use.Asked() && use.role.level > lastLevelOfSingles;
    if (several)
        for (const Drops& drops : DirectDrops)
            if (drops.cards == use.Asked())
                return TakeDrops(use, drops);
    ResetCard(&Player::ResetCopy, "副本次数已经重置")(use);
}

void ResetSign(ItemUse& use) {
    auto& days = use.role.log->signlist;
    if (days.size() < 2) // the first is the day the role was made; without it nobody can sign in
        return Game().ShowTip("还没有签到过，不用重置");
    if (!use.Pay(1))
        return;
    use.role.mo->LJDAY++;
    days.pop_back();
    Game().SelectDownFuction("Role");
    use.Say("使用成功，签到已经重置");
}

// ---- room in the bag

ItemEffect Ring(float LogSetting::*room, const char* what) {
    return [=](ItemUse& use) {
        constexpr int each = 5;
        int count = use.Left();
        if (!use.Pay(count))
            return;
        (*use.role.log).*room += static_cast<float>(each) * static_cast<float>(count);
        use.Say(std::string("使用成功") + what + "存储上限+5");
    };
}

// ---- month cards

struct MonthCard {
    const char* name;
    std::string LogSetting::*paid;
    std::string LogSetting::*end;
    bool BasePlayer::*owned;
    int notes;
};
constexpr MonthCard MonthCards[] = {
    {"黄金月卡", &LogSetting::vipstartdate30, &LogSetting::vipenddate30, &BasePlayer::cardlv, 10},
    {"钻石月卡", &LogSetting::vipstartdate60, &LogSetting::vipenddate60, &BasePlayer::cardLV, 20},
};

void Subscribe(ItemUse& use, const MonthCard& card) {
    Trade trade;
    trade.Give(IngotNote, card.notes);
    if (!use.Pay(1, std::move(trade)))
        return;
    LogSetting& log = *use.role.log;
    RenewMonthCard(log.*card.paid, log.*card.end, ServerTime());
    use.role.*card.owned = true;
    Game().ShowRollTip(std::string("得到") + card.name + "奖励【" + IngotNote + "】*" + numbers::Text(card.notes));
    use.Say(std::string(card.name) + "开通成功");
}

void AddTickets(ItemEffects& effects) {
    constexpr int firstNoteSource = 108;
    int source = firstNoteSource;
    for (int worth : {50, 100, 200, 500, 502, 1000, 5000, 9999, 10000, 10001, 500000, 1000000})
        effects[numbers::Text(worth) + "元宝"] = [worth, source = source++](ItemUse& use) {
            CashNotes(use, worth, source);
        };
    effects["vip积分卡"] = ScoreCard(1);
    effects["VIP积分卡"] = ScoreCard(100);
    int level = 0;
    for (const char* number : {"一", "二", "三", "四", "五", "六", "七", "八", "九"}) {
        constexpr int firstWithSpar = 7;
        effects[std::string(number) + "级原石"] = RawStone(++level, false);
        if (level >= firstWithSpar)
            effects[std::string(number) + "级の原石"] = RawStone(level, true);
    }
    effects["混沌级原石"] = RawStone(10, true);
    effects["副本重置卡"] = Once(ResetCopies);
    effects["秘境刷新卡"] = Once(ResetCard(&Player::ResetSecret, "秘境刷新时间已经重置"));
    effects["BOSS刷新卡"] = Once(ResetCard(&Player::ResetBoss, "BOSS刷新时间已经重置"));
    effects["签到重置卡"] = Once(ResetSign);
    effects["纳戒"] = Ring(&LogSetting::maxBagCount, "装备");
    effects["乾坤袋"] = Ring(&LogSetting::maxItemBagCount, "杂物");
    for (const MonthCard& card : MonthCards)
        effects[card.name] = [&card](ItemUse& use) { Subscribe(use, card); };
}

const RegisteredEffects registered{AddTickets};
}
