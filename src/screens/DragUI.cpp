/*
 * Keeps a floating button where the player dragged it and opens the quick tools on a tap. The
 * centre stored in the role's log decides the place: a drag or a reset only writes it, and Update
 * moves the node there. Enter has to run first, since Update does nothing while layer is negative.
 */
#include "screens/DragUI.h"
#include "engine/Canvas.h"
#include "engine/Draggable.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/ZederAvar.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr float Radius = 22, HeldScale = 1.2f;
constexpr Point RestingPlace{132, 31}; // from the top right corner: a place in the top bar where it covers nothing

const Registered<DragUI> registered{"DragUI"};

Size ScreenOf(Object& object) {
    Rect canvas = object.Root().Place();
    // A smaller canvas would turn the bounds of KeptInside round, which std::clamp doesn't allow:
    // a width of 30 would give 22 to 8.
    bool laidOut = canvas.width > 2 * Radius && canvas.height > 2 * Radius;
    return laidOut ? Size{canvas.width, canvas.height} : Size{Canvas::Width, Canvas::Height};
}

float KeptInside(float place, float length) {
    // NaN would pass through clamp unchanged, so it becomes the middle. On a length of 400, 5
    // becomes 22 and 395 becomes 378.
    return std::isnan(place) ? length / 2 : std::clamp(place, Radius, length - Radius);
}
}

void DragUI::Enter() {
    layer = node.Index();
    node.OnClick([this] { Tap(); });
    auto& dragged = node.Add<Draggable>();
    dragged.onDrag.Add([this](Point step) {
        node.SetScale(HeldScale);
        // Adds the step to the clamped middle, so a drag past the edge leaves no overshoot to work
        // off on the way back.
        Store({Middle().x + step.x, Middle().y + step.y});
    });
    dragged.onDrop.Add([this] { node.SetScale(1); });
    Covered(false);
}

// Puts the button into its place in every frame, since the window may change its size at any time.
void DragUI::Update() {
    if (layer < 0)
        return;
    Point middle = Middle(), corner{middle.x - Radius, middle.y - Radius};
    if (node.Offset() != corner)
        node.SetOffset(corner);
    // The button stays in front until the dialog closes, then returns to the index noted in Enter.
    if (lifted && !ZederAvar::instance->notifier->OpenDialog()) {
        node.SetIndex(layer);
        lifted = false;
    }
}

void DragUI::ToolsPointedAt() {
    node.ToFront();
    lifted = true;
}

void DragUI::LockForMaintenance() {
    locked = true;
    node.Hide();
}

void DragUI::Tap() {
    ZederAvar::instance->notifier->CloseDialog();
    OnCanvas("Notice").Hide();
    OnCanvas("DragPanel").Show();
    Game().PanelState(false);
}

Point DragUI::Middle() const {
    const Position& stored = Player::current->log->draguiposition;
    Size screen = ScreenOf(node);
    // The default place means that the button was never moved. It then hangs from the right edge:
    // 400 - 132 = 268 on a width of 400.
    static const Position untouched = LogSetting().draguiposition;
    if (stored.x == untouched.x && stored.y == untouched.y)
        return {screen.width - RestingPlace.x, RestingPlace.y};
    return {KeptInside(stored.x, screen.width), KeptInside(stored.y, screen.height)};
}

void DragUI::Store(Point middle) {
    Player::current->log->draguiposition = {middle.x, middle.y, 0};
}

void DragUI::ResetLocal() {
    Size screen = ScreenOf(node);
    Store({screen.width / 2, screen.height / 2});
}
