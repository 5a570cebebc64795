/*
 * Shows the book of VIP gifts and leads from it to gifts and purchases. The buttons change the
 * page through ShowVIP, which draws the progress, the arrows and the two action buttons before one
 * of three methods fills in the page. Taking a gift goes to GetGift and buying a card to BuyCard,
 * and after either the same page is drawn again. cvip is the state that ties this together.
 */
#include "shop/VIPViewPanel.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "inventory/GiftPacks.h"
#include "model/Calendar.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/VipScores.h"
#include "model/World.h"
#include "shop/ClosePay.h"
#include "shop/PaidCards.h"
#include "shop/RewardCards.h"
#include "shop/Vip.h"
#include <algorithm>

namespace {
const Registered<VIPViewPanel> registered{"VIPViewPanel"};

// Rows of the table are split at "#" and columns at ",", and the last column but one is the
// answer. Page 3 reads the row at index 5. A missing row or one with fewer than two columns gives
// an empty text.
std::string DailyClaim(int page) {
    constexpr std::size_t FirstPack = 2;
    auto rows = Split(Resources::Text("Config/Card"), "#");
    auto columns = Split(FirstPack + page < rows.size() ? rows[FirstPack + page] : "", ",");
    return columns.size() < 2 ? "" : std::string(columns[columns.size() - 2]);
}

std::string Privileges(int page) {
    constexpr int FirstWithEssence = 8;
    // For pages 9 to 12, in units of ten thousand. They must agree with the notes that VipExtras
    // gives, such as 900 notes of 10000 for page 9.
    constexpr const char* Ingots[] = {"900w", "2400w", "5500w", "1.7亿"};
    std::string text;
    if (page >= FirstWithEssence) {
        // The wait gets shorter with the level: 5 days on page 8 and 1 on page 12, where the
        // number is left out of the text.
        int days = LastGiftPage + 1 - page;
        text = "<color=yellow>每" + (days > 1 ? numbers::Text(days) : "") + "天可领取一个神级宝石精华（签到领取）";
        if (page > FirstWithEssence)
            text +=
                std::string("\n额外赠送") + Ingots[page - FirstWithEssence - 1] + "元宝+3个月黄金月卡和3个月钻石月卡";
        text += "</color>\n";
    }
    // Whole division: the factor grows every third page, from 4 on page 8 to 5 on page 9.
    return text + "签到可获得" + numbers::Text(2 + page / 3) + "倍奖励\n每日可领取:" + DailyClaim(page) +
           "\n积分再涨，礼包可以重新领，到" + ConvertNum0(EndOfGifts) + "为止";
}

std::string GiftState(const Player& role, int page) {
    // Asked first, because a role past the end of the gifts has also reached the level and would
    // be told that it took the gift.
    if (std::string missed = MissedGift(role, page); !missed.empty())
        return missed;
    if (role.Vip() >= page)
        return "已领取";
    // Page 0 doesn't get this far, since level 0 already satisfies the test above; so the index
    // starts at 0 for page 1.
    return "VIP积分达到" + numbers::Text(VipScores[page - 1]) + "可领取";
}

std::string WhatIsLeft(const Player& role, const PaidCard& card) {
    return role.*card.owned ? "\n你的月卡还剩" + TimeLeft(role, card, ServerTime()) : "";
}

const PaidCard& CardOf(int page) {
    return page == VIPViewPanel::GoldPage ? GoldCard : DiamondCard;
}

}

void ShowVipProgress(Object& window) {
    Player& role = *Player::current;
    // Comes first, so that the level and the texts below are read after the update.
    role.UpdateVIP();
    auto next = NextVipScore(role);
    window.At("Level").SetText("V" + numbers::Text(role.Vip()));
    window.At("VipPercent").SetText(GetVIPInfo(role));
    // The share of the whole score, not of the step between two levels: 50 of 200 fills a quarter.
    // With no level left to reach, the bar is full.
    window.At("Bar").SetFill(next ? static_cast<float>(role.Vipscore2() / *next) : 1);
}

