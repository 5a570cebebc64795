#include "progression/IconsideList.h"
#include "engine/Numbers.h"
#include "model/Portraits.h"
#include "progression/Frames.h"
#include "progression/Looks.h"
#include <algorithm>

namespace {
constexpr int Pages = 2, APage = frames::Count / Pages, ARow = 5;

const Registered<IconsideList> registered{"IconsideList"};

std::string RowOf(int place) {
    return "Row" + numbers::Text(place / ARow);
}

std::string ButtonOf(int place) {
    return RowOf(place) + "/Frame" + numbers::Text(place % ARow);
}

void ShowFrame(Object& button, const Player& role, int id) {
    bool unlocked = frames::Unlocked(role, id), ready = !unlocked && frames::Earned(role, id);
    button.At("Portrait").SetSprite(PortraitPath(role.iconpath));
    button.At("Portrait").Show(unlocked);
    button.At("Frame").SetSprite("icon/Head Frames/" + numbers::Text(id));
    button.At("Image").Show(!unlocked);
    button.At("Image").SetText(ready ? "<color=gold>可解锁</color>" : frames::Asked(id));
    button.At("Text").SetText(role.iconside == id ? Judged("使用中", true)
                                                  : "ID:" + numbers::Text(id - frames::First + 1));
}
}

void IconsideList::Start() {
    for (int page = 1; page <= Pages; page++)
        OnClick("Page" + numbers::Text(page), [this, page] { OpenPage(page); });
    for (int place = 0; place < APage; place++)
        OnClick(ButtonOf(place), [this, place] { frames::Offer(*Player::current, IdAt(place)); });
}

void IconsideList::Shown() {
    std::ranges::sort(Player::current->log->sidelist);
    Fill();
}

void IconsideList::OpenPage(int page) {
    iconstate = page == Pages ? Pages : 1;
    Fill();
}

int IconsideList::IdAt(int place) const {
    return frames::First + (iconstate - 1) * APage + place;
}

void IconsideList::Fill() {
    const Player& role = *Player::current;
    for (int page = 1; page <= Pages; page++)
        Mark(At("Page" + numbers::Text(page)), page == iconstate);
    for (int place = 0; place < APage; place++)
        ShowFrame(At(ButtonOf(place)), role, IdAt(place));
    for (int place = 0; place < APage; place += ARow) {
        SetText(RowOf(place) + "/Group", std::string(frames::GroupOf(IdAt(place))));
        SetText(RowOf(place) + "/Reached", "现在 " + frames::Reached(role, IdAt(place)));
    }
    auto unlocked = static_cast<int>(role.log->sidelist.size());
    SetText("Summary", "已解锁 " + numbers::Text(unlocked) + "/" + numbers::Text(frames::Count) +
                           "，全属性 <color=gold>+" + numbers::Text(unlocked * frames::PointsEach) + "</color>");
}
