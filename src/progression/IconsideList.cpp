/*
 * Draws one page of frames on a fixed set of 30 buttons, six rows of five. The open page,
 * iconstate, and a button's place together give the frame's id through IdAt, both when drawing and
 * when pressed. What a frame needs, whether it is unlocked and what a press does is left to
 * frames; Fill redraws everything from the role.
 */
#include "progression/IconsideList.h"
#include "engine/Numbers.h"
#include "model/Portraits.h"
#include "progression/Frames.h"
#include "progression/Looks.h"
#include <algorithm>

namespace {
// Five in a row matches the five frames of a group, so each row shows exactly one group.
constexpr int Pages = 2, FramesPerPage = frames::Count / Pages, FramesPerRow = 5;

const Registered<IconsideList> registered{"IconsideList"};

std::string RowOf(int place) {
    return "Row" + numbers::Text(place / FramesPerRow);
}

// Place 7 is "Row1/Frame2"; the layout must use these names.
std::string ButtonOf(int place) {
    return RowOf(place) + "/Frame" + numbers::Text(place % FramesPerRow);
}

void ShowFrame(Object& button, const Player& role, int id) {
    // `ready` means earned but not yet unlocked; its label then replaces the requirement.
    bool unlocked = frames::IsUnlocked(role, id), ready = !unlocked && frames::IsEarned(role, id);
    button.At("Portrait").SetSprite(PortraitPath(role.iconpath));
    button.At("Portrait").Show(unlocked);
    button.At("Frame").SetSprite("icon/Head Frames/" + numbers::Text(id));
    button.At("Image").Show(!unlocked);
    button.At("Image").SetText(ready ? "<color=gold>可解锁</color>" : frames::RequirementLabel(id));
    button.At("Text").SetText(role.iconside == id ? GreenOrRed("使用中", true)
                                                  : "ID:" + numbers::Text(id - frames::FirstId + 1));
}
}

void IconsideList::Start() {
    for (int page = 1; page <= Pages; page++)
        OnClick("Page" + numbers::Text(page), [this, page] { OpenPage(page); });
    // The id is worked out at the press, so the same buttons serve both pages.
    for (int place = 0; place < FramesPerPage; place++)
        OnClick(ButtonOf(place), [this, place] { frames::Offer(*Player::current, IdAt(place)); });
}

void IconsideList::Shown() {
    std::ranges::sort(Player::current->log->sidelist);
    Fill();
}

void IconsideList::OpenPage(int page) {
    // Any number other than 2 opens page 1.
    iconstate = page == Pages ? Pages : 1;
    Fill();
}

int IconsideList::IdAt(int place) const {
    // Place 7 on page 2 is 800'001 + 30 + 7 = 800'038.
    return frames::FirstId + (iconstate - 1) * FramesPerPage + place;
}

void IconsideList::Fill() {
    const Player& role = *Player::current;
    for (int page = 1; page <= Pages; page++)
        SetChosen(At("Page" + numbers::Text(page)), page == iconstate);
    for (int place = 0; place < FramesPerPage; place++)
        ShowFrame(At(ButtonOf(place)), role, IdAt(place));
    for (int place = 0; place < FramesPerPage; place += FramesPerRow) {
        // The row's first frame stands for its whole group.
        SetText(RowOf(place) + "/Group", std::string(frames::GroupName(IdAt(place))));
        SetText(RowOf(place) + "/Reached", "现在 " + frames::ProgressLabel(role, IdAt(place)));
    }
    // Counts entries, so it relies on each id being in the list once.
    auto unlocked = static_cast<int>(role.log->sidelist.size());
    SetText("Summary", "已解锁 " + numbers::Text(unlocked) + "/" + numbers::Text(frames::Count) +
                           "，全属性 <color=gold>+" + numbers::Text(unlocked * frames::PointsPerFrame) + "</color>");
}
