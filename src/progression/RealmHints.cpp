/*
 * Matches the needs of the next breakthrough with short directions on where to get them. HintFor
 * searches a fixed table by words within the need's name, and Hints gathers the results for the
 * needs that aren't met. The returned views point at string literals, so they stay valid.
 */
#include "progression/RealmHints.h"
#include "engine/Strings.h"
#include "progression/Realms.h"
#include <algorithm>

namespace realms {
namespace {

struct Hint {
    std::string_view word; // in the name of a need; the first that fits holds
    std::string_view where;
};
// Shared by two rows each, so that two needs with the same source lead to one hint.
constexpr auto Pages = "小魔石和天罚残页：秘境里最多，每天扫一遍";
constexpr auto Cards = "刷新卡和重置卡：角色》帮派》商店，各留十张";
// The order matters: a longer word must stand before a shorter one that it contains. With 宝石精华
// first, a need for 神级宝石精华 would get the wrong line.
constexpr Hint Table[] = {
    {"心法", "心法：角色》心法，花金币和经验修炼"},
    {"暗器", "暗器：洞府》奇遇，用副本和采集得的空冥石进阶"},
    {"百人道场", "百人道场：秘境的第一处，打过的越多越好"},
    {"霸王", "霸王：穿齐神舞，学驾轻就熟，离殇卷247级，再兑换神装"},
    {"250级以上神装", "神装：洞府》打造》兑换神装，一套套换到霸王"},
    {"神装", "神装：外域》进入外城》锻造，一件件升阶"},
    {"战力", "战力：心法、宝石、神佑、坐骑和伙伴都算"},
    {"通天塔", "通天塔：外域》战力直达，再扫荡"},
    {"宠物", "宠物等级：洞府》宠物》喂养宝石"},
    {"魂魄", "魂魄：打倒的怪物数，扫荡也算，突破不消耗"},
    {"魔核", "魔核：打倒的BOSS数，副本和秘境里的也算"},
    {"精金石", "精金石：40级和50级的BOSS会掉"},
    {"小魔石", Pages},
    {"天罚残页", Pages},
    {"玄星石", "玄星石：150级以上的BOSS会掉，棉布也能换"},
    {"刷新卡", Cards},
    {"重置卡", Cards},
    {"龙纹黑金", "龙纹黑金：240级以上的BOSS，或商城》黑市"},
    {"神级宝石精华", "神级宝石精华：240级以上的BOSS，或商城》黑市"},
    {"霸级宝石精华", "霸级宝石精华：商城》仙坊，先镶18颗蛮级宝石"},
    {"宝石精华", "宝石精华：商城》黑市，魔币找外城的世界BOSS要"},
    {"龙珠盲盒", "龙珠盲盒：150级以上的BOSS偶尔会掉"},
    {"六星龙珠", "六星龙珠：280级以上的BOSS，或角色》帮派》商店"},
    {"七星龙珠", "七星龙珠：角色》活动》襄阳之战，用战功换"},
    {"传帮玉玺", "传帮玉玺：角色》帮派》商店"},
    {"神器の碎片", "神器の碎片：外城》聚宝盆，或仙界副本抚仙湖"},
    {"燚焱炎火", "燚焱炎火：商城》仙坊，或仙界副本雁荡山"},
    {"天晶石", "天晶石：商城》仙坊，或仙界副本爱晚亭"},
};

}

std::string_view HintFor(const Need& need) {
    auto hint = std::ranges::find_if(Table, [&](const Hint& one) { return Contains(need.name, one.word); });
    return hint == std::end(Table) ? "" : hint->where;
}

std::vector<std::string_view> Hints(const Player& role) {
    std::vector<std::string_view> hints;
    if (!HasNext(role))
        return hints;
    // Needs that are met or have no hint are passed over. If 小魔石 and 天罚残页 are both lacking, the
    // second finds its text already in the list.
    for (const Need& need : Needs(role))
        if (auto hint = HintFor(need); !need.Met() && !hint.empty() && std::ranges::find(hints, hint) == hints.end())
            hints.push_back(hint);
    return hints;
}

}
