#pragma once
#include "challenges/Wishes.h"
#include "engine/Component.h"

// The city's house 神龙: the seven balls in a ring, the show that calls the dragon, and its wishes.
class Dragon : public Component {
public:
    void Start() override;
    void Shown() override;

private:
    Task CallDragon();
    Task Circle();
    void OpenDragShop();
    void Choose(const dragon::Wish& wish);

    // Puts the stage back to how it is before a show.
    void ResetStage();
    void PlaceBalls(double turns);
    void ShowCounts();
    Object& Ball(std::size_t index);
};
