/*
 * Builds the list of activities for a given moment in two passes. The table first sets what the
 * calendar alone decides, with false for entries that wait for the setting; then the numbers in
 * `opened` switch further entries on. The month's gift gets a last check, which overrules both.
 */
#include "activities/Menu.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Calendar.h"
#include <algorithm>

namespace {
constexpr auto Weekly = "【每周重置】", Always = "【永久】";

std::string TwilightNote(DateTime now) {
    if (!WorldBoss(now))
        return "";
    return WorldBossInvades(now) ? "  【世界BOSS正在入侵中】" : "  【领取奖励时间】";
}
}

GiftWindow GiftWindowOf(DateTime now) {
    constexpr const char* Names[] = {"月初", "", "月末"};
    // Days 1 to 10 give 0, 11 to 20 give 1. The cap keeps the 31st, where 30 / 10 is 3, in the
    // last third.
    int third = std::min((now.DayOfMonth() - 1) / 10, 2);
    return {DateTime(now.Year(), now.Month(), 10 * third + 1), Names[third]};
}

std::vector<MenuEntry> MenuOf(DateTime now, std::string_view opened) {
    using enum Activity;
    GiftWindow window = GiftWindowOf(now);
    // Midnight of the seventh day, such as the 7th for a window from the 1st. MonthGift compares
    // it with today's midnight, so that whole day still counts.
    DateTime last = window.first + (GiftWindow::Days - 1) * DateTime::Day;
    std::string days = window.first.Format("【M月d日-") + last.Format("M月d日】"), holiday(HolidayOf(now));
    std::vector<MenuEntry> menu{
        {MonthGift, now.Midnight() <= last, window.name + "大礼包", days},
        {Power, false, "个人造化", Weekly},
        {Hunt, false, "降妖伏魔", Weekly},
        {Rebate, false, "充值返利", Weekly},
        {Packs, false, "充值礼包", Weekly},
        {Holiday, !holiday.empty(), "签到多倍", holiday.empty() ? "" : "【" + holiday + "】"},
        {GuildLeaders, false, "永久福利", Always},
        {IngotOffering, false, "喜迎财神", "【元宝】" + days},
        {NineGrid, false, "九宫迷阵", days},
        {Spending, false, "累计消费", days},
        {Xiangyang, true, "襄阳之战", Always},
        {Puzzle, false, "珍珑棋局", "【每周一、三、五】"},
        {Twilight, WorldBoss(now), "黄昏", "【每周二、六】" + TwilightNote(now)},
        {Newcomers, true, "拯救萌新", Always},
        {GoldOffering, false, "喜迎财神", "【金币】" + days},
        {Endless, false, "无尽挑战", Weekly},
        {Tower, false, "通天挑战", Weekly},
        {Vip, true, "VIP返利", Weekly},
        {Divine, true, "神装收集", Weekly},
        {Membership, true, "冠名福利", Weekly},
    };
    // The setting can show an entry but not hide one. Text that isn't a number becomes -1, which
    // matches no activity.
    for (std::string_view number : Split(opened, ","))
        for (MenuEntry& entry : menu)
            entry.shown |= static_cast<int>(entry.activity) == numbers::ParseInt(Trim(number), -1);
    // Relies on MonthGift being first in the table, and must follow the loop: even a listed 0
    // can't show it in the middle third.
    menu.front().shown &= !window.name.empty();
    return menu;
}
