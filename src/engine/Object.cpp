#include "engine/Object.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Lifecycle.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Scene.h"
#include "engine/SceneReader.h"
#include "engine/painting/Painter.h"
#include <algorithm>
#include <limits>

namespace {

std::vector<Object*> ChildrenNamed(const Object& parent, std::string_view name) {
    auto children = parent.Children();
    std::erase_if(children, [&](const Object* child) { return child->name != name; });
    return children;
}

// Finds a child by its name and number: "Row[2]" is the third one called Row.
Object* CountedChild(const Object& parent, std::string_view step) {
    auto bracket = step.rfind('[');
    if (bracket == step.npos)
        return nullptr;
    auto namesakes = ChildrenNamed(parent, step.substr(0, bracket));
    // For "Row[2]" the bracket is at 3 and one character is read from index 4. Empty brackets or a
    // word in them give -1, and so null.
    int index = numbers::ParseInt(step.substr(bracket + 1, step.size() - bracket - 2), -1);
    return index >= 0 && index < std::ssize(namesakes) ? namesakes[static_cast<std::size_t>(index)] : nullptr;
}

}

Object::Object(std::string name) : name(std::move(name)), layoutData(std::make_unique<Layout>()) {}

Object::~Object() {
    // An object freed without Destroy still gets its components ended here, while its members
    // exist: they are destructed only after this body.
    if (!destroyed)
        Lifecycle::End(*this);
}

// Finding and ordering

Object* Object::ChildNamed(std::string_view wanted) const {
    for (const auto& child : children) {
        if (child->name == wanted)
            return child.get();
        // A group is searched where it stands, so the match is the first in the order that
        // Children lists.
        if (child->name.empty())
            if (Object* found = child->ChildNamed(wanted))
                return found;
    }
    return nullptr;
}

// An empty path gives this object itself, and empty steps are skipped, so "A//B" equals "A/B".
Object* Object::Find(std::string_view path) {
    Object* found = this;
    while (found && !path.empty()) {
        std::string_view step = path.substr(0, path.find('/'));
        path.remove_prefix(std::min(path.size(), step.size() + 1));
        if (!step.empty())
            found = step.ends_with(']') ? CountedChild(*found, step) : found->ChildNamed(step);
    }
    return found;
}

Object& Object::At(std::string_view path) {
    if (Object* found = Find(path))
        return *found;
    if (this != &StandIn())
        Log::Error("the scene has no " + Path() + "/" + std::string(path));
    return StandIn();
}

Object& Object::StandIn() {
    static Object& nobody = *[] {
        auto* object = new Object("nobody");
        // Set directly, because Show calls StandIn, which would enter this initialisation a second
        // time.
        object->shown = false;
        object->Add<::Text>();
        object->Add<Image>();
        object->Add<Button>();
        object->Add<Toggle>();
        object->Add<Dropdown>();
        object->Add<InputField>();
        object->Add<Slider>();
        object->Add<ScrollView>();
        return object;
    }();
    return nobody;
}

std::string Object::Path() const {
    const Object* above = Parent();
    if (!above)
        return name;
    std::string path = above->Path() + "/" + name;
    // The first namesake needs no number. Later ones get theirs, as in "Row[2]", so that Find
    // leads back to the same object.
    if (name.empty() || above->ChildNamed(name) == this)
        return path;
    auto namesakes = ChildrenNamed(*above, name);
    return path + "[" + std::to_string(std::ranges::find(namesakes, this) - namesakes.begin()) + "]";
}

Object* Object::ParentOrTop() const {
    Object* above = parent;
    // Stops at the topmost object even if it has no name; Parent turns that case into null.
    while (above && above->name.empty() && above->parent)
        above = above->parent;
    return above;
}

// An object counts as within itself, and unnamed groups count as well, since this follows the
// direct links.
bool Object::IsWithin(const Object& other) const {
    const Object* above = this;
    while (above && above != &other)
        above = above->parent;
    return above;
}

Object* Object::Parent() const {
    Object* above = ParentOrTop();
    return above && !above->name.empty() ? above : nullptr;
}

Object& Object::Root() {
    Object* above = Parent();
    return above ? above->Root() : *this;
}

void Object::ListChildren(std::vector<Object*>& list) const {
    for (const auto& child : children)
        if (child->name.empty())
            child->ListChildren(list);
        else
            list.push_back(child.get());
}

