#include "shell/Panel.h"
#include "engine/Scene.h"

// Never freed: the scene isn't either, and its panels remove themselves from this list.
std::vector<Panel*>& Panel::panels = *new std::vector<Panel*>;

Panel::Panel() {
    panels.push_back(this);
}

Panel::~Panel() {
    std::erase(panels, this);
}

void TabPage::LockForMaintenance() {
    node.Hide();
    Bar().Hide();
}

Object& TabPage::Bar() const {
    return OnCanvas("UpFunction/FunctionBar_" + node.name);
}

Object& OnCanvas(std::string_view path) {
    return Scene::Top().At("Canvas").At(path);
}
