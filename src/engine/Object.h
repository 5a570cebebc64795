#pragma once
#include "engine/Geometry.h"
#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Component;
struct ComponentKind;
struct Layout;

// A node of the scene. It carries components: the controls that show it and the game's own.
//
// An object without a name only groups others for the layout. Paths, indexes and counts look through it, so a panel
// can be laid out anew without touching the code that finds its parts.
class Object {
public:
    explicit Object(std::string name = "");
    ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    std::string name;

    // Finds an object below this one, hidden or not, by a path such as "Role/State/EquipmentItem0". Null when there is
    // none.
    Object* Find(std::string_view path);
    // Finds an object that the scene must have. If it is missing, that is reported, and a stand-in is returned that
    // nobody sees, so that the rest of the panel goes on working.
    Object& At(std::string_view path);
    std::string Path() const; // from its root

    Object* Parent() const;                   // the next one up that has a name
    bool IsWithin(const Object& other) const; // whether it is that one or somewhere below it
    Object& Root();
    int ChildCount() const;
    Object& Child(int index); // the stand-in when there is none
    std::vector<Object*> Children() const;
    int Index() const; // among its siblings
    void SetIndex(int index);
    void ToFront(); // drawn last, above its siblings
    void MoveTo(Object& parent);

    Object& Create(std::string name);                  // an empty child
    Object& CreateFrom(std::string_view templatePath); // a child built from a template file: "Prefab/Dialog"
    // Copies the object with everything below it, under the same parent. Listeners that code has added stay with the
    // original.
    Object& Clone();
    void Destroy(); // removes it from the tree at once and frees it after this frame
    void DestroyChildren();
    bool IsAlive() const { return !destroyed; }

    void Show(bool shown = true);
    void Hide() { Show(false); }
    bool IsShown() const { return shown; } // whether it would be visible if everything above it were
    bool IsVisible() const;                // whether it and everything above it are shown
    void KeepAcrossScenes();

    // Where the object is on the canvas: the place that the layout gave it, moved by the offset and scaled.
    Rect Place() const;
    Point Offset() const { return offset; }
    void SetOffset(Point moved);
    float Scale() const { return scale; } // around its middle
    void SetScale(float size);
    float Alpha() const { return alpha; }
    void SetAlpha(float opacity);
    Layout& layout() { return *layoutData; }
    void LayoutChanged(); // must be called when sizes or contents have changed
    void LookChanged();   // must be called when it looks different in the same place

    // The component of that class on this object, or null.
    template <class C>
    C* Get() const {
        for (const auto& component : components)
            if (C* found = dynamic_cast<C*>(component.get()))
                return found;
        return nullptr;
    }
    // The first component of that class on this object or below it, on hidden objects too; or null.
    template <class C>
    C* GetBelow() const {
        if (C* own = Get<C>())
            return own;
        for (const auto& child : children)
            if (C* found = child->template GetBelow<C>())
                return found;
        return nullptr;
    }
    // The first component of that class on this object or above it, or null.
    template <class C>
    C* GetAbove() const {
        C* own = Get<C>();
        return own || !parent ? own : parent->template GetAbove<C>();
    }
    // Needs "engine/Component.h".
    template <std::derived_from<Component> C>
    C& Add();
    Component* Add(std::string_view className); // by the name it is registered under; reported when unknown
    void Remove(Component& component);

    // Shortcuts to the controls on this object or the first below it.
    void SetText(std::string text);
    std::string Text() const;
    void SetSprite(std::string_view path);
    void SetFill(float part);
    void OnClick(std::function<void()> action);    // adds to what a click does already
    void SetOnClick(std::function<void()> action); // replaces what code has added before
    void SetInteractable(bool can);

private:
    friend class Component;
    friend class Lifecycle;
    friend class Scene;
    friend class SceneReader;
    friend class Input;
    friend class Layouter;
    friend class Painter;

    static Object& StandIn();

    Component& Adopt(const ComponentKind& kind);
    Object* ParentOrTop() const; // the parent; for a root, the object that holds all roots
    Object* ChildNamed(std::string_view wanted) const;
    void ListChildren(std::vector<Object*>& list) const;
    void Insert(std::unique_ptr<Object> child, std::size_t place);
    std::unique_ptr<Object> Detach();
    std::unique_ptr<Object> Copy() const;

    Object* parent = nullptr;
    std::vector<std::unique_ptr<Object>> children;
    std::vector<std::unique_ptr<Component>> components;
    std::unique_ptr<Layout> layoutData;
    Rect rect;
    Point offset;
    float scale = 1;
    float alpha = 1;
    bool shown = true;
    bool destroyed = false;
};
