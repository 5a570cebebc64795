#include "shop/GiftCode.h"
#include "engine/Numbers.h"
#include "engine/RecordCode.h"
#include "engine/Strings.h"
#include "inventory/Trade.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>

RECORD_CODE(CDK)
RECORD_CODE(CDKList)

namespace {
constexpr int GiftSource = 2;
constexpr auto Advice = "\nCDK以群里的机器人回复为主";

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
        if (!item || count < 1)
            return {};
        goods.push_back({std::move(item), count});
    }
    return goods;
}

std::string Refusal(const Player& role, const CDK& gift, DateTime now) {
    auto end = DateTime::Parse(gift.time);
    if (gift.id != role.id && gift.id != CDK::Everybody)
        return std::string("无使用权限") + Advice;
    if (std::find(role.reward2.begin(), role.reward2.end(), gift.cdk) != role.reward2.end())
        return std::string("已经使用过了哦") + Advice;
    if (!end || now > *end)
        return "该CDK已经过期\n" + gift.time + Advice;
    return "";
}
}

bool ParseCDK(Player& role, const CDKList& codes, const std::string& code, DateTime now) {
    World& world = World::Current();
    auto gift = std::find_if(codes.list.begin(), codes.list.end(), [&](const CDK& one) { return one.cdk == code; });
    if (gift == codes.list.end()) {
        world.QuestionLog(14, "没有这个激活码\n请检查有没有输错");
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
    Trade trade;
    std::string told;
    for (const auto& [item, count] : goods) {
        trade.Give(*item, count);
        told += (told.empty() ? "得到" : "\n得到") + GetQualityColor(*item) + "*" + numbers::Text(count);
    }
    if (!trade.Settle(GiftSource))
        return false;
    role.reward2.push_back(code);
    world.ShowTipALL(told);
    world.SaveGame(false);
    return true;
}
