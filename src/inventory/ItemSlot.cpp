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
// By the place a piece is worn at.
constexpr const char* PieceMarks[] = {"戒", "符", "剑", "坠", "裤", "甲", "盔", "靴", "衣", "马", "宝", "弩"};
constexpr int LastQuality = 20;

// Kinds whose name doesn't end with what they are.
constexpr std::pair<std::string_view, const char*> Marks[] = {
    {"卷轴·", "卷"},  {"·", "书"},      {"兔年", "兔"},   {"虎年", "虎"},   {"棉布", "布"},   {"原石", "原"},
    {"元宝", "元"},   {"攻击宝", "攻"}, {"防御宝", "防"}, {"生命宝", "命"}, {"体力宝", "体"}, {"身法宝", "身"},
    {"力量宝", "力"}, {"耐力宝", "耐"}, {"命中宝", "中"}, {"暴击宝", "暴"}, {"闪避宝", "闪"}, {"金攻", "金"},
    {"木攻", "木"},   {"水攻", "水"},   {"火攻", "火"},   {"土攻", "土"},   {"金防", "金"},   {"木防", "木"},
    {"水防", "水"},   {"火防", "火"},   {"土防", "土"},   {"金晶", "金"},   {"木晶", "木"},   {"水晶", "水"},
    {"火晶", "火"},   {"土晶", "土"},
};

// The edge has the colour of the name.
int EdgeOf(int quality, const std::string& name) {
    return Contains(name, "の") ? LastQuality : quality;
}
}

std::string MarkOf(const Item& item) {
    if (std::string portrait = PortraitPath(item); !portrait.empty())
        return Sprites::Get(portrait).character;
    auto known = std::find_if(std::begin(Marks), std::end(Marks),
                              [&](const auto& mark) { return Contains(item.nickName, mark.first); });
    if (known != std::end(Marks))
        return known->second;
    return std::string(LastChinese(Replace(item.nickName, "级", ""), "物"));
}

CellLook LookOf(const Item& stack) {
    return {.mark = MarkOf(stack),
            .name = GetQualityColor(stack),
            .count = stack.Count() > 1 ? Quantity(stack.Count()) : "",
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
