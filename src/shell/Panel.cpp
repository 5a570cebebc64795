#include "shell/Panel.h"
#include "engine/Scene.h"

// Never freed, like the scene whose panels leave it.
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
