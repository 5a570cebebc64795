/*
 * Draws a picture by redrawing just the places that differ from the last one. Begin sets the size,
 * Put lists stamps from the bottom to the top without drawing them, and Finish compares the list
 * with that of the last picture, redraws the differing places and keeps the list for the next
 * time. This needs the last picture's pixels: a software renderer still has them in its output,
 * and for others they are held in the texture `kept`.
 */
#include "engine/painting/Paper.h"
#include <SDL_image.h>
#include <algorithm>
#include <bit>
#include <cmath>
#include <unordered_map>

namespace {

constexpr int JoinDistance = 12; // pixels; places closer than that are drawn as one

Texture Owned(SDL_Texture* texture) {
    return texture ? Texture(texture, SDL_DestroyTexture) : nullptr;
}

std::uint64_t HashWith(std::uint64_t mark, std::uint64_t with) {
    mark = (mark ^ with) * 0x9e3779b97f4a7c15ull;
    return mark ^ mark >> 29;
}

std::uint64_t HashWith(std::uint64_t mark, const SDL_Rect& place) {
    for (int figure : {place.x, place.y, place.w, place.h})
        mark = HashWith(mark, static_cast<std::uint32_t>(figure));
    return mark;
}

bool Covers(const SDL_Rect& outer, const SDL_Rect& inner) {
    return outer.x <= inner.x && outer.y <= inner.y && outer.x + outer.w >= inner.x + inner.w &&
           outer.y + outer.h >= inner.y + inner.h;
}

void Join(std::vector<SDL_Rect>& places, SDL_Rect place) {
    auto isNear = [&](const SDL_Rect& other) {
        return other.x < place.x + place.w + JoinDistance && place.x < other.x + other.w + JoinDistance &&
               other.y < place.y + place.h + JoinDistance && place.y < other.y + other.h + JoinDistance;
    };
    // Searches again after each union, because the grown place may now be near others. So the
    // places in the list stay apart, and no pixel is redrawn twice. Places at 0 to 10 and 20 to 30
    // become 0 to 30, which then also takes in one at 40.
    for (auto other = std::ranges::find_if(places, isNear); other != places.end();
         other = std::ranges::find_if(places, isNear)) {
        SDL_UnionRect(&place, &*other, &place);
        places.erase(other);
    }
    places.push_back(place);
}

bool InMemory(SDL_Renderer* renderer) {
    SDL_RendererInfo info;
    return SDL_GetRendererInfo(renderer, &info) == 0 && info.flags & SDL_RENDERER_SOFTWARE;
}

}

SDL_Rect Paper::Rounded(Rect place) {
    // Rounds the edges and not the size, so that neighbours still meet: a place from 0.4 to 1.6
    // becomes 0 to 2, and one that starts at 1.6 starts at 2.
    int x = static_cast<int>(std::lround(place.x)), y = static_cast<int>(std::lround(place.y));
    return {x, y, static_cast<int>(std::lround(place.x + place.width)) - x,
            static_cast<int>(std::lround(place.y + place.height)) - y};
}

Texture Paper::Make(int width, int height) {
    return Owned(SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, width, height));
}

Texture Paper::Make(const Pixels& pixels) {
    Texture texture = Make(pixels.width, pixels.height);
    if (texture)
        SDL_UpdateTexture(texture.get(), nullptr, pixels.all.data(), pixels.width * 4);
    return texture;
}

Texture Paper::Load(const char* file) {
    return Owned(IMG_LoadTexture(renderer, file));
}

void Paper::Begin(int width, int height) {
    // A new size makes the kept pixels useless, so the texture is made anew and the last picture
    // forgotten.
    if (width != whole.w || height != whole.h) {
        whole = {0, 0, width, height};
        if (!InMemory(renderer))
            kept =
                Owned(SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, width, height));
        Forget();
    }
    clip = whole;
}

bool Paper::Put(Stamp stamp) {
    SDL_Rect seen;
    if (stamp.tint.alpha == 0 || !SDL_IntersectRect(&stamp.to, &clip, &seen))
        return false;
    stamp.opaque &= stamp.tint.alpha == 255;
    // An opaque stamp over the whole window makes all earlier ones needless. The result tells the
    // caller that they are gone.
    bool hidesAll = stamp.opaque && Covers(seen, whole);
    if (hidesAll)
        stamps.clear();
    // The hash stands for all that decides the pixels. A texture counts by its address, so its
    // content must not change between pictures. It is read before the stamp is moved away.
    std::uint64_t mark = HashWith(std::bit_cast<std::uintptr_t>(stamp.texture.get()), stamp.from);
    mark = HashWith(HashWith(HashWith(mark, stamp.to), seen), std::bit_cast<std::uint32_t>(stamp.tint));
    stamps.push_back({std::move(stamp), seen, mark});
    return hidesAll;
}

