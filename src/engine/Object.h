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

    // A path such as "Role/State/EquipmentItem0", from this object down. Hidden objects are found too. None when missing.
    Object* Find(std::string_view path);
    // The same for what the scene must have. A missing one is reported once, and a stand-in is returned that nobody
    // sees, so that the rest of the panel goes on working.
    Object& At(std::string_view path);
    std::string Path() const; // from its root

    Object* Parent() const;                 // the next one up that has a name
    bool Within(const Object& other) const; // it is that one, or somewhere below it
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
    // A copy with everything below it, beside itself when no parent is given. What code added to its listeners stays
    // with the original.
    Object& Clone(Object* parent = nullptr);
    void Destroy(); // gone from the tree at once, its memory after this frame
    void DestroyChildren();
    bool Alive() const { return !destroyed; }

    void Show(bool shown = true);
    void Hide() { Show(false); }
    bool Shown() const { return shown; } // its own switch
    bool Visible() const;                // and that of everything above it
    void KeepAcrossScenes();

    // Where it stands, in units of the 540-wide canvas: the place the layout gave it, moved by the offset.
    Rect Place() const;
    Point Offset() const { return offset; }
    void SetOffset(Point moved);
    float Scale() const { return scale; } // around its middle
    void SetScale(float size);
    float Alpha() const { return alpha; }
    void SetAlpha(float opacity);
    Layout& layout() { return *place; }
    void LayoutChanged(); // sizes or contents changed; laid out anew before the next picture
    void LookChanged();   // only drawn anew

    // The component of that class on this object, or none.
    template <class C>
    C* Get() const {
        for (const auto& component : components)
            if (C* found = dynamic_cast<C*>(component.get()))
                return found;
        return nullptr;
    }
    // The first one on this object or below it, hidden ones included.
    template <class C>
    C* GetBelow() const {
        if (C* own = Get<C>())
            return own;
        for (const auto& child : children)
            if (C* found = child->template GetBelow<C>())
                return found;
        return nullptr;
    }
    // The first one on this object or above it.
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

    // Short ways to the controls on this object or the first below it.
    void SetText(std::string text);
    std::string Text() const;
    void SetSprite(std::string_view path);
    void SetFill(float part);
    void OnClick(std::function<void()> action);    // beside what it does already
    void SetOnClick(std::function<void()> action); // in place of that: for what is filled again and again
    void SetInteractable(bool can);

private:
    friend class Component;
    friend class Moments;
    friend class Scene;
    friend class SceneReader;
    friend class Input;
    friend class Layouter;
    friend class Painter;

    static Object& StandIn();

    Component& Adopt(const ComponentKind& kind);
    Object* Family() const; // that its index counts in: its parent, or what the roots hang on
    Object* ChildNamed(std::string_view wanted) const;
    void ListChildren(std::vector<Object*>& list) const;
    void Insert(std::unique_ptr<Object> child, std::size_t place);
    std::unique_ptr<Object> Detach();
    std::unique_ptr<Object> Copy() const;

    Object* parent = nullptr;
    std::vector<std::unique_ptr<Object>> children;
    std::vector<std::unique_ptr<Component>> components;
    std::unique_ptr<Layout> place;
    Rect rect;
    Point offset;
    float scale = 1;
    float alpha = 1;
    bool shown = true;
    bool destroyed = false;
};
