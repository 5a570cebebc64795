/*
 * Turns a pet's number into its name, star or level as text for the pages. The star picks the
 * colour for both name and star, and a star of 0 yields "" before either table is read.
 */
#include "pets/PetNames.h"
#include "engine/Numbers.h"
#include "model/Kennel1.h"
#include "model/PetBonus.h"
#include "model/Tags.h"

namespace {
constexpr const char* Colours[LastStar] = {"#808a87", "blue",    "#00ff00", "#66ccff", "#1e90ff",
                                           "#FFFF00", "#ff00ff", "#FF6103", "#ff0000"};
// clang-format off
constexpr const char* Names[LastPet + 1] = {
    "狗粮",
    "通幽", "驱神", "担山", "禁水", "借风", "布雾", "祈晴", "祷雨", "坐火", "入水", "掩日", "御风",
    "煮石", "吐焰", "吞刀", "壶天", "神行", "履水", "杖解", "分身", "隐形", "续头", "定身",
    "斩妖", "请仙", "追魂", "摄魂", "招云", "取月", "搬运", "嫁梦", "支离", "寄杖",
    "断流", "禳灾", "解厄", "黄白", "剑术", "射覆", "土行", "星术", "布阵",
    "假形", "喷化", "指化", "尸解", "移景", "招来", "迹云", "聚兽",
    "调禽", "气禁", "大力", "透石", "生光", "障服", "导引",
    "服食", "开避", "跃岩", "萌头", "登抄", "喝水",
    "卧雪", "暴日", "弄丸", "符水", "医药",
    "知时", "识地", "辟谷", "魇祷"};
// clang-format on

std::string InColourOf(int star, const std::string& text) {
    // Stars count from 1 and the table from 0, so star 1 takes "#808a87". Callers must rule out 0.
    return InColor(Colours[star - 1], text);
}
}

std::string GetQuanlityColor(int pet) {
    int star = GetStarNo(pet);
    // The number is the index into the names, so their order must not change.
    return star > 0 ? InColourOf(star, Names[pet]) : "";
}

std::string GetStar(int pet) {
    int star = GetStarNo(pet);
    return star > 0 ? InColourOf(star, numbers::Text(star) + "星") : "";
}

std::string GetPetLevel(const Kennel1& kennel, int pet) {
    // Food has a name but no level, so it is excluded here.
    return pet > PetFood && pet <= LastPet ? numbers::Text(kennel.Level(pet)) + "级" : "";
}
