#include "battle/FightView.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "model/Monster.h"
#include "model/Player.h"
#include <algorithm>

namespace {
constexpr int LongestLog = 10000; // characters
constexpr auto Log = "FightLog/Viewport/Content";

const Registered<FightView> registered{"FightView"};

float Part(double of, double all) {
    return all > 0 ? numbers::ToFloat(std::clamp(of / all, 0.0, 1.0)) : 0;
}

std::string Level(float level) {
    return "Lv." + numbers::Text(numbers::ToInt(level)) + " ";
}
}

std::string FightView::WholeLife(double life) {
    return numbers::Text(numbers::ToLong(life));
}

FightView::Side FightView::RoleSide(const Player& role) {
    return {Level(role.level) + role.nickName + "[" + role.artstr + "]", role.maxHp2,
            (role.sex ? "icon/Boy/" : "icon/Girl/") + numbers::Text(role.iconpath)};
}

FightView::Side FightView::EnemySide(const Monster& monster) {
    return {Level(monster.level) + monster.nickName + (monster.boss ? "[BOSS]" : ""), monster.maxHp2,
            "Brush/" + std::string(monster.boss ? "魔" : "妖")};
}

void FightView::Begin(Side role, Side enemy) {
    SetText("Battle/Player/Name", role.name);
    SetText("Battle/Enemy/Name", enemy.name);
    if (!role.portrait.empty())
        At("Battle/Player/Icon").Get<Image>()->SetSprite(role.portrait);
    if (!enemy.portrait.empty())
        At("Battle/Enemy/Icon").Get<Image>()->SetSprite(enemy.portrait);
    roleLife = role.maxLife;
    enemyLife = enemy.maxLife;
    ShowLife(true, roleLife);
    ShowLife(false, enemyLife);
    SetText(Log, "");
    characters = 0;
}

void FightView::ShowLife(bool ofRole, double life) {
    Object& side = At(ofRole ? "Battle/Player" : "Battle/Enemy");
    double most = ofRole ? roleLife : enemyLife;
    side.At("HP").Get<Image>()->SetFill(Part(life, most));
    side.At("Text").SetText(lifeText(std::max(life, 0.0)) + "/" + lifeText(most));
}

Task FightView::PlayBack(FightLog fight, std::size_t from) {
    for (std::size_t line = from; line < fight.log.size(); line++) {
        co_await Seconds(speed);
        if (line > 0 && line <= fight.logvalue.size())
            ShowLife(line % 2 == 0, fight.logvalue[line - 1]);
        ShowRollTip(fight.log[line]);
    }
}

void FightView::ShowRollTip(const std::string& info) {
    if (characters > LongestLog) {
        SetText(Log, "");
        characters = 0;
    }
    characters += static_cast<int>(std::ranges::count_if(info, [](char c) { return (c & 0xC0) != 0x80; })) + 1;
    At(Log).Get<Text>()->Append(info + "\n");
    At("FightLog").Get<ScrollView>()->ScrollTo(1);
}

void FightView::ShowExp(const Player& role) {
    At("Exp/Image").Get<Image>()->SetFill(Part(role.Exp(), role.maxExp));
    SetText("Exp/Text", lifeText(role.Exp()) + "/" + lifeText(role.maxExp));
}

void FightView::ShowProgress(float done, float all) {
    At("MapProgress/Image").Get<Image>()->SetFill(Part(done, all));
    SetText("MapProgress/Text", WholeLife(done) + "/" + WholeLife(all));
}
