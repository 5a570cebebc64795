#pragma once
#include "engine/Geometry.h"
#include "engine/painting/Pixels.h"

// A colour while it is mixed; its parts go from 0 to 1.
struct Tone {
    float red = 0, green = 0, blue = 0;

    static Tone Of(Color color) { return Tone{1.f * color.red, 1.f * color.green, 1.f * color.blue} * (1.f / 255); }
    Tone operator+(Tone other) const { return {red + other.red, green + other.green, blue + other.blue}; }
    Tone operator*(float times) const { return {red * times, green * times, blue * times}; }
    // This tone with another one laid over it. The amount goes from 0, which changes nothing, to 1, which covers it.
    Tone Washed(Tone over, float amount) const {
        amount = amount < 0 ? 0 : amount > 1 ? 1 : amount;
        return *this * (1 - amount) + over * amount;
    }
    Tone Turned(float degrees) const; // around the colour wheel
};

// What a land is painted on. It keeps finer steps of colour than a screen has: after many washes, coarser ones would
// show.
class Silk {
public:
    Silk(int width, int height) : pixels(width, height) {}

    int Width() const { return pixels.width; }
    int Height() const { return pixels.height; }
    Tone At(int x, int y) const {
        std::uint32_t bits = pixels.At(x, y);
        return Tone{static_cast<float>(bits >> 20), static_cast<float>(bits >> 10 & Steps),
                    static_cast<float>(bits & Steps)} *
               (1.f / Steps);
    }
    void Set(int x, int y, Tone tone) {
        pixels.At(x, y) = Step(tone.red) << 20 | Step(tone.green) << 10 | Step(tone.blue);
    }

    // A straight touch of the brush, in pixels. Its half width goes from `first` to `last`, and swells by `belly`.
    struct Touch {
        Point from, to;
        float first, last, belly = 0;
    };
    void Dab(const Touch& touch, Tone tone, float amount);
    // Adds light that fades with the distance.
    void Glow(Point middle, float reach, Tone tone);

    // Returns the picture, its corners rounded with that radius.
    Pixels Finish(float corner) &&;

private:
    static constexpr std::uint32_t Steps = 1023;
    static std::uint32_t Step(float part) {
        return part <= 0 ? 0 : part >= 1 ? Steps : static_cast<std::uint32_t>(part * Steps + 0.5f);
    }
    template <class Paint>
    void Around(Point a, Point b, float reach, Paint paint);

    Pixels pixels;
};
