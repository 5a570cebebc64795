#pragma once
#include <array>

class Player;

// The dragon grants one wish for each set of its seven balls.
namespace dragon {

inline constexpr std::array Balls{"一星龙珠", "二星龙珠", "三星龙珠", "四星龙珠", "五星龙珠", "六星龙珠", "七星龙珠"};

struct Wish {
    enum Kind { Experience, Gold, Goods, Energy };

    const char *text, *mark;
    Kind kind;
    double amount = 0; // what the role really gets, whatever its bonus
    const char* item = nullptr;
};
inline constexpr std::array Wishes{Wish{"1500兆经验", "验", Wish::Experience, 1.5e15},
                                   Wish{"700兆金币", "金", Wish::Gold, 7e14},
                                   Wish{"<color=red>心法直升卷*50</color>", "卷", Wish::Goods, 50, "心法直升卷"},
                                   Wish{"<color=red>神壕礼包*5</color>", "礼", Wish::Goods, 5, "神壕礼包"},
                                   Wish{"<color=orange>青椒肉丝*200</color>", "食", Wish::Goods, 200, "青椒肉丝"},
                                   Wish{"皇级宝石精华*7", "宝", Wish::Goods, 7, "皇级宝石精华"},
                                   Wish{"精力上限增加100万", "精", Wish::Energy}};

int CompleteSets(const Player& role);
// How many wishes one press makes. The player has to confirm a single one.
int WishesAtOnce(const Player& role);

// Makes one wish, and doesn't save. False when it wasn't granted; the player knows why, and keeps his balls.
bool NewMethod2(Player& role, const Wish& wish);
// Makes as many wishes as one press does, saves, and tells the player.
void MakeWishes(Player& role, const Wish& wish);

}
