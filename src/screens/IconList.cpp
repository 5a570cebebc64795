/*
 * Shows the collected portraits of one sex page by page, previews a picked one in the top bar and
 * puts it on when confirmed. Shown rebuilds the list and clears the pick. Pick sets the preview
 * and redraws the slots through SetIcon, so the list and page index must be ready before it runs.
 * The role itself changes only in Confirm.
 */
#include "screens/IconList.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include "model/Portraits.h"
#include "model/World.h"
#include "progression/Looks.h"
#include "shell/PagedList.h"
#include "shell/Panel.h"
#include <algorithm>

namespace {
const Registered<IconList> registered{"IconList"};
}

std::vector<int> PortraitsOf(std::string_view iconlist, bool male) {
    std::vector<int> portraits;
    // Numbers from FirstWoman up are women's, those from FirstMan up to there men's. Anything
    // below FirstMan is dropped for both sexes.
    for (std::string_view entry : Split(iconlist, "+"))
        if (int number = numbers::ParseInt(entry); number >= FirstMan && (number < FirstWoman) == male)
            portraits.push_back(number);
    std::ranges::sort(portraits);
    return portraits;
}

void IconList::Start() {
    sex = Player::current->sex;
    for (auto [button, step] : {std::pair{"Up", -1}, {"Down", 1}})
        OnClick(button, [this, step = step] {
            pageindex += step;
            SetIcon();
        });
    OnClick("Sex", [this] {
        sex = !sex;
        Shown();
    });
    OnClick("Sure", [this] { Confirm(); });
}

void IconList::Shown() {
    list = PortraitsOf(Player::current->log->iconlist, sex);
    pageindex = 0;
    SetText("Sex", sex ? "Boy" : "Girl");
    SetText("Whose", sex ? "男子的头像，点右边看女子的" : "女子的头像，点右边看男子的");
    Show("Empty", list.empty());
    Pick(std::nullopt);
}

void IconList::Hidden() {
    // The top bar's icon would otherwise go on showing an unconfirmed preview. After Confirm the
    // role already wears the pick, so the reset shows the same portrait.
    if (picked && node.IsAlive())
        Pick(std::nullopt);
}

void IconList::SetIcon() {
    ShowPageWithButtons(node, "Button ({})", static_cast<int>(list.size()), pageindex, [this](Object& slot, int entry) {
        int portrait = list[static_cast<std::size_t>(entry)];
        slot.At("Mark").SetSprite(PortraitPath(portrait));
        slot.At("Text").SetText("ID:" + numbers::Text(portrait));
        SetChosen(slot, portrait == picked.value_or(Player::current->iconpath));
        slot.SetOnClick([this, portrait] { Pick(portrait); });
    });
}

void IconList::Pick(std::optional<int> portrait) {
    picked = portrait;
    OnCanvas("Top/Icon").SetSprite(PortraitPath(picked.value_or(Player::current->iconpath)));
    SetIcon();
}

void IconList::Confirm() {
    Player& role = *Player::current;
    // Testing the listed sex is enough, because switching it goes through Shown, which drops the
    // pick.
    if (sex != role.sex)
        return Game().ShowRollTip("无法使用异性头像");
    role.iconpath = picked.value_or(role.iconpath);
    Game().ShowRollTip("更换成功,id为：" + numbers::Text(role.iconpath));
    Game().UpdateTopUI(false, false);
    Game().SaveGame(false);
}
