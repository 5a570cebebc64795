#include "shop/PaidCards.h"
#include "engine/Numbers.h"
#include "model/Calendar.h"
#include "model/GameConfig.h"
#include "model/MonthCard.h"
#include "model/Player.h"
#include "model/World.h"
#include "shop/PayProduct.h"
#include "shop/Purchase.h"
#include <algorithm>

const PaidCard GoldCard{
    .name = "黄金月卡",
    .product = "vorda013",
    .paid = &LogSetting::vipstartdate30,
    .end = &LogSetting::vipenddate30,
    .owned = &BasePlayer::cardlv,
    .bought = &LogSetting::card30,
    .daily = {{"龙鳞", 5}, {"龙血石", 5}, {"10000元宝", 3}, {"咖喱饭", 1}},
    .bonus = "50000魂魄",
};

const PaidCard DiamondCard{
    .name = "钻石月卡",
    .product = "vorda014",
    .paid = &LogSetting::vipstartdate60,
    .end = &LogSetting::vipenddate60,
    .owned = &BasePlayer::cardLV,
    .bought = &LogSetting::card60,
    .daily = {{"青龙宝珠", 5}, {"朱雀宝珠", 5}, {"白虎宝珠", 5}, {"玄武宝珠", 5}, {"10000元宝", 7}, {"青椒肉丝", 1}},
    .bonus = "100魔核",
};

namespace {
std::int64_t DaysTo(DateTime end, DateTime now) {
    return (end - now) / DateTime::Day + 1;
}
}

std::string TimeLeft(const Player& role, const PaidCard& card, DateTime now) {
    const LogSetting& log = *role.log;
    auto paid = DateTime::Parse(log.*card.paid), end = DateTime::Parse(log.*card.end);
    if (!(role.*card.owned) || !end)
        return "无";
    // Missed days use up nothing, so the card may outlast its end date. Then the sign-ins that remain after today's are
    // shown, but at least one while any is unpaid.
    std::int64_t unpaid = UnpaidSignIns(log.*card.paid, log.*card.end), atLeast = std::min<std::int64_t>(unpaid, 1);
    // A card is paid beyond tomorrow if it was bought while the clock ran ahead, or if sign-in reset cards have used up
    // its days sooner. Its end date is then too late and doesn't count.
    std::int64_t days = paid && *paid - now > DateTime::Day ? unpaid : DaysTo(*end, now);
    return numbers::Text(std::max({days, unpaid - !HasSignedIn(role, now), atLeast})) + "天";
}

std::string CardQuestion(const PaidCard& card) {
    return "是否要购买" + card.name + " " + numbers::Text(GetProductById(card.product)->yuan) + "RMB";
}

bool BuyCard(Player& role, const PaidCard& card, DateTime now) {
    constexpr int MostWhileRunning = 2;
    LogSetting& log = *role.log;
    auto end = DateTime::Parse(log.*card.end);
    if (!end || now > *end)
        return BtnPayClick(card.product);
    if (GameConfig::IOS()) {
        Game().ShowTip("月卡时间剩余：" + numbers::Text(DaysTo(*end, now)) + "天\n" + log.*card.end + " 才能购买");
        return false;
    }
    if (log.*card.bought >= MostWhileRunning) {
        Game().ShowTip("本月已经购买了2次，下月可继续购买\n签到天数为30的倍数时重置");
        return false;
    }
    ++(log.*card.bought); // before the purchase, which saves
    bool bought = BtnPayClick(card.product);
    if (!bought)
        --(log.*card.bought);
    return bought;
}
