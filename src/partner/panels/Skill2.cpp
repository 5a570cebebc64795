/*
 * Shows the skills in their slots, raises the chosen one and exchanges it with another. A click on
 * a slot chooses it and opens SelectSkill, where a second click names the slot to swap with. Both
 * steps and the upgrade share curselect.
 */
#include "partner/Skills.h"
#include "partner/panels/Page.h"
#include "progression/Looks.h"

namespace partner {
namespace {

// The page of the five skill slots, where skills are raised and reordered.
class Skill2 : public Page {
public:
    void Start() override {
        OnClick("Introduce/Upgrade", [this] { RaiseSkill(ThePartner(), curselect); });
        for (std::size_t slot = 0; slot < SkillSlots; slot++) {
            OnClick(ButtonOf(slot), [this, slot] { Select(slot); });
            OnClick("SelectSkill/" + ButtonOf(slot), [this, slot] { SwapWith(slot); });
        }
    }

    // A swap left half done is dropped with the page.
    void Hidden() override { Hide("SelectSkill"); }

    void Fill() override {
        const auto& skills = ThePartner().pc.skilllist;
        for (std::size_t slot = 0; slot < SkillSlots; slot++) {
            Object& card = At(ButtonOf(slot));
            SetChosen(card, slot == curselect);
            card.At("Icon").SetSprite(IconOf(skills[slot]));
            // Each slot has a second button in SelectSkill, which must show the same name.
            for (Object* button : {&card, &At("SelectSkill/" + ButtonOf(slot))})
                button->At("Text").SetText(GetSkillNick(skills[slot]));
        }
        SetText("Introduce/Text", GetSkillIntroduce(skills[curselect]));
        SetText("Introduce/Price", PriceOf(skills[curselect]));
    }

private:
    void Select(std::size_t slot) {
        curselect = slot;
        Show("SelectSkill");
        // A new choice changes nothing in the partner, so no refresh would follow by itself.
        Fill();
    }

    void SwapWith(std::size_t slot) {
        Hide("SelectSkill");
        // curselect stays with the slot and not the skill: after swapping 0 with 2, the text
        // describes the skill that came from slot 2.
        SwapSkills(ThePartner(), curselect, slot);
    }

    static std::string ButtonOf(std::size_t slot) { return "SkillGroup/Button_0" + std::to_string(slot); }
    static const char* IconOf(const SkillInfo& skill) {
        return skill.id == SwordArt ? "Brush/剑"
               : skill.id == Wrath  ? "Brush/罚"
               : skill.id == Frenzy ? "Brush/勇"
                                    : "Brush/击";
    }
    static std::string PriceOf(const SkillInfo& skill) {
        // No cost means that the skill can't be raised, either because it is the plain blow or
        // because it is at its highest level.
        if (auto cost = SkillCost(skill))
            return HeldOfNeeded(MaterialOf(skill.id), *cost) + "，BOSS掉落";
        return skill.id == PlainBlow ? "伙伴25级起，技能书在洞府》灵石商店" : "该技能已经达到满级";
    }

    std::size_t curselect = 0;
};

const Registered<Skill2> registered{"Skill2"};

}
}
