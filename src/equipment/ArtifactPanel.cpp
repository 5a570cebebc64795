/*
 * Draws the artifact cards and the strengthening line, and passes clicks on to GetArt, StrongArt
 * and StrongOneKey. Start binds the buttons once, while Shown redraws everything from
 * Player::current and the held fragments. The panel keeps no copy of that state, so a change to
 * the role shows up only after another Shown, which the wrapper in Start calls after each action.
 */
#include "equipment/ArtifactPanel.h"
#include "engine/Numbers.h"
#include "equipment/Artifacts.h"
#include "equipment/Price.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "progression/Looks.h"
#include "shell/ItemCell.h"

namespace {
// Taken from the declared type, so the loops follow the array's size in the header.
constexpr int Count = std::tuple_size_v<decltype(Artifacts)>;
constexpr int AwakeQuality = 6; // golden

const Registered<ArtifactPanel> registered{"ArtifactPanel"};

std::string CardOf(int index) {
    return "GemItem0 (" + numbers::Text(index) + ")";
}

std::string Help() {
    std::string help = "神器按顺序用" + ColouredName(ArtifactFragment) +
                       "激活，炼妖壶需要300级。VIP积分超过括号里的数就免费，也不论顺序。\n<size=15>";
    for (const Artifact& artifact : Artifacts)
        help += std::string("\n<color=yellow>") + artifact.name + "</color> " + artifact.effect + "，" +
                numbers::Text(artifact.fragments) + "碎片（" + ConvertNum0(artifact.freeAbove) + "）";
    // The levels and prices in this text are written out by hand, so they have to change together
    // with the constants in Artifacts.cpp.
    return help + "</size>\n\n激活昆仑镜并且达到349级以后可以强化，每次2000碎片起，攻击+10%。VIP积分越高，强化的上限越"
                  "高。碎片可以在聚宝盆兑换。";
}
}

void ArtifactPanel::Start() {
    auto act = [this](const std::string& button, const std::function<void()>& action) {
        // Redraws after a refusal too, since the action's result is dropped here.
        OnClick(button, [this, action] {
            action();
            Shown();
        });
    };
    for (int index = 0; index < Count; index++)
        act(CardOf(index) + "/Button", [index] { GetArt(index); });
    act("Strong", StrongArt);
    act("StrongOneKey", StrongOneKey);
    OnClick("QuestionIcon", [] { Game().ShowDialog({.text = Help(), .title = "神器", .leftAligned = true}); });
}

void ArtifactPanel::Shown() {
    SetText("Fragments", ColouredName(ArtifactFragment) + " " + ConvertNum2(Held(ArtifactFragment)));
    for (int index = 0; index < Count; index++)
        ShowArtifact(index);
    ShowStrengthening();
}

void ArtifactPanel::ShowArtifact(int index) {
    const Artifact& artifact = Artifacts[index];
    Object& card = At(CardOf(index));
    bool active = IsActive(index);
    if (active)
        DrawCell(card.At("Cell"), {.mark = artifact.mark, .quality = AwakeQuality});
    else
        DrawEmptyCell(card.At("Cell"), artifact.mark);
    card.At("Text (1)").SetText(artifact.name);
    card.At("Effect").SetText(artifact.effect);

    Object& button = card.At("Button");
    button.SetInteractable(!active);
    // The strengthening is shared, so once the last artifact is active, every active card shows
    // the same count.
    if (active)
        button.SetText(IsStrengtheningOpen() ? "强化+" + numbers::Text(Player::current->sY) : "已激活");
    else if (IsFree(index))
        button.SetText("免费激活");
    else
        button.SetText("激活 " +
                       GreenOrRed(numbers::Text(artifact.fragments), Held(ArtifactFragment) >= artifact.fragments));
}

void ArtifactPanel::ShowStrengthening() {
    if (!IsStrengtheningOpen())
        return SetText("State", "激活昆仑镜以后可以强化，每次攻击+10%");
    int done = Player::current->sY, cap = StrengtheningCap();
    // A strengthening is still allowed when the count equals the cap, so the total is one more: a
    // cap of 200 reads as 201.
    std::string state =
        "已强化" + numbers::Text(done) + "/" + numbers::Text(cap + 1) + "次，攻击+" + ConvertNum2(done * 10.0) + "%";
    // At cap + 1 nothing more can be bought, so no next price is named.
    if (done <= cap)
        state += "，下一次" + OwnedOfNeeded(Held(ArtifactFragment), StrengtheningPrice(done));
    SetText("State", state);
}
