/*
 * Shows the monthly activity as a list of pages and lets the player claim or buy what is on them.
 * Start wires the list and the return buttons, EnterNewAct opens the window while the season runs,
 * and Open fills the offers before it shows one page. The cards are drawn from the tables and
 * rules of MonthlyRecharge and the role's counters, and nothing about them is stored here. After a
 * claim or a purchase ShowOffers therefore draws everything anew.
 */
#include "shop/NewActive.h"
#include "engine/Numbers.h"
#include "model/Calendar.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"
#include "shop/PayProduct.h"
#include "shop/Purchase.h"
#include "shop/RewardCards.h"

namespace {
// The numbers are part of the node names: Advanced is "NormalLevelItem3" in the list and "Panle_3"
// among the pages. Item 9 of the list is the line that leads back and shows the time left, so 9
// can't serve as a page.
enum Pages { Totals = 1, First, Advanced, ForIngots, GuildDay, GuildMonth, Members, HowItWorks = 11 };
// The page numbers have a gap, so loops go through this list and don't count from first to last.
constexpr Pages AllPages[] = {Totals, First, Advanced, ForIngots, GuildDay, GuildMonth, Members, HowItWorks};

constexpr auto Note = "此界面充值的<color=red>VIP积分会少</color>一些但资源多一些，比例为1RMB=100积分\n"
                      "其他界面充值的积分会多一些，比例为1RMB=160积分";

// Whether the activity is open to the role. Tells the player so, with its rules, or why not.
bool MayOpenGuildDay(const Player& role) {
    constexpr float FirstLevel = 130;
    constexpr int SignIns = 7;
    bool may = role.level >= FirstLevel && role.log->signCount >= SignIns;
    Game().ShowTip(!may ? "130级开放活动"
                        : "3项奖励只能领取1个，请选择最高的进行领取，当前威力值：" + numbers::Text(role.mo->GWL1) +
                              "/300\n威力值将会在签到后重置");
    return may;
}

int Bought(const PayProduct& pack) {
    // Each product in the two tables of money packs needs its `monthly` counter, for a null member
    // pointer can't be read.
    return (*Player::current->mo).*pack.monthly;
}

const Registered<NewActive> registered{"NewActive"};
}

void NewActive::Start() {
    for (int page : AllPages) {
        OnClick("Main/NormalLevelItem" + numbers::Text(page), [this, page] { Open(page); });
        // The membership page gets no handler for "Return" from here.
        if (page != Members)
            Page(page).At("Return").OnClick([this] { ReturnBack(); });
    }
    // The last advanced pack has no product behind it.
    Card(Advanced, static_cast<int>(AdvancedPacks().size()) + 1).OnClick([] {
        // The 1 makes the card answer as if it had been bought once: SoldOut, or the level rule
        // for a role below level 60.
        Game().ShowTip(PackRefusal(*Player::current, 1));
    });
}

void NewActive::RoleChanged(bool /*details*/) {
    // A hidden window can skip this, because EnterNewAct goes through ReturnBack, which writes the
    // purse before the window is shown.
    if (node.IsVisible())
        ShowPurse();
}

void NewActive::EnterNewAct() {
    DateTime now = ServerTime();
    std::int64_t left = SeasonEnd(now) - now;
    if (left < 0)
        return Game().ShowTip(std::string("活动已经结束，每个月的1号重置并开启此活动\n") + Note);
    // Each remainder is passed to the next smaller unit: 51 hours and 20 minutes are shown as 2
    // days, 3 hours and 20 minutes.
    SetText("Main/NormalLevelItem9/Text", "返回上一级  <color=orange>   活动时间剩余" +
                                              numbers::Text(left / DateTime::Day) + "天" +
                                              numbers::Text(left % DateTime::Day / DateTime::Hour) + "小时" +
                                              numbers::Text(left % DateTime::Hour / DateTime::Minute) + "分</color>");
    // Goes back to the list before the window appears, in case it was last closed on one of the
    // pages.
    ReturnBack();
    node.Show();
    Game().ShowRollTip(Note);
}

void NewActive::Open(int page) {
    // Asked before anything is switched, so a role that is turned away stays on the list.
    if (page == GuildDay && !MayOpenGuildDay(*Player::current))
        return;
    if (page == Totals)
        Game().ShowTip("累计充值活动是按实际RMB算");
    ShowOffers();
    for (int other : AllPages)
        Page(other).Show(other == page);
    Hide("Main");
    Show("Node");
}

void NewActive::ReturnBack() {
    ShowPurse();
    Show("Main");
    Hide("Node");
}