// Builds a new list on each call, so a caller may change the tree while going through it.
// ChildCount and Child pay for a whole list each time.
std::vector<Object*> Object::Children() const {
    std::vector<Object*> list;
    ListChildren(list);
    return list;
}

int Object::ChildCount() const {
    return static_cast<int>(Children().size());
}

Object& Object::Child(int index) {
    auto list = Children();
    if (index >= 0 && index < static_cast<int>(list.size()))
        return *list[index];
    Log::Error(Path() + " has no child " + std::to_string(index));
    return StandIn();
}

int Object::Index() const {
    const Object* family = ParentOrTop();
    if (!family)
        return 0;
    auto siblings = family->Children();
    return static_cast<int>(std::ranges::find(siblings, this) - siblings.begin());
}

void Object::SetIndex(int index) {
    Object* family = ParentOrTop();
    // With at least two named children, a named object leaves a sibling behind to be placed next
    // to.
    if (!family || family->ChildCount() < 2 || index == Index())
        return;
    auto self = Detach();
    auto siblings = family->Children();
    // Goes next to the sibling that is there now, in the same group of the layout.
    bool last = index >= static_cast<int>(siblings.size());
    // With A, B, C, moving A to 1 leaves B, C and puts A before C. Moving it to 2 finds no sibling
    // there, so A goes after C. A negative index means the front.
    Object* neighbour = last ? siblings.back() : siblings[std::max(index, 0)];
    auto& group = neighbour->parent->children;
    // The position is counted among the group's direct children, not in the flattened list that
    // the index refers to.
    auto position = std::ranges::find(group, neighbour, &std::unique_ptr<Object>::get) - group.begin();
    neighbour->parent->Insert(std::move(self), position + (last ? 1 : 0));
}

void Object::ToFront() {
    SetIndex(std::numeric_limits<int>::max());
}

// Building and ending

void Object::Insert(std::unique_ptr<Object> child, std::size_t position) {
    child->parent = this;
    children.insert(children.begin() + static_cast<std::ptrdiff_t>(std::min(position, children.size())),
                    std::move(child));
    LayoutChanged();
}

std::unique_ptr<Object> Object::Detach() {
    if (!parent)
        return nullptr;
    parent->LayoutChanged();
    auto& siblings = parent->children;
    auto place = std::ranges::find(siblings, this, &std::unique_ptr<Object>::get);
    // Ownership must be taken out before the erase, which would otherwise free this object in the
    // middle of its own method. The caller then holds the only owner.
    auto self = std::move(*place);
    siblings.erase(place);
    parent = nullptr;
    return self;
}

void Object::MoveTo(Object& newParent) {
    // Otherwise the object would end up owned by its own subtree, cut off from the scene.
    if (newParent.IsWithin(*this))
        return Log::Error(Path() + " can't be moved into itself");
    if (auto self = Detach()) {
        newParent.Insert(std::move(self), newParent.children.size());
        // Comes after the insert, because visibility depends on the new ancestors.
        Lifecycle::VisibilityChanged(*this);
    }
}

void Object::KeepAcrossScenes() {
    MoveTo(Scene::Kept());
}

Object& Object::Create(std::string childName) {
    auto child = std::make_unique<Object>(std::move(childName));
    Object& created = *child;
    Insert(std::move(child), children.size());
    return created;
}

Object& Object::CreateFrom(std::string_view templatePath) {
    // Lasts until the function returns, so components hear of their creation only when the whole
    // template is in place.
    Lifecycle::CreatedCallsDeferred deferred;
    std::size_t before = children.size();
    try {
        return SceneReader::ReadTemplate(templatePath, *this);
    } catch (const SceneReader::Error& error) {
        Log::Error(error.what());
        // Without a new child, the last one is an older sibling that must stay.
        if (children.size() > before)
            children.back()->Destroy(); // half built
        return StandIn();
    }
}

// The copy has no parent yet. Its components are made anew from their kinds and then filled from
// the originals; the place computed by the layout isn't taken over.
std::unique_ptr<Object> Object::Copy() const {
    auto copy = std::make_unique<Object>(name);
    *copy->layoutData = *layoutData;
    copy->offset = offset;
    copy->scale = scale;
    copy->alpha = alpha;
    copy->shown = shown;
    for (const auto& component : components)
        copy->Adopt(*component->kind).CopyFrom(*component);
    for (const auto& child : children)
        copy->Insert(child->Copy(), copy->children.size());
    return copy;
}

