#pragma once
#include "engine/painting/Silk.h"
#include <optional>
#include <string_view>

// A kind of land, as resources/skies.xml describes it.
struct Sky {
    Tone top, middle, ground, light;
    float wander = 8; // degrees by which a seed may turn the hue

    std::optional<Tone> disc; // a moon or a low sun
    Point discAt{0.74f, 300}; // on a page: part of the width, and units of the ridges below its top
    float discSize = 52;
    float stars = 0, birds = 0;
    std::optional<Tone> motes; // snow, sparks, fireflies

    float tall = 1, broad = 1, rough = 1; // how tall, broad and rough the peaks are
    float pale = 0;                       // how much light lies on the peaks
    bool roof = false, water = false;
    bool pines = false, bamboo = false, huts = false, pagoda = false, lightning = false;

    // Finds a sky by its name in the file, or returns null.
    static const Sky* Find(std::string_view name);
};
