#pragma once
#include "engine/painting/Album.h"
#include "engine/painting/Landscape.h"
#include <future>

// Draws the sprites "Land/sky" and "Land/sky/seed". They are painted on another thread and kept. No frame waits for
// one: it fades in over what lies behind it.
class Lands {
public:
    explicit Lands(Paper& paper) : paper(paper) {}

    static bool IsLand(std::string_view sprite) { return sprite.starts_with(Folder); }

    // Before a picture: takes in what has been painted meanwhile.
    void Begin();
    // The size and shape for which a land is painted. The place where it is drawn differs from them only while its
    // object is pressed.
    struct Frame {
        Landscape::Cut cut;
        int width, height;
        float corner;
    };
    void Draw(std::string_view sprite, Frame frame, SDL_Rect place, float alpha);
    bool HasFadedIn(std::string_view sprite, Frame frame);
    // After a picture: has the missing lands painted, and keeps `room` pixels of the others.
    void Finish(std::size_t room);

    // Whether a land is being painted or is fading in.
    bool IsChanging() const { return painting.valid() || fading; }
    // Waits for the lands that are being painted, which then appear without fading in. Returns false when there were
    // none.
    bool Await();

    bool still = false; // none fades in

private:
    static constexpr std::string_view Folder = "Land/";
    struct Order {
        std::string name;
        Landscape land;
        Pixels pixels = {};
    };
    static std::string NameOf(std::string_view sprite, Frame frame);
    void TakeIn(double made);
    void Put(const Album::Picture& picture, SDL_Rect place, int corner, float alpha);

    Paper& paper;
    Album album;
    std::vector<Order> missed;
    std::future<std::vector<Order>> painting;
    bool fading = false;
};