Object& Object::Clone() {
    // Must span both the copying and the insert: Copy announces components while the new object is
    // still outside the tree.
    Lifecycle::CreatedCallsDeferred deferred;
    auto copy = Copy();
    Object& clone = *copy;
    Object& above = parent ? *parent : Scene::Top();
    above.Insert(std::move(copy), above.children.size());
    return clone;
}

void Object::Destroy() {
    if (destroyed || this == &StandIn())
        return;
    // The components are ended while the object is still in the tree, so handlers can reach its
    // surroundings. Only then is it cut loose and handed to Bury, which keeps its memory until the
    // frame is over.
    Lifecycle::End(*this);
    if (auto self = Detach())
        Lifecycle::Bury(std::move(self));
}

void Object::DestroyChildren() {
    // Destroy erases from children, so the loop needs its own list. It takes the direct children,
    // so unnamed groups go too. A sibling that a handler destroys meanwhile is only buried, and
    // its pointer still holds.
    std::vector<Object*> list;
    for (const auto& child : children)
        list.push_back(child.get());
    for (Object* child : list)
        child->Destroy();
}

// What is seen

void Object::Show(bool nowShown) {
    if (shown == nowShown || this == &StandIn())
        return;
    shown = nowShown;
    LayoutChanged();
    Lifecycle::VisibilityChanged(*this);
}

bool Object::IsVisible() const {
    for (const Object* above = this; above; above = above->parent)
        if (!above->shown)
            return false;
    return !destroyed;
}

Rect Object::Place() const {
    return Layouter::Place(*this);
}

void Object::LayoutChanged() {
    Layouter::Changed(*this);
}

void Object::LookChanged() {
    Painter::Changed();
}

// Offset, scale and alpha don't affect the layout, so these setters report only a changed look.
void Object::SetOffset(Point moved) {
    offset = moved;
    LookChanged();
}

void Object::SetScale(float size) {
    scale = size;
    LookChanged();
}

void Object::SetAlpha(float opacity) {
    alpha = opacity;
    LookChanged();
}

// Components

Component& Object::Adopt(const ComponentKind& kind) {
    // The factory takes no arguments, so the object and kind are left in these statics for the
    // component being made. They must be set right before make().
    Component::nextNode = this;
    Component::nextKind = &kind;
    Component& added = *components.emplace_back(kind.make());
    Lifecycle::Added(added);
    // Refers to the component itself, not to its slot, so it holds even if a handler adds more
    // components and the vector grows.
    return added;
}

Component* Object::Add(std::string_view className) {
    if (const ComponentKind* kind = ComponentClasses::Find(className))
        return &Adopt(*kind);
    Log::Error(Path() + " asks for an unknown component: " + std::string(className));
    return nullptr;
}

void Object::Remove(Component& component) {
    auto place = std::ranges::find(components, &component, &std::unique_ptr<Component>::get);
    if (place == components.end())
        return;
    Lifecycle::End(component);
    // Handlers run by End may add or remove components, which makes the earlier iterator invalid.
    place = std::ranges::find(components, &component, &std::unique_ptr<Component>::get);
    Lifecycle::Bury(std::move(*place));
    components.erase(place);
}

void Object::SetText(std::string text) {
    if (auto* control = GetBelow<::Text>())
        control->Set(std::move(text));
    else
        Log::Error(Path() + " has no text");
}

std::string Object::Text() const {
    auto* control = GetBelow<::Text>();
    return control ? control->Get() : "";
}

void Object::SetSprite(std::string_view path) {
    if (auto* image = GetBelow<Image>())
        image->SetSprite(path);
    else
        Log::Error(Path() + " has no image");
}

void Object::SetFill(float part) {
    if (auto* image = GetBelow<Image>())
        image->SetFill(part);
    else
        Log::Error(Path() + " has no image");
}

void Object::SetOnClick(std::function<void()> action) {
    if (auto* button = GetBelow<Button>())
        button->onClick.RemoveAdded();
    OnClick(std::move(action));
}

void Object::OnClick(std::function<void()> action) {
    if (auto* button = GetBelow<Button>())
        button->onClick.Add(std::move(action));
    else
        Log::Error(Path() + " has no button");
}

void Object::SetInteractable(bool can) {
    // The search uses dynamic_cast, so the first component of any class derived from Control is
    // taken.
    if (auto* control = GetBelow<Control>())
        control->SetInteractable(can);
    else
        Log::Error(Path() + " has nothing to press");
}
