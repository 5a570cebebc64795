#pragma once
#include "engine/Component.h"

class Skill;

// The role's page of its ten skill slots, with the lists that fill them.
class SkillPanel : public Component {
public:
    void Start() override;
    void Shown() override { UpdateSkill(); }
    void Hidden() override;

    // Opens the window that describes a skill. The page of the hearts uses it, too.
    static void ShowSkill(const Skill& skill);
    static void HideSkill();

private:
    void UpdateSkill();
    void OpenSkillList(int slot);
    void OfferSkill(int slot, int entry);
    void OpenSkillList2(int slot); // for a slot of the second row
    void CloseWindows();
};