void VIPViewPanel::Start() {
    OnClick("Gold", [this] { ShowVIP(GoldPage); });
    OnClick("Gem", [this] { ShowVIP(DiamondPage); });
    OnClick("God", [this] { ShowVIP(TycoonPage); });
    // The arrows end at the diamond card; only "God" leads to the tycoon's page. From there, this
    // one leads back to the diamond card, as the smaller of 16 and 14 is 14.
    OnClick("VIPViewUp", [this] { ShowVIP(std::min(cvip + 1, DiamondPage)); });
    OnClick("VIPViewDown", [this] { ShowVIP(std::max(cvip - 1, 0)); });
    OnClick("BuyMore", [this] { BuyMore(); });
    OnClick("VIPGift", [this] {
        GetGift(*Player::current, cvip);
        // The same page may still have a gift of a later round, so the button has to be decided
        // anew.
        ShowVIP(cvip);
    });
}

void VIPViewPanel::ShowVIP(int page) {
    cvip = std::clamp(page, 0, TycoonPage);
    // A closed book is only opened here. Shown then calls this method again with the page just
    // stored, and that call draws it.
    if (!node.IsShown())
        return node.Show();
    ShowVipProgress(node);
    LabelArrows();
    Show("VIPGift", HasVipGift(*Player::current, cvip));
    Show("BuyMore", cvip > LastGiftPage && ShowPayBtn());
    if (cvip <= LastGiftPage)
        ShowGiftPage();
    else if (cvip < TycoonPage)
        ShowCardPage();
    else
        ShowTycoonPage();
    // The state takes the place of the two buttons, so it can be decided only after both.
    Show("State", !At("VIPGift").IsShown() && !At("BuyMore").IsShown());
}

void VIPViewPanel::ShowGiftPage() {
    Rewards goods = VipPack(cvip);
    // GetGift hands out the pack and the extras together, so they are shown as one list.
    std::ranges::copy(VipExtras(cvip), std::back_inserter(goods));
    SetText("Title", cvip == 0 ? "首充礼包" : "VIP" + numbers::Text(cvip) + "专享礼包");
    ShowRewards(At("Goods"), goods);
    SetText("Text", Privileges(cvip));
    SetText("State", GiftState(*Player::current, cvip));
}

void VIPViewPanel::ShowCardPage() {
    const PaidCard& card = CardOf(cvip);
    SetText("Title", card.name + "每日可领取");
    ShowRewards(At("Goods"), card.daily);
    SetText("Text", "<color=orange>礼包通过签到发放至背包\n可与活动倍数和vip倍数叠加\n黄金月卡与钻石月卡可同时存在\n"
                    "充值月卡也会有vip积分\n月卡可购买多张，天数可叠加\n每次签到可获得" +
                        card.bonus + "</color>" + WhatIsLeft(*Player::current, card));
    SetText("BuyMore", "购买" + card.name);
    SetText("State", "部分VIP礼包附赠月卡");
}

void VIPViewPanel::ShowTycoonPage() {
    SetText("Title", "神豪礼包");
    ShowRewards(At("Goods"), VipPack(cvip));
    SetText("Text",
            ShowPayBtn() ? "<color=yellow>每个角色限购90个，每个10RMB且不增加VIP积分</color>" : "打开可得以上全部物品");
    SetText("BuyMore", "购买神豪礼包");
    SetText("State", "黄昏礼包里有机会开出");
}

void VIPViewPanel::LabelArrows() {
    At("VIPViewDown").SetInteractable(cvip > 0);
    At("VIPViewUp").SetInteractable(cvip != DiamondPage);
    SetText("VIPViewUp/Text", cvip < LastGiftPage  ? VipPackName(cvip + 1)
                              : cvip < DiamondPage ? "黄金特权"
                                                   : "钻石特权");
    SetText("VIPViewDown/Text", cvip <= LastGiftPage ? VipPackName(cvip) : cvip == GoldPage ? "VIP12特权" : "黄金特权");
}

void VIPViewPanel::BuyMore() {
    // The tycoon's pack has its own window for the number. It must leave here, because CardOf
    // would take page 15 for the diamond card.
    if (cvip == TycoonPage)
        return OnCanvas("ShowDVIP").Show();
    const PaidCard& card = CardOf(cvip);
    Game().Confirm(
        CardQuestion(card),
        [this, &card] {
            // The time is asked when the player confirms, not when the question opens. The page is
            // then redrawn to show the new days left.
            if (BuyCard(*Player::current, card, ServerTime()))
                ShowVIP(cvip);
        },
        "购买");
}
