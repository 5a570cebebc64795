#include "shop/GiftCode.h"
#include "engine/Numbers.h"
#include "engine/RecordCode.h"
#include "engine/Strings.h"
#include "inventory/KnapsackPanel.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/Trade.h"
#include "model/World.h"
#include <algorithm>
#include <utility>

RECORD_CODE(CDK)
RECORD_CODE(CDKList)

namespace {
constexpr int GiftSource = 2;
constexpr auto Advice = "\nCDK以群里的机器人回复为主";

constexpr auto ScoreCard = "6001362", GoldCard = "6001350", DiamondCard = "6001351", TycoonPack = "6001496";

// What a role gets only once, by whatever code.
struct SinglePack {
    std::string_view goods;
    bool LogSetting::*had;
};
constexpr SinglePack SinglePacks[] = {
    {"6001339-500+6001496-2+6001398-200+6001362-20+6001812-1", &LogSetting::rm12},
    {"6001339-1000+6001496-3+6001399-200+6001401-100+6001351-1+6001362-60+6001812-1", &LogSetting::rm37},
};

struct Goods {
    std::shared_ptr<Item> item;
    int count;
};

// None when the list is damaged: then nothing of it is given.
std::vector<Goods> GoodsOf(const CDK& gift) {
    std::vector<Goods> goods;
    for (std::string_view pair : Split(gift.cdkValue, "+")) {
        auto parts = Split(pair, "-");
        auto item = GetItem(parts[0], 1);
        int count = parts.size() == 2 ? numbers::ParseInt(parts[1]) : 0;
        // pending: SdkMng::BtnPayClick
        if (!item || count < 1)
            return {};
        goods.push_back({std::move(item), count});
    }
    return goods;
}

bool HadBefore(const Player& role, const CDK& gift) {
    return std::ranges::any_of(
        SinglePacks, [&](const SinglePack& pack) { return pack.goods == gift.cdkValue && (*role.log).*pack.had; });
}

std::string Refusal(const Player& role, const CDK& gift, DateTime now) {
    if (HadBefore(role, gift))
        return "已经购买过此礼包，不能再次购买\n请联系客服换成其他礼包";
    auto end = DateTime::Parse(gift.time);
    if (gift.id != role.id && gift.id != CDK::Everybody)
        return std::string("无使用权限") + Advice;
    if (std::find(role.reward2.begin(), role.reward2.end(), gift.cdk) != role.reward2.end())
        return std::string("已经使用过了哦") + Advice;
    if (!end || now > *end)
        return "该CDK已经过期\n" + gift.time + Advice;
    return "";
}

int MissingPlaces(const Player& role, const std::vector<Goods>& goods) {
    const Knapsack& bag = Player::current->bag;
    auto needed = std::ssize(bag.itemList) +
                  std::ranges::count_if(goods, [&](const Goods& one) { return !bag.FindItemById(one.item->Id()); });
    return static_cast<int>(needed) - numbers::ToInt(role.log->maxItemBagCount);
}

// All that the bag holds, not only those of the gift.
void UseScoreCards(Player& role) {
    constexpr int Points = 100;
    auto cards = Player::current->bag.FindItemById(ScoreCard);
    int before = numbers::ToInt(cards->Count());
    if (KnapsackPanel::instance->UseItem(*cards, before))
        role.log->vs += Points * (before - numbers::ToInt(cards->Count()));
}

// Cards count from the moment they arrive.
void UseAtOnce(Player& role, const CDK& gift, const std::vector<Goods>& goods) {
    for (const auto& [item, count] : goods)
        if (item->Id() == GoldCard || item->Id() == DiamondCard)
            KnapsackPanel::instance->UseItem(*item, 1);
        else if (item->Id() == ScoreCard)
            UseScoreCards(role);
        else if (item->Id() == TycoonPack && gift.id != CDK::Everybody)
            role.log->mcc2 -= count; // a role's own code was paid for
}

// A dialog has room for some lines; the log keeps all of them.
void TellOf(const std::vector<Goods>& goods) {
    constexpr std::size_t Page = 5;
    std::string told;
    for (std::size_t i = 0; i < goods.size(); i++) {
        told +=
            (told.empty() ? "得到" : "\n得到") + GetQualityColor(*goods[i].item) + "*" + numbers::Text(goods[i].count);
        if (i > 0 && i % Page == 0)
            Game().ShowTipALL(std::exchange(told, ""));
    }
    Game().ShowTipALL(told);
}
}

bool ParseCDK(Player& role, const CDKList& codes, const std::string& code, DateTime now) {
    World& world = Game();
    auto gift = std::find_if(codes.list.begin(), codes.list.end(), [&](const CDK& one) { return one.cdk == code; });
    if (gift == codes.list.end()) {
        world.QuestionLog(14, "解析失败\n重进游戏还不行的话联系群主");
        return false;
    }
    if (std::string refusal = Refusal(role, *gift, now); !refusal.empty()) {
        world.ShowTip(refusal);
        return false;
    }
    auto goods = GoodsOf(*gift);
    if (goods.empty()) {
        world.QuestionLog(101, "CDK异常，请联系群主");
        return false;
    }
    if (int missing = MissingPlaces(role, goods); missing > 0) {
        world.ShowRollTip("使用该cdk还需要" + numbers::Text(missing) + "个背包空间");
        return false;
    }
    Trade trade;
    for (const auto& [item, count] : goods)
        trade.Give(*item, count);
    if (!trade.Settle(GiftSource))
        return false;
    role.reward2.push_back(code); // before the cards are used, which saves the game
    for (const SinglePack& pack : SinglePacks)
        (*role.log).*pack.had |= pack.goods == gift->cdkValue;
    UseAtOnce(role, *gift, goods);
    TellOf(goods);
    world.UpdateTopUI(false, false);
    world.SaveGame(false);
    return true;
}