void NewActive::ShowPurse() {
    const Player& role = *Player::current;
    SetText("Total", "本月已充值 <color=gold>￥" + numbers::Text(role.mo->Crmb) + "</color>　元宝 <color=gold>" +
                         (role.yB() < 0 ? "-" : "") + ConvertNum2(role.yB()) + "</color>");
}

void NewActive::ShowOffers() {
    ShowPurse();
    ShowMilestones();
    ShowMoneyPacks(First, FirstPacks());
    ShowMoneyPacks(Advanced, AdvancedPacks());
    ShowRewardCard(Card(Advanced, static_cast<int>(AdvancedPacks().size()) + 1), "仙界进阶礼包", {{"攻击秘术", 1}},
                   CardState::Taken, "已售罄");
    ShowIngotPacks();
}

void NewActive::ShowMilestones() {
    const MMOrpg& month = *Player::current->mo;
    int place = 0;
    for (const Milestone& milestone : Milestones()) {
        std::string yuan = numbers::Text(milestone.yuan);
        // A claimed milestone shows as taken whatever the total is now. The comparison with the
        // total is the same as in RegisterRecharge, so a card that looks open isn't refused for
        // its amount.
        CardState state = month.*milestone.claimed > 0  ? CardState::Taken
                          : month.Crmb < milestone.yuan ? CardState::Locked
                                                        : CardState::Open;
        Object& card = Card(Totals, ++place);
        ShowRewardCard(card, "累计充值￥" + yuan, milestone.rewards, state,
                       state == CardState::Taken  ? "已领取"
                       : state == CardState::Open ? "领取"
                                                  : numbers::Text(month.Crmb) + "/" + yuan);
        // Locked and taken cards can be pressed too; RegisterRecharge then tells the player what
        // is missing.
        card.SetOnClick([this, &milestone] {
            RegisterRecharge(*Player::current, milestone);
            ShowOffers();
        });
    }
}

void NewActive::ShowMoneyPacks(int page, std::span<const MoneyPack> packs) {
    int place = 0;
    for (const MoneyPack& pack : packs) {
        const PayProduct& product = *GetProductById(pack.product);
        bool open = Bought(product) == 0;
        Object& card = Card(page, ++place);
        ShowRewardCard(card, product.name, pack.goods, open ? CardState::Open : CardState::Taken,
                       open ? "￥" + numbers::Text(product.yuan) : "本月已购");
        card.SetOnClick([this, &pack] { OfferPack(pack); });
    }
}

void NewActive::ShowIngotPacks() {
    const Player& role = *Player::current;
    int place = 0;
    for (const IngotPack& pack : IngotPacks()) {
        Object& card = Card(ForIngots, ++place);
        std::string name = "福利礼包" + numbers::Text(place);
        // Sold out outranks too few ingots, so a bought pack doesn't look locked once the ingots
        // are spent.
        CardState state = IsSoldOut(role, pack)    ? CardState::Taken
                          : role.yB() < pack.price ? CardState::Locked
                                                   : CardState::Open;
        ShowRewardCard(card, name, RewardsOf(pack), state,
                       state == CardState::Taken ? "本月已购" : pack.priceInWords + std::string("元宝"));
        // `name` is copied because it ends with this turn of the loop, while the pack lies in a
        // static table.
        card.SetOnClick([this, &pack, name] { OfferPack(pack, name); });
    }
}

void NewActive::OfferPack(const MoneyPack& pack) {
    // The count is read at the click and not when the card was drawn. An empty refusal lets the
    // question follow.
    if (Game().Refuses(PackRefusal(*Player::current, Bought(*GetProductById(pack.product)))))
        return;
    Game().Confirm(
        "第一次购买，可享受抢购价格\n礼包包含" + pack.promise,
        [this, &pack] {
            // The result isn't needed: the cards are drawn from the counters, which are right
            // whether or not the purchase went through.
            BtnPayClick(pack.product);
            ShowOffers();
        },
        "购买");
}

void NewActive::OfferPack(const IngotPack& pack, const std::string& name) {
    // Spares the player a pointless question; YBBuyACT tests this again, along with the level,
    // once the answer is given.
    if (IsSoldOut(*Player::current, pack))
        return Game().ShowTip(SoldOut);
    Game().Confirm(
        "是否购买 " + name + " （" + pack.priceInWords + "元宝）  \n礼包包含" + ContentsOf(pack),
        [this, &pack] {
            YBBuyACT(*Player::current, pack);
            ShowOffers();
        },
        "购买");
}

Object& NewActive::Page(int page) {
    // "Panle" is how the nodes are spelled, so the name has to stay like this to be found.
    return At("Node/Panle_" + numbers::Text(page));
}

Object& NewActive::Card(int page, int place) {
    // Card(Advanced, 2) is the node "Node/Panle_3/Node2".
    return Page(page).At("Node" + numbers::Text(place));
}
