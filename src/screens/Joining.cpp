#include "screens/Joining.h"
#include "model/Player.h"
#include "model/World.h"
#include "screens/Increment.h"

namespace {
// The heart skills that every disciple gets, even those that only one sect can use. The others come from books, if at
// all.
constexpr bool CommonSkills[9][4] = {
    {true, true, false, true},   {true, true, true, true},    {true, true, true, true},
    {true, true, true, true},    {true, false, false, false}, {true, false, false, false},
    {true, false, false, false}, {false, true, true, true},   {false, false, false, false}};

// Teaches the common skills. A role that joins late keeps what it has learned from books.
void LearnCommonSkills(Player& role) {
    for (int heart = 0; heart < 9; heart++)
        for (std::size_t skill = 0; skill < 4; skill++)
            role.HeartAt(heart + 1).Skills()[skill]->use |= CommonSkills[heart][skill];
}
}

void JoinSect(Player& role, Art sect) {
    bool first = role.art == Art::NONE;
    role.art = sect;
    role.InitArt();
    if (first)
        LearnCommonSkills(role);
    role.GetMainAttribute();
    role.heart1.use = role.heart1.skill2.use = true;
    Game().ShowRollTip("恭喜你学会了 " + role.heart1.nickName);
    Game().ShowRollTip("恭喜你学会了 " + role.heart1.skill2.nickName);
    Increment().SpeInit(role);
    Increment().ResetSkill(role);
    Game().ShowTip((first ? "恭喜你加入 " : "更换门派成功，当前门派为:") + role.artstr);
    Game().UpdateTopUI(true, true);
}
