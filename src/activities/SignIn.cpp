/*
 * Carries out the daily sign-in. SignIn checks the role, works out the day's multiplier and builds
 * a Payout of what the day brings, then drops the goods whose stacks would grow too large, checks
 * the room in the bag and settles. Until then the changes are only queued, so that a refusal
 * leaves the role as it was. Saving waits until all is paid.
 */
#include "activities/SignIn.h"
#include "activities/DailyPay.h"
#include "activities/NewDay.h"
#include "battle/RealmFight.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "model/Batch.h"
#include "model/Calendar.h"
#include "shop/Vip.h"

namespace {
constexpr int LeastLevel = 35, LeastPlaces = 5;
constexpr int Source = 81;

constexpr auto Hearts = "❤❤❤❤❤❤❤❤❤❤❤❤❤❤❤❤❤❤❤❤❤❤❤❤";
constexpr const char* Faces[] = {
    "◝(⑅•ᴗ•⑅)◜..°♡",        "(*˘▿˘✽)",        "(●＾∀＾)⊃凸凸⊂(＾∀＾○)", "୧((〃•̀ꇴ•〃))૭⁺✧", "Σ>―(〃°ω°〃)♡→",
    "♡(*´∀｀*)人(*´∀｀*)♡", "( ⸝⸝⸝•_•⸝⸝⸝ )♡",
};

// Whether the role has won anything in the immortal realm. If not, it isn't told of an empty sweep.
bool HasWonInRealm(const Player& role) {
    return !role.mo->normalLV.empty() || !role.mo->boss.empty() || !SweptMaterials(role).empty();
}

// The number of the role's sign-ins, including today's.
int CountSignInsWith(Player& role, const std::string& today) {
    // Today is put in only to let GetSignt count it and is taken out again, so that a sign-in
    // refused later leaves no mark.
    role.log->signlist.push_back(today);
    int count = role.GetSignt();
    role.log->signlist.pop_back();
    return count;
}

// Adds a banner that sets the sign-in's lines apart from the others in the log.
void AddBanner(Payout& pay, const std::string& colour, const std::string& words) {
    pay.Say("<color=" + colour + ">" + Hearts + "\n❤❤❤❤❤❤❤" + words + "❤❤❤❤❤❤❤\n" + Hearts + "</color>");
}

Payout PayoutFor(Player& role, DateTime now, int times) {
    int before = role.GetSignt(), days = CountSignInsWith(role, DayKey(now));
    Payout pay;
    AddBanner(pay, "blue", "开始发放每日签到奖励");
    pay.Say("---\n----\n-----");
    // Queued ahead of ClearSoar and VIPGift, so that both run after the day has been reset.
    pay.Then([&role, now] {
        ResetDay(role, DayKey(now));
        ResetCount(role, now);
    });
    AddCycleGoods(pay, before, times);
    AddVipGoods(pay, role, times);
    WaitCardA(pay, role, times);
    WaitCardB(pay, role, times);
    AddScoreCards(pay, role, before);
    AddSeventhDayGifts(pay, role, days);
    AddFragments(pay, role);
    AddRankRewards(pay, role);
    // AddWelfare runs before its text is queued, so whatever it adds to the payout itself comes
    // ahead of that text.
    pay.Say(AddWelfare(pay, role, days));
    if (HasWonInRealm(role))
        pay.Then([&role] { ClearSoar(role); });
    pay.Say("<color=blue>签到成功，奖励发放完毕，洞府里可以设置日志的开关</color>");
    pay.Then([&role] { VIPGift(role); });
    AddEssences(pay, role, days);
    AddBanner(pay, "red", "每日签到奖励发放完毕");
    const char* face = Random::OneOf(Faces);
    pay.Say(std::string("新的一天也要元气满满喔<color=red>") + face + "</color>");
    pay.Say("-----\n----\n---");
    return pay;
}

// How many places in the bag the day's goods need, with those that the sweep of the immortal realm will bring.
int PlacesForTheDay(const Player& role, Rewards goods) {
    // The goods are a copy, so the swept materials count for room without being paid here.
    for (const std::string& material : SweptMaterials(role))
        AddTo(goods, material, 1);
    return PlacesFor(role, goods);
}

int PlacesLeft(const Player& role) {
    return numbers::ToInt(role.log->maxItemBagCount) - static_cast<int>(std::ssize(role.bag.itemList));
}

std::string LackOfRoom(int places) {
    return "背包空间不足\n至少需要" + numbers::Text(places) + "个格子才能领取";
}

bool SettleUnsaved(const Payout& pay) {
    // A save during the steps would write a half-paid day; SignIn saves once after the switch is
    // back.
    ScopedSwitch unsaved(World::save, false);
    return pay.Settle(Source);
}
}

std::string SignInRefusal(const Player& role) {
    if (role.level < LeastLevel)
        return "签到会重置所有日常，为确保最大收益，建议等级升高，副本、boss和秘境打完再签到\n当前需要35级才可以签到";
    if (role.GetSignt() < 1)
        return "签到异常";
    return PlacesLeft(role) < LeastPlaces ? LackOfRoom(LeastPlaces) : "";
}

std::optional<SignedIn> SignIn(Player& role, DateTime now) {
    auto refuse = [](const std::string& why) {
        Game().ShowRollTip(why);
        return std::nullopt;
    };
    if (std::string refusal = SignInRefusal(role); !refusal.empty())
        return refuse(refusal);
    if (HasSignedIn(role, now))
        return refuse("你已经签到过了");

    // Besides the holiday part, VIP 0 gives 1, VIP 2 gives 2 and VIP 7 gives 7 / 3 + 2 = 4.
    int times = HolidayRate(now) + (role.Vip() > 0 ? role.Vip() / 3 + 2 : 1);
    Payout pay = PayoutFor(role, now, times);
    // Comes before the check for room, as dropped goods need no place.
    pay.LeaveOutWhatIsFull();
    // The message names the places needed in all: with 9 left and 3 lacking, the player is told
    // 12.
    if (int lacking = PlacesForTheDay(role, pay.Goods()) - role.bag.FreeStacks(); lacking > 0)
        return refuse(LackOfRoom(PlacesLeft(role) + lacking));
    if (!SettleUnsaved(pay))
        return std::nullopt;
    Game().UpdateTopUI(true, true);
    Game().SaveGame(false);
    return SignedIn{times, pay.Goods()};
}
