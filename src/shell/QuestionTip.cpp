/*
 * Wires the question mark of each listed panel to a tip with a fixed text.
 */
#include "engine/Component.h"
#include "shell/ZederAvar.h"

namespace {

// What the question marks of the equipment's panels explain.
class QuestionTip : public Component {
    void Start() override {
        constexpr std::pair<const char*, const char*> Answers[] = {
            {"IntensifyEquipment", "强化最高为15级，增加装备的基础属性，每次需要消耗一个强化石，11-"
                                   "15时有小概率会使装备直接消失，可以配合相关道具"},
            {"InlayEquipment", "当前版本，宝石在中后期的作用不大，前期也一般，所以不要刻意追求宝石的等级"},
            {"InscriptionEquipment", "刻铭可以增加基础属性的10%，包括强化增加的值，但不包括附加属性中的值"}};
        // The handlers outlive this function; they may keep `answer` because it points to a string
        // literal. A new panel needs only its name and text above, and a "QuestionIcon" in the
        // scene.
        for (auto [panel, answer] : Answers)
            OnClick(std::string("ShowObject/") + panel + "/QuestionIcon",
                    [answer] { ZederAvar::instance->ShowTip(answer); });
    }
};

const Registered<QuestionTip> registered{"QuestionTip"};

}
