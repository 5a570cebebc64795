#include "screens/OutCity.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/Gates.h"
#include "model/Player.h"
#include "model/Tags.h"
#include "model/World.h"
#include "progression/IconsideList.h"
#include "server/DayGate.h"
#include "server/LoginRole.h"
#include "shell/Panel.h"
#include <utility>

struct OutCity::Door {
    std::string_view button;
    int level = 0;
    const char* refusal = "";
    bool logged = false; // the log keeps the refusal
};

// Two refusals name a different level from the one that opens the door; the door itself shows the right one or none.
const OutCity::Door OutCity::Doors[] = {
    {"DuanZao"},
    {"WorldBoss"},
    {"Icon"},
    {"Title"},
    {"Baby"},
    {"Sacraments"},
    {"HolyAttire"},
    {"FireInfinite"},
    {"GiveMagic"},
    {"Hof"},
    {"Artifact"},
    {"FengYun"},
    {"DreamLand", gates::DreamRealms, "290级开放幻境"},
    {"Dragon", gates::Dragon, "320级开放召唤神龙"},
    {"Cornucopia", 399, "399级并且9本心法全部达到8192级将开放 聚宝盆"},
    {"PVP", 399, "350级并且9本心法全部达到4096级将开放 竞技场"},
    {"Boss", gates::Teams, "299级开放组队副本，可获得大量珍贵道具，更有超多vip积分可获取", true},
    {"DeifyRank", 350, "500级开放<color=red> 封神榜 </color>，将由全部服务器战力>1000京的玩家参与", true},
    {"Degenerate", gates::FallenImmortals, "399级开放<color=red> 挑战堕仙 </color>", true},
    {"Nobility", gates::Nobility, "459级开放<color=red> 爵位 </color>", true},
    {"Disordered", 255, "255级开放<color=red> 帮派大乱斗 </color>", true},
};

namespace {
constexpr auto LargeStacks = "所有材料不要超过21亿，新版本会超过21亿将会直接吞掉，单种类食物最好不要超过1亿，所有食物折"
                             "算成青椒最好不要超过1亿。\n"
                             "<color=red>如果以上看不懂可以理解为积攒10天-"
                             "20天的材料并且没有任何消耗才会有的特殊情况，正常玩不用理会这些</color>";
constexpr float Dimmed = 0.35f;
constexpr int LargeStacksFloor = 500'001;

Object& Houses() {
    return OnCanvas("Fight/CityPanel");
}

// Counts the two endless stages as climbed for a role that has come far enough elsewhere.
void WaiveEndlessStages(Player& role) {
    constexpr float Abyss = 6900, Endless = 100, EndlessAbove = 130;
    if (role.Sky3() > gates::CityFloor)
        role.AnswerScore2 = Abyss;
    if (role.level > EndlessAbove)
        role.EndlessScore2 = Endless;
}

// Makes a button lead to the city. The city lies over that button's page, and closes with it.
class CityGate : public Component {
public:
    void Start() override {
        node.OnClick([] {
            Player::current->outfield = false;
            Player::current->CalculateBaseAttribute();
            OnCanvas("Fight/OutCity").Get<OutCity>()->Enter();
        });
    }
    void Hidden() override {
        if (Object* city = node.Root().Find("Fight/OutCity"))
            city->Hide();
    }
};

const Registered<OutCity> registered{"OutCity"};
const Registered<CityGate> gate{"CityGate"};
}

void OutCity::Start() {
    for (const Door& door : Doors)
        OnClick(door.button, [this, &door] { Knock(door); });
}

void OutCity::Shown() {
    const Player& role = *Player::current;
    SetText("Greeting", role.nickName + "，城里灯火正好");
    for (const Door& door : Doors) {
        // The arena never opens, although its refusal names a level.
        bool locked = role.level < static_cast<float>(door.level) && door.button != "PVP";
        Object& button = At(door.button);
        button.At("Mark").SetAlpha(locked ? Dimmed : 1);
        button.At("Note").Show(!locked);
        button.At("Lock").Show(locked);
        button.At("Lock").SetText(numbers::Text(door.level) + "级开放");
    }
}

void OutCity::Hidden() {
    if (Object* houses = node.Root().Find("Fight/CityPanel"))
        houses->Hide();
}

std::string OutCity::Lacking(const Player& role, int accountAge) {
    DaysLacking days = GetDay(role, accountAge);
    const std::pair<std::string, bool> conditions[] = {
        {"帮派", Game().Gang() != nullptr},
        {"战力", role.ce > gates::CityPower},
        {"通天塔", role.Sky3() > gates::CityFloor},
        {"签到", days.signIns == 0},
        {"账号天数（再等" + numbers::Text(days.accountAge) + "天）", days.accountAge == 0},
        {"等级", role.level + static_cast<float>(role.articlemaxlv) >= gates::City}};
    std::string lacking;
    for (const auto& [name, met] : conditions)
        if (!met)
            lacking.append(lacking.empty() ? "" : "、").append(name);
    return lacking;
}

void OutCity::Enter() {
    WaiveEndlessStages(*Player::current);
    std::string lacking = Lacking(*Player::current, LoginRole::instance->Getol());
    if (lacking.empty())
        return node.Show();
    std::string guard(Trim(Resources::Text("T01")));
    Game().ShowDialog({.text = guard + "\n\n你还差：" + InColor("orange", lacking), .leftAligned = true});
}

void OutCity::Knock(const Door& door) {
    if (Player::current->level < static_cast<float>(door.level))
        return door.logged ? Game().ShowTipALL(door.refusal) : Game().ShowTip(door.refusal);
    if (door.button == "FengYun")
        return Game().ShowTip("暂未开放\n风云争霸在伙伴》秘境");
    // Two doors lead to the frames, each to its own page.
    if (door.button == "Icon" || door.button == "Title")
        Houses().At("Icon").Get<IconsideList>()->OpenPage(door.button == "Icon" ? 1 : 2);
    OpenCity(door.button == "Title" ? "Icon" : door.button);
}

void OutCity::OpenCity(std::string_view house) {
    if ((house == "Hof" || house == "Artifact") && Game().HallOfFame().empty())
        return Game().ShowTip("服务器异常\n重启游戏再进行此操作");
    // The houses change while their panel is hidden, so that the last one isn't shown for a moment.
    Houses().Hide();
    for (const Door& door : Doors)
        if (Object* panel = Houses().Find(door.button))
            panel->Show(door.button == house);
    Houses().At("Heading").SetText(At(house).At("Title").Text());
    Houses().Show();
    if (house == "DreamLand")
        WarnOfLargeStacks();
}

void OutCity::WarnOfLargeStacks() {
    if (Player::current->log->maxvipHJ >= LargeStacksFloor && std::exchange(tipd, false))
        Game().ShowTip(LargeStacks);
}
