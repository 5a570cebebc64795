#include "screens/SelectArt.h"
#include "engine/Numbers.h"
#include "equipment/Elements.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "screens/Increment.h"
#include "shell/Pages.h"

namespace {
struct Sect {
    const char* button;
    const char* introduce;
};
constexpr Sect Sects[] = {{"Gold", "主属性-金\n命中、暴击成长较高\n「少林」"},
                          {"Wood", "主属性-木\n攻击、防御、生命成长较高\n「星宿」"},
                          {"Water", "主属性-水\n攻击、暴击成长较高\n「天山」"},
                          {"Fire", "主属性-火\n防御、生命成长较高\n「明教」"},
                          {"Soil", "主属性-土\n命中、闪避、暴击成长较高\n「慕容」"},
                          {"All", "主属性-金木水火土\n各项成长都一般\n「丐帮」"}};

// The heart skills that every disciple may use; the others are their sects' own.
constexpr bool CommonSkills[9][4] = {
    {true, true, false, true},   {true, true, true, true},    {true, true, true, true},
    {true, true, true, true},    {true, false, false, false}, {true, false, false, false},
    {true, false, false, false}, {false, true, true, true},   {false, false, false, false}};

const Registered<SelectArt> registered{"SelectArt"};

void LearnCommonSkills(Player& role) {
    for (int heart = 0; heart < 9; heart++)
        for (std::size_t skill = 0; skill < 4; skill++)
            role.HeartAt(heart + 1).Skills()[skill]->use = CommonSkills[heart][skill];
}
}

void SelectArt::Start() {
    for (int i = 0; i < static_cast<int>(std::size(Sects)); i++)
        OnClick(std::string("SelectArt/") + Sects[i].button, [this, i] { ShowSect(i); });
    OnClick("SureJoin/Sure", [this] { Join(); });
    OnClick("SureJoin/Return", [this] { node.Hide(); });
}

void SelectArt::ChangeArt(std::function<bool()> price) {
    pay = std::move(price);
    node.Show();
    ShowSect(0);
}

void SelectArt::ShowSect(int index) {
    chosen = index;
    ChooseTab(At("SelectArt"), Sects[index].button);
    const ArtGrowth& growth = LoadConfig::instance->Growth(static_cast<Art>(index));
    // What fills a bar, for each of the seven values a point gives.
    const std::pair<float, float> bars[] = {{growth.attack, 30},           {growth.defence, 17}, {growth.hp, 80},
                                            {growth.hitrate, 17},          {growth.dodge, 6},    {growth.crit, 0.1F},
                                            {growth.critRisistance, 0.08F}};
    int number = 1;
    for (auto [value, full] : bars)
        At("Growth/MapProgress (" + numbers::Text(number++) + ")/Image").SetFill(value / full);
    SetText("SureJoin/Tip&Introduce", Sects[index].introduce + std::string("\n\n<color=red>你确定要加入么</color>"));
}

void SelectArt::Join() {
    Player& role = *Player::current;
    if (role.art == static_cast<Art>(chosen))
        return Game().ShowTip("你已经是" + role.artstr + "弟子了");
    if (pay && !pay())
        return;
    bool first = !pay;
    role.art = static_cast<Art>(chosen);
    role.InitArt();
    node.Hide();
    if (first)
        LearnCommonSkills(role);
    else
        ConvertInlaidGems(role);
    role.GetMainAttribute();
    role.heart1.use = role.heart1.skill2.use = true;
    Game().ShowRollTip("恭喜你学会了 " + role.heart1.nickName);
    Game().ShowRollTip("恭喜你学会了 " + role.heart1.skill2.nickName);
    Increment().SpeInit(role);
    Increment().ResetSkill(role);
    Game().ShowTip((first ? "恭喜你加入 " : "更换门派成功，当前门派为:") + role.artstr);
    Game().UpdateTopUI(true, true);
    Game().SaveGame(false);
}
