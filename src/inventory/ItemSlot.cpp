#include "inventory/ItemSlot.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Object.h"
#include "engine/Sprites.h"
#include "model/Equipment.h"
#include "model/Item.h"
#include "model/QualityColor.h"
#include "screens/Increment.h"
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

std::string LastCharacter(std::string_view name) {
    constexpr std::size_t Bytes = 3; // of a Chinese character
    std::string last = "物";
    for (std::size_t i = 0; i + Bytes <= name.size();) {
        bool chinese = static_cast<unsigned char>(name[i]) >= 0xE4 && static_cast<unsigned char>(name[i]) <= 0xE9;
        if (chinese && name.substr(i, Bytes) != "级")
            last = name.substr(i, Bytes);
        i += chinese ? Bytes : 1;
    }
    return last;
}

// In the colour of the name.
void Dress(Object& slot, int quality, const std::string& name) {
    if (name.find("の") != std::string::npos)
        quality = LastQuality;
    Layouter::SetStyles(slot,
                        quality >= 1 && quality <= LastQuality ? "slot quality" + numbers::Text(quality) : "slot");
}

void Write(Object& slot, std::string_view part, const std::string& text) {
    if (Object* place = slot.Find(part))
        place->SetText(text);
}
}

std::string MarkOf(const Item& item) {
    if (std::string portrait = PortraitPath(item); !portrait.empty())
        return Sprites::Get(portrait).character;
    auto known = std::find_if(std::begin(Marks), std::end(Marks),
                              [&](const auto& mark) { return item.nickName.find(mark.first) != std::string::npos; });
    return known == std::end(Marks) ? LastCharacter(item.nickName) : known->second;
}

void ShowInSlot(Object& slot, const Item& stack) {
    Dress(slot, numbers::ToInt(stack.quality), stack.nickName);
    Write(slot, "Name", GetQualityColor(stack));
    Write(slot, "Mark", MarkOf(stack));
    Write(slot, "Count", stack.Count() > 1 ? numbers::Fixed(stack.Count(), 0) : "");
    Write(slot, "Upgrade", stack.lockItem ? "锁" : "");
}

void ShowInSlot(Object& slot, const Equipment& piece) {
    int place = std::clamp(piece.WornAt(), 0, static_cast<int>(std::size(PieceMarks)) - 1);
    Dress(slot, piece.Stars(), piece.nickName);
    Write(slot, "Name", GetQualityColor(piece));
    Write(slot, "Mark", PieceMarks[place]);
    Write(slot, "Count", piece.lockItem ? "锁" : "");
    Write(slot, "Upgrade", piece.NewName());
}

void ShowEmptySlot(Object& slot, int madeType) {
    Layouter::SetStyles(slot, "slot empty");
    Write(slot, "Name", "空");
    Write(slot, "Mark", PieceMarks[madeType]);
    Write(slot, "Count", "");
    Write(slot, "Upgrade", "");
}
