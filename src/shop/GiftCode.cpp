/*
 * Redeems a gift code for a role. ParseCDK finds the code by its exact text, sends the gift
 * through the checks and calls Grant only when all have passed. The checks run in a fixed order
 * and stop at the first refusal, so later ones can rely on earlier ones.
 */
#include "shop/GiftCode.h"
#include "engine/Lists.h"
#include "engine/RecordCode.h"
#include "model/Calendar.h"
#include "model/Player.h"
#include "model/World.h"
#include "shop/Purchase.h"
#include <algorithm>

RECORD_CODE(CDK)
RECORD_CODE(CDKList)

namespace {
const std::string Advice = "\nCDK以群里的机器人回复为主";
constexpr auto Damaged = "CDK异常，请联系群主";

// Whether the role may redeem the gift, and hasn't yet. If not, tells the player, as the two checks below do.
bool IsForRole(const Player& role, const CDK& gift) {
    bool own = gift.id == role.id || gift.id == CDK::Everybody;
    bool used = Has(role.reward2, gift.cdk);
    if (!own || used)
        Game().ShowRollTip((own ? "已经使用过了哦" : "无使用权限") + Advice);
    return own && !used;
}

bool IsSound(const CDK& gift) {
    constexpr std::size_t LongestId = 7;
    auto list = ReadGrantList(gift.cdkValue);
    // Entries are joined by '+' and each has one '-': "A-1+B-2" has one '+' and two '-'. An empty
    // value fails too.
    if (std::ranges::count(gift.cdkValue, '+') + 1 != std::ranges::count(gift.cdkValue, '-'))
        Game().QuestionLog(101, Damaged);
    else if (!list || !DateTime::Parse(gift.time))
        Game().QuestionLog(1, "解析失败\n该CDK已经过期");
    else if (std::ranges::any_of(*list, [](const Granted& pair) { return pair.id.size() > LongestId; }))
        Game().QuestionLog(100, Damaged);
    else
        return true;
    return false;
}

bool IsInTime(const CDK& gift, DateTime now) {
    // Can be read without a test because IsSound has already refused a time that doesn't parse.
    DateTime end = *DateTime::Parse(gift.time);
    // A code counts as expired only if ClockIsSet also accepts the present time.
    bool expired = now > end && ClockIsSet(now);
    if (expired)
        Game().ShowTip("该CDK已经过期\n" + end.Format(LogSetting::timeformat) + Advice);
    return !expired;
}
}

bool ParseCDK(Player& role, const CDKList& codes, const std::string& code, DateTime now) {
    const CDK* gift = FindIn(codes.list, code, &CDK::cdk);
    if (!gift) {
        Game().QuestionLog(14, "解析失败\n重进游戏还不行的话联系群主\n没有这个激活码，大小写也要一样");
        return false;
    }
    return !RefusesOncePerRolePack(role, gift->cdkValue) && IsForRole(role, *gift) && IsSound(*gift) &&
           IsInTime(*gift, now) &&
           Grant(role, code, gift->cdkValue, gift->id == CDK::Everybody ? Receiver::Everybody : Receiver::TheRole);
}
