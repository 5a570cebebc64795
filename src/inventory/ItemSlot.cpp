#include "inventory/ItemSlot.h"
#include "engine/Numbers.h"
#include "engine/RichText.h"
#include "engine/Sprites.h"
#include "engine/Strings.h"
#include "model/Brief.h"
#include "model/Equipment.h"
#include "model/Item.h"
#include "model/Portraits.h"
#include "model/QualityColor.h"
#include <algorithm>

namespace {
// The marks of pieces, by the slot in which they are worn.
constexpr const char* PieceMarks[] = {"戒", "符", "剑", "坠", "裤", "甲", "盔", "靴", "衣", "马", "宝", "弩"};
constexpr int LastQuality = 20;

// Marks for items whose name doesn't end with what they are, or ends like that of a neighbour in the bag. The gems of
// each element have three marks: for attack, defence and both.
constexpr std::pair<std::string_view, const char*> Marks[] = {
    {"兔年", "兔"},       {"虎年", "虎"},       {"棉布", "布"},     {"原石", "原"},       {"200元宝", "贰"},
    {"元宝", "元"},       {"转换符", "转"},     {"合成符", "合"},   {"BOSS刷新", "王"},   {"圣器", "器"},
    {"大魔石", "魔"},     {"绿松石", "松"},     {"秘境刷新", "秘"}, {"副本重置", "副"},   {"月卡", "月"},
    {"黄昏礼包", "昏"},   {"首充", "首"},       {"神壕", "壕"},     {"玄龙丹", "阳"},     {"玄灵丹", "玄"},
    {"藏天丹", "藏"},     {"天灵丹", "天"},     {"三纹", "纹"},     {"力量の本源", "劲"}, {"身法の本源", "轻"},
    {"耐力の本源", "韧"}, {"生命の本源", "魂"}, {"神兽", "兽"},     {"粽子", "粽"},       {"青龙", "龙"},
    {"朱雀", "雀"},       {"白虎", "虎"},       {"玄武", "武"},     {"攻击宝", "攻"},     {"防御宝", "防"},
    {"生命", "命"},       {"体力宝", "体"},     {"身法", "身"},     {"力量", "力"},       {"耐力", "耐"},
    {"命中宝", "中"},     {"暴击宝", "暴"},     {"闪避宝", "闪"},   {"金攻", "金"},       {"木攻", "木"},
    {"水攻", "水"},       {"火攻", "火"},       {"土攻", "土"},     {"金防", "铠"},       {"木防", "篱"},
    {"水防", "冰"},       {"火防", "炉"},       {"土防", "城"},     {"金晶", "鑫"},       {"木晶", "森"},
    {"水晶", "淼"},       {"火晶", "焱"},       {"土晶", "垚"},
};

// The quality that colours a cell's edge, so that it matches the name.
int EdgeOf(int quality, const std::string& name) {
    return Contains(name, "の") ? LastQuality : quality;
}
}

std::string MarkOf(const Item& item) {
    if (std::string portrait = PortraitPath(item); !portrait.empty())
        return Sprites::Get(portrait).character;
    // A book is known by its skill, a scroll by its work.
    if (Contains(item.nickName, "·"))
        return FirstCharacter(Split(item.nickName, "·")[1]);
    auto known = std::find_if(std::begin(Marks), std::end(Marks),
                              [&](const auto& mark) { return Contains(item.nickName, mark.first); });
    if (known != std::end(Marks))
        return known->second;
    return std::string(LastChinese(Replace(item.nickName, "级", ""), "物"));
}

CellLook LookOf(const Item& stack) {
    return {.mark = MarkOf(stack),
            .name = GetQualityColor(stack),
            .count = stack.Count() > 1 ? QuantityText(stack.Count()) : "",
            .corner = stack.lockItem ? "锁" : "",
            .quality = EdgeOf(numbers::ToInt(stack.quality), stack.nickName)};
}

CellLook LookOf(const Equipment& piece) {
    int place = std::clamp(piece.WornAt(), 0, static_cast<int>(std::size(PieceMarks)) - 1);
    return {.mark = PieceMarks[place],
            .name = GetQualityColor(piece),
            .count = piece.lockItem ? "锁" : "",
            .corner = piece.NewName(),
            .quality = EdgeOf(piece.Stars(), piece.nickName)};
}

void ShowEmptySlot(Object& slot, int madeType) {
    DrawEmptyCell(slot, PieceMarks[madeType]);
}