// The places that may differ from the last picture. Stamps that both lists have in the same order give the same pixels.
std::vector<SDL_Rect> Paper::Differences() const {
    if (before.empty())
        return {whole};
    // Walks both lists at once. From A B C to A X C, X is unknown and its place is added; C is
    // found further on, and passing to it adds the place of B. A stamp found behind `next` has
    // changed its order and counts as new.
    auto [first, firstBefore] = std::ranges::mismatch(stamps, before, {}, &Listed::hash, &Listed::hash);
    std::unordered_map<std::uint64_t, std::vector<Listed>::const_iterator> known;
    for (auto old = firstBefore; old != before.end(); ++old)
        known.emplace(old->hash, old);

    std::vector<SDL_Rect> places;
    auto next = firstBefore;
    auto passTo = [&](auto end) {
        for (; next != end; ++next)
            Join(places, next->seen);
    };
    for (auto stamp = first; stamp != stamps.end(); ++stamp)
        if (auto same = known.find(stamp->hash); same != known.end() && same->second >= next) {
            passTo(same->second);
            ++next;
        } else {
            Join(places, stamp->seen);
        }
    passTo(before.end());
    return places;
}

bool Paper::Finish() {
    std::vector<SDL_Rect> places = Differences();
    if (!places.empty()) {
        if (kept)
            SDL_SetRenderTarget(renderer, kept.get());
        else if (!InMemory(renderer))
            places = {whole};
        for (SDL_Rect place : places)
            Redraw(place);
        if (kept) {
            SDL_SetRenderTarget(renderer, nullptr);
            SDL_RenderCopy(renderer, kept.get(), nullptr, nullptr);
        }
    }
    // This list becomes the one to compare with, even when nothing was drawn.
    std::swap(stamps, before);
    stamps.clear();
    return !places.empty();
}

void Paper::Redraw(SDL_Rect place) {
    std::size_t lowest = stamps.size();
    // Looks from the top for an opaque stamp that covers the place, as nothing below it can be
    // seen. Without one, drawing starts at the bottom.
    while (lowest > 0 && !(stamps[--lowest].opaque && Covers(stamps[lowest].seen, place))) {
    }
    for (std::size_t i = lowest; i < stamps.size(); i++)
        if (SDL_Rect part; SDL_IntersectRect(&stamps[i].seen, &place, &part))
            Draw(stamps[i], part);
}

void Paper::Draw(const Listed& stamp, SDL_Rect part) {
    SDL_BlendMode blend = stamp.opaque ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND;
    auto [red, green, blue, alpha] = stamp.tint;
    SDL_Texture* texture = stamp.texture.get();
    if (!texture) {
        SDL_SetRenderDrawBlendMode(renderer, blend);
        SDL_SetRenderDrawColor(renderer, red, green, blue, alpha);
        SDL_RenderFillRect(renderer, &part);
        return;
    }
    SDL_SetTextureBlendMode(texture, blend);
    SDL_SetTextureColorMod(texture, red, green, blue);
    SDL_SetTextureAlphaMod(texture, alpha);
    // SDL rounds when it clips what it stretches, and a single row or column then vanishes.
    const SDL_Rect &from = stamp.from, &to = stamp.to;
    // Unstretched or a single pixel thick, the source can be cut exactly. For a stamp at x = 10
    // and a part at x = 30, the cut starts 20 pixels into the source.
    if ((from.w == to.w || from.w == 1) && (from.h == to.h || from.h == 1)) {
        SDL_Rect cut{from.x + (from.w > 1 ? part.x - to.x : 0), from.y + (from.h > 1 ? part.y - to.y : 0),
                     std::min(from.w, part.w), std::min(from.h, part.h)};
        SDL_RenderCopy(renderer, texture, &cut, &part);
        return;
    }
    // Stretched in full and clipped to the part; the clip is lifted afterwards, or it would cut
    // the next stamps.
    SDL_RenderSetClipRect(renderer, &part);
    SDL_RenderCopy(renderer, texture, &from, &to);
    SDL_RenderSetClipRect(renderer, nullptr);
}
