/*
 * Keeps painted lands in an album and draws them with a short fade, while missing ones are painted
 * on a second thread. A picture goes through Begin, its Draw calls and Finish: Draw queues in
 * `missed` what the album lacks, Finish hands the queue to one task, and a later Begin or Await
 * makes textures of its pixels on the calling thread. One task runs at a time, and `painting`
 * stays valid until its result is taken in.
 */
#include "engine/painting/Lands.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr double FadeInSeconds = 0.22; // seconds
constexpr float Faintest = 0.02f;      // what isn't on the paper at all may be dropped from the album
constexpr double LongAgo = -1;

// A hash that is the same on every machine, which std::hash isn't.
std::uint32_t SeedOf(std::string_view text) {
    std::uint32_t seed = 2166136261u;
    for (char letter : text)
        seed = (seed ^ static_cast<std::uint8_t>(letter)) * 16777619u;
    return seed;
}

}

void Lands::Begin() {
    fading = false;
    if (painting.valid() && painting.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
        TakeIn(Clock::Real());
}

bool Lands::Await() {
    if (!painting.valid())
        return false;
    TakeIn(LongAgo);
    return true;
}

void Lands::TakeIn(double made) {
    // Taking the result leaves `painting` invalid, which is what lets Finish start the next task.
    for (Order& order : painting.get()) {
        const Landscape& land = order.land;
        // A picture already kept under this name, even at another size, is replaced without a new
        // fade.
        bool onlyResized = album.Find(order.name, land.width, land.height);
        album.Add({order.name, land.width, land.height, paper.Make(order.pixels), onlyResized ? LongAgo : made});
    }
}

std::string Lands::NameOf(std::string_view sprite, Frame frame) {
    return std::string(sprite) + ' ' + std::to_string(static_cast<int>(frame.cut));
}

bool Lands::HasFadedIn(std::string_view sprite, Frame frame) {
    const Album::Picture* picture = album.Find(NameOf(sprite, frame), frame.width, frame.height);
    return picture && (still || Clock::Real() - picture->made >= FadeInSeconds);
}

void Lands::Draw(std::string_view sprite, Frame frame, SDL_Rect place, float alpha) {
    // The sprite must pass IsLand first. Of "Land/dusk/7" this leaves "dusk/7": the sky is "dusk",
    // while the seed comes from the whole rest, so "dusk/8" is another land under the same sky.
    std::string_view rest = sprite.substr(Folder.size());
    const Sky* sky = Sky::Find(rest.substr(0, rest.find('/')));
    if (!sky)
        return Log::Error("skies.xml has no sky for " + std::string(sprite));
    if (frame.width <= 0 || frame.height <= 0)
        return;
    std::string name = NameOf(sprite, frame);
    const Album::Picture* picture = album.Find(name, frame.width, frame.height);
    bool ordered = std::ranges::find(missed, name, &Order::name) != missed.end();
    if (!ordered && (!picture || picture->width != frame.width || picture->height != frame.height))
        missed.push_back({name, {*sky, SeedOf(rest), frame.cut, frame.width, frame.height, frame.corner}});
    if (!picture || !picture->texture)
        return;
    float come = still ? 1 : static_cast<float>((Clock::Real() - picture->made) / FadeInSeconds);
    fading |= come < 1;
    Put(*picture, place, static_cast<int>(std::ceil(frame.corner)), alpha * std::clamp(come, Faintest, 1.f));
}

// Draws a land. Only the rows with its corners need blending.
void Lands::Put(const Album::Picture& picture, SDL_Rect place, int corner, float alpha) {
    Color tint{255, 255, 255, static_cast<std::uint8_t>(std::lround(alpha * 255))};
    if (place.w != picture.width || place.h != picture.height || 2 * corner >= place.h) {
        paper.Put({picture.texture, {0, 0, picture.width, picture.height}, place, tint});
        return;
    }
    // With a height of 100 and a corner of 12 the bands are rows 0 to 11, 12 to 87 and 88 to 99.
    auto rows = [&](int top, int count, bool opaque) {
        paper.Put({picture.texture, {0, top, place.w, count}, {place.x, place.y + top, place.w, count}, tint, opaque});
    };
    rows(0, corner, false);
    rows(corner, place.h - 2 * corner, true);
    rows(place.h - corner, corner, false);
}

// Lands that are missed while others are painted are asked for again by a later picture, if it still shows them.
void Lands::Finish(std::size_t room) {
    album.Trim(room);
    // The future of std::async waits in its destructor, so destroying a Lands blocks until a
    // running task ends.
    if (!missed.empty() && !painting.valid())
        painting = std::async(std::launch::async, [orders = std::move(missed)]() mutable {
            for (Order& order : orders)
                order.pixels = order.land.Paint();
            return std::move(orders);
        });
    // A moved-from vector has no guaranteed content, so this also makes it empty for the next
    // picture.
    missed.clear();
}
