/*
 * Turns notes into ingots, raw stones into gems, rings into bag room and month cards into a
 * subscription. Notes, stones and rings pay for all that is left in one call; a card pays for one,
 * so UseAll calls again for the next. Gems and a card's notes go into Pay as a trade, together
 * with the payment.
 */
#include "engine/Numbers.h"
#include "inventory/ItemUse.h"
#include "inventory/KnapsackPanel.h"
#include "model/Calendar.h"
#include "model/ItemNames.h"
#include "model/MonthCard.h"
#include "model/QualityColor.h"
#include "model/World.h"

namespace {

// ---- ingots and gems: all that were asked for at once

void CashNotes(ItemUse& use, int worth, int source) {
    int count = use.Left();
    if (!use.Pay(count))
        return;
    // Multiplied as double: 3000 notes of 1000000 make 3 billion, more than a 32-bit int holds.
    double ingots = static_cast<double>(worth) * count;
    use.role.AddYB(ingots, source);
    use.Say("元宝+" + numbers::WholeText(ingots));
}

// The effect of a raw stone. All stones of one use hold the same gem.
ItemEffect RawStone(int level, bool spar) {
    return [=](ItemUse& use) {
        int count = use.Left();
        // The gem is fetched before the payment, so an unknown stone costs nothing.
        auto gem = KnapsackPanel::GetStone(level, spar, count);
        if (!gem)
            return Game().QuestionLog(29, "未知物品");
        Trade trade;
        trade.Give(*gem, count);
        if (!use.Pay(count, std::move(trade)))
            return;
        std::string gems = "获得" + GetQualityColor(*gem) + "*" + numbers::Text(count);
        if (count > 1) // then the summary names only the stones
            Game().ShowRollTip(gems);
        use.Say("使用成功，" + gems);
    };
}

// ---- room in the bag

ItemEffect Ring(float LogSetting::*room, const char* what) {
    return [=](ItemUse& use) {
        constexpr int each = 5;
        int count = use.Left();
        if (!use.Pay(count))
            return;
        (*use.role.log).*room += static_cast<float>(each) * static_cast<float>(count);
        // Names the gain from one ring; three rings used together raise the limit by 15.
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
    // Reached only after Pay has succeeded, so a refused trade leaves both dates and the ownership
    // flag alone.
    RenewMonthCard(log.*card.paid, log.*card.end, ServerTime());
    use.role.*card.owned = true;
    Game().ShowRollTip(std::string("得到") + card.name + "奖励【" + IngotNote + "】*" + numbers::Text(card.notes));
    use.Say(std::string(card.name) + "开通成功");
}

void AddTickets(ItemEffects& effects) {
    constexpr int firstNoteSource = 108;
    int source = firstNoteSource;
    // The source numbers follow the order of this list: 50 gets 108, 100 gets 109, and 1000000
    // gets 119. A worth inserted in the middle would shift all those after it. Each effect keeps
    // its own copy of the number.
    for (int worth : {50, 100, 200, 500, 502, 1000, 5000, 9999, 10000, 10001, 500000, 1000000})
        effects[numbers::Text(worth) + "元宝"] = [worth, source = source++](ItemUse& use) {
            CashNotes(use, worth, source);
        };
    int level = 0;
    for (const char* number : {"一", "二", "三", "四", "五", "六", "七", "八", "九"}) {
        constexpr int firstWithSpar = 7;
        effects[std::string(number) + "级原石"] = RawStone(++level, false);
        // From level 7 on there is a second stone, written with の, whose gem is a spar; level 10
        // below exists only as a spar.
        if (level >= firstWithSpar)
            effects[std::string(number) + "级の原石"] = RawStone(level, true);
    }
    effects["混沌级原石"] = RawStone(10, true);
    effects["纳戒"] = Ring(&LogSetting::maxBagCount, "装备");
    effects["乾坤袋"] = Ring(&LogSetting::maxItemBagCount, "杂物");
    for (const MonthCard& card : MonthCards)
        effects[card.name] = [&card](ItemUse& use) { Subscribe(use, card); };
}

const RegisteredEffects registered{AddTickets};
}
