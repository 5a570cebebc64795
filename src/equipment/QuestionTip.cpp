/*
 * Gives each question mark its click handler, which shows the fixed answer from the table.
 */
#include "equipment/QuestionTip.h"
#include "model/World.h"

namespace {
constexpr std::pair<const char*, const char*> Answers[] = {
    {"IntensifyEquipment/QuestionIcon", "强化最高为15级，增加装备的基础属性，每次需要消耗一个强化石，11-"
                                        "15时失败有概率掉1到2级，装备不会消失，可以配合相关道具"},
    {"InlayEquipment/QuestionIcon", "当前版本，宝石在中后期的作用不大，前期也一般，所以不要刻意追求宝石的等级"},
    {"InscriptionEquipment/QuestionIcon", "刻铭可以增加基础属性的5%，包括强化增加的值，但不包括附加属性中的值"},
};

const Registered<QuestionTip> registered{"QuestionTip"};
}

void QuestionTip::Start() {
    // The handler copies just the pointer, which stays valid because string literals last as long
    // as the program.
    for (auto [button, answer] : Answers)
        OnClick(button, [text = answer] { Game().ShowTip(text); });
}
