#pragma once
#include "engine/painting/Album.h"
#include "engine/painting/Landscape.h"
#include <future>

// Draws the sprites "Land/sky" and "Land/sky/seed". They are painted beside the game and kept; no picture waits for
// one. It fades in over what lies behind it.
class Lands {
public:
    explicit Lands(Paper& paper) : paper(paper) {}

    static bool Is(std::string_view sprite) { return sprite.starts_with(Folder); }

    // Before a picture: takes in what has been painted meanwhile.
    void Begin();
    // It is painted for its frame; only while something is pressed does its place differ from that.
    struct Frame {
        Landscape::Cut cut;
        int width, height;
        float corner;
    };
    void Draw(std::string_view sprite, Frame frame, SDL_Rect place, float alpha);
    bool AllThere(std::string_view sprite, Frame frame);
    // After a picture: has what it missed painted, and keeps so many pixels of the rest.
    void Finish(std::size_t room);

    // A land is being painted or fades in.
    bool Coming() const { return painting.valid() || fading; }
    // Waits for those being painted, which then are there at once. False when there were none.
    bool Await();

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
