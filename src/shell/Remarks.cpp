/*
 * Looks up a fixed remark by level in a small table.
 */
#include "shell/Remarks.h"
#include <algorithm>

namespace {
struct Remark {
    float level;
    const char* text;
};
// Shared by three levels, so that its wording is kept in one place.
constexpr auto OnFood = "上锁：物品》道具，点开再按“上锁”。没上锁的，@》快速进食也会吃掉。\n"
                        "心法越高，一份顶的精力越多，60级以后就可以解锁来吃了。";
constexpr Remark Remarks[] = {
    {1, "门派到10级才能选，到时候自会来问你。"},
    {2, "神行散5级起就送，不必等到60级：在物品》道具里用，再回历练页。"},
    {12, "这一趟多半打不到头。输了不要紧，一路的经验和装备都归你。"},
    {23, "礼包也可以按历练页的“礼”直接领。洞府要到50级才开，在那之前，元宝票在物品》道具里点开使用。\n"
         "墓园最深处的那一位，到28级才有把握。"},
    {30, "他送的五级宝石已经镶在身上，31级起在 @》我的宝石 里查看。"},
    {32, OnFood},
    {37, OnFood},
    {43, OnFood},
    {50, "那身宝石30级时已经镶好了。打造时先把等级改成“40级”：50级的那一档，多半还穿不上。"},
    {59, "一转丹就是筑基丹。先领了再突破，到60级就领不到了。"},
    {255, "飞升：历练页右下角的“仙”，随时能回来。\n299级突破要升过阶的神装：外域》进入外城》锻造。"},
};
}

std::string RemarkOnSpeech(float level) {
    // Only an exact level matches: 32 finds the text on food, 33 finds nothing and gives an empty
    // string. Whole numbers this small are exact in a float, so comparing them is reliable.
    auto remark = std::ranges::find(Remarks, level, &Remark::level);
    return remark == std::end(Remarks) ? "" : remark->text;
}
