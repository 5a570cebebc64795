/*
 * Paints a landscape from back to front onto one silk: sky, distant ridges, water, near ridges,
 * foreground, and last a darkening. Painting's constructor picks the view for the cut, varies the
 * tones and places the focal point `disc`, around which clouds, birds, valley and pagoda are laid
 * out. The steps wash new tones over what is already on the silk, so their order shapes the
 * picture. Chance comes from the seed and a running count of draws, so that the same landscape
 * comes out the same again.
 */
#include "engine/painting/Landscape.h"
#include "engine/painting/Noise.h"
#include <algorithm>
#include <cmath>

// All lengths are in units of a landscape that is 1920 high and endlessly wide.

namespace {

struct Ridge {
    float foot, height;
    float swell;        // the width of one of its gentle waves
    float distance;     // 0 is ink, 1 the sky
    float depth;        // how far below its line it fades
    float strength;     // how well it covers
    float spacing;      // of its peaks
    float narrow, wide; // their half widths
};
// Ordered from the farthest to the nearest. The index serves as nearness in the painting below and
// picks the ridges that get trees, huts, a pagoda or a place behind the water, so a row can't be
// added or moved alone.
constexpr Ridge Ridges[] = {{830, 300, 420, .62f, 250, .50f, 120, 26, 70},
                            {930, 430, 360, .50f, 290, .72f, 135, 34, 90},
                            {1080, 470, 420, .36f, 320, .88f, 154, 44, 120},
                            {1290, 470, 520, .20f, 360, .96f, 216, 60, 170},
                            {1570, 420, 700, .06f, 420, 1.0f, 270, 90, 240}};
constexpr int RidgeCount = std::size(Ridges), BehindWater = 2;
constexpr float Shore = 915;
constexpr Tone Ink{.027f, .047f, .059f}, Lamp{1, .72f, .36f};

// The slice of the landscape that a cut shows. Views is indexed by the value of Cut, so its rows
// must keep the order of that enum.
struct View {
    float top, bottom;
    float glow;              // of the sky above the peaks
    float darkFrom, darkAll; // where it begins to darken and is darkest, as parts of the height
    float valley;            // how far the peaks give way to the moon
    float detail;            // how many times larger small things are
    float broad;             // how many times broader the peaks are
};
constexpr View Views[] = {{0, 1920, 0, .62f, .98f, 0, 1, 1},
                          {170, 1330, .30f, .60f, .98f, .45f, 1.5f, 1.2f},
                          {330, 1010, .42f, .70f, 1.6f, .5f, 2.1f, 1.9f}};

float Clamped(float value) {
    return std::clamp(value, 0.f, 1.f);
}

// Much like exp(-x) and exp(-x²), at a fraction of their cost.
float Fading(float x) {
    // At x = 1 this gives 1 / 2.75 = .364, where exp(-1) is .368. It is meant for x from 0 up:
    // near -1.3 the divisor is zero.
    return 1 / (1 + x * (1 + x * (.5f + x * .25f)));
}
float Bell(float x) {
    return Fading(x * x);
}

class Painting {
public:
    explicit Painting(const Landscape& land)
        : sky(land.sky), cut(land.cut), view(Views[static_cast<int>(land.cut)]), seed(land.seed),
          silk(land.width, land.height), unit(static_cast<float>(land.height) / (view.bottom - view.top)),
          breadth(static_cast<float>(land.width) / unit) {
        // The same turn goes to these tones and to the disc. `sky` is a copy, so the landscape's
        // own stays as it was.
        float turn = RandomBetween(-sky.wander, sky.wander);
        for (Tone* tone : {&sky.top, &sky.middle, &sky.light})
            *tone = tone->Turned(turn);
        if (sky.disc)
            sky.disc = sky.disc->Turned(turn);
        shift = RandomBetween(0, 8);
        disc = DiscPlace();
    }

    // Gives the silk away, so it can be called only on a Painting that is about to go, and once.
    Silk Paint() && {
        PaintSky();
        if (sky.roof)
            PaintRoof();
        for (int index = 0; index < RidgeCount; index++) {
            // With water the order is ridge 0, ridge 1, water, ridge 4: the water mirrors only
            // what is there when it is painted. Ridges 2 and 3 are left out, and with them the
            // pagoda and the huts.
            if (sky.water && index == BehindWater)
                PaintWater();
            if (!sky.water || index < BehindWater || index == RidgeCount - 1)
                PaintRidge(index);
        }
        if (sky.bamboo)
            PaintBamboo();
        if (sky.motes)
            PaintMotes();
        Quieten();
        return std::move(silk);
    }

private:
    using Line = std::vector<float>; // the y of an outline at each column of pixels: the higher, the smaller

    // Each call uses up the next number of the seed's sequence, so a call added, dropped or moved
    // changes what the later ones return. Several calls in one braced list run from left to right,
    // an order that plain function arguments lack.
    float RandomBetween(float from, float to) { return from + (to - from) * noise::Chance(seed, draws++); }
    // How many of a thing there are, given their number for the width of a page.
    int CountFor(float count) const { return static_cast<int>(count * breadth / 1080 / view.detail); }
    float X(int column) const { return (static_cast<float>(column) + .5f) / unit; }
    float Y(int row) const { return view.top + (static_cast<float>(row) + .5f) / unit; }
    // The result may equal the height, as loops use it as their end. With a top of 0 and half a
    // pixel per unit, y = 915 gives row 457.
    int Row(float y) const { return std::clamp(static_cast<int>((y - view.top) * unit), 0, silk.Height()); }
    float YAt(const Line& line, float x) const {
        // Beyond either side the line goes on level, at the height of its last column.
        return line[static_cast<std::size_t>(std::clamp(static_cast<int>(x * unit), 0, silk.Width() - 1))];
    }
    Point OnSilk(Point at) const { return {at.x * unit, (at.y - view.top) * unit}; }
    void Dab(Silk::Touch touch, Tone tone, float amount = 1) {
        silk.Dab({OnSilk(touch.from), OnSilk(touch.to), touch.first * unit, touch.last * unit, touch.belly * unit},
                 tone, amount);
    }
    void Glow(Point at, float reach, Tone tone) { silk.Glow(OnSilk(at), reach * unit, tone); }

    // The place of the moon or sun: on a stage between the two who fight, in a strip far from its name.
    Point DiscPlace() {
        if (cut == Landscape::Cut::Stage)
            return {breadth * RandomBetween(.47f, .53f), RandomBetween(450, 500)};
        if (cut == Landscape::Cut::Strip)
            return {breadth * RandomBetween(.78f, .9f), RandomBetween(510, 570)};
        return {breadth * sky.discAt.x, sky.discAt.y};
    }

    // ---- the sky

    void PaintSky() {
        for (int row = 0; row < silk.Height(); row++) {
            float y = Y(row), down = y / 1920;
            // `down` counts from the top of the landscape, not of the picture, so a cut gets its
            // own part of the same gradient. At y = 432, .225 / .45 puts the tone halfway from top
            // to middle.
            Tone plain = down < .45f ? sky.top.Washed(sky.middle, down / .45f)
                                     : sky.middle.Washed(sky.ground, (down - .45f) / .55f);
            plain = plain.Washed(sky.light, view.glow * Bell((y - 760) / 330));
            for (int column = 0; column < silk.Width(); column++)
                silk.Set(column, row, plain);
        }
        for (int star = CountFor(sky.stars); star > 0; star--) {
            Point at{RandomBetween(0, breadth), RandomBetween(view.top, 620)};
            float size = RandomBetween(.8f, 2) * view.detail;
            // Stars above y = 380 keep their full strength; at 620, the lowest, a fifth is left.
            Dab({at, at, size, size}, {.9f, .93f, .95f}, RandomBetween(.2f, .8f) * Clamped((680 - at.y) / 300));
        }
        if (sky.disc)
            PaintDisc();
        if (sky.lightning)
            PaintLightning(disc.x);
        if (!sky.roof)
            PaintClouds();
        PaintBirds();
    }

    void PaintDisc() {
        float radius = sky.discSize * std::sqrt(view.detail);
        Glow(disc, 620 + 2 * radius, *sky.disc * .15f);
        Glow(disc, 4 * radius, *sky.disc * .17f);
        for (int row = Row(disc.y - radius - 8); row < Row(disc.y + radius + 16); row++)
            for (int column = 0; column < silk.Width(); column++) {
                float x = X(column) - disc.x, y = Y(row) - disc.y;
                // The distance inside the rim in pixels, plus a half, is the coverage: 1 from half
                // a pixel within, .5 on the rim, 0 from half a pixel outside.
                float inside = Clamped((radius - std::hypot(x, y)) * unit + .5f);
                Tone face = *sky.disc * (.72f + .34f * noise::Field(x / radius + shift, y / radius));
                silk.Set(column, row, silk.At(column, row).Washed(face, inside * .92f));
            }
    }

    void PaintClouds() {
        float height = cut == Landscape::Cut::Page ? 470 : disc.y + 40;
        for (int row = Row(height - 200); row < Row(height + 200); row++) {
            float band = Bell((Y(row) - height) / 70) * (.2f + view.glow);
            for (int column = 0; column < silk.Width(); column++) {
                float drift = Clamped((noise::Field(X(column) / 520 + shift, Y(row) / 46) - .46f) * 3.2f);
                silk.Set(column, row, silk.At(column, row).Washed(sky.light * 1.1f, drift * band));
            }
        }
    }

    void PaintBirds() {
        Point at{disc.x - RandomBetween(60, 150) * view.detail, disc.y + RandomBetween(0, 30)};
        for (int bird = 0; bird < static_cast<int>(sky.birds); bird++) {
            float span = RandomBetween(8, 13) * view.detail;
            for (float side : {-1.f, 1.f})
                Dab({at, {at.x + side * span, at.y - span * RandomBetween(.2f, .7f)}, span * .11f, 0, span * .07f}, Ink,
                    .8f);
            at = {at.x + RandomBetween(18, 42) * view.detail, at.y + RandomBetween(-26, 14) * view.detail};
        }
    }

    void PaintLightning(float x) {
        Glow({x, 480}, 700, sky.light * .4f);
        for (Point at{x, view.top}; at.y < 900;) {
            Point next{at.x + RandomBetween(-46, 46), at.y + RandomBetween(25, 70)};
            float half = (1000 - at.y) / 330 * view.detail;
            Glow(next, 110, sky.light * .16f);
            Dab({at, next, half, half * .9f}, {.92f, .92f, 1}, .9f);
            if (RandomBetween(0, 1) < .4f)
                Dab({next, {next.x + RandomBetween(-120, 120), next.y + RandomBetween(40, 90)}, half * .5f, 0},
                    {.85f, .85f, 1}, .6f);
            at = next;
        }
    }

    // Rock in place of the sky, with stalactites.
    void PaintRoof() {
        Glow({disc.x, 700}, 900, sky.light * .35f);
        for (int layer = 0; layer < 3; layer++) {
            auto near = static_cast<float>(layer);
            std::uint32_t layerSeed = seed + 700 + 40 * static_cast<std::uint32_t>(layer);
            for (int column = 0; column < silk.Width(); column++) {
                float x = X(column), drip = noise::Line(layerSeed, x / (34 + 16 * near), 3, .35f);
                // The fourth power keeps long stalactites rare: a drip of .5 adds 27 units, one of
                // .9 adds 282. Each later layer starts from a higher edge and is nearer to ink.
                float end = view.top + (view.bottom - view.top) * (.1f - .045f * near) +
                            110 * noise::Line(layerSeed + 9, x / 400, 3) + 430 * drip * drip * drip * drip;
                for (int row = 0; row < Row(end + 8); row++) {
                    float grain = noise::Field(x / 22 + near, Y(row) / 200) * Fading(std::abs(end - Y(row)) / 160);
                    Tone rock = Ink.Washed(sky.light, (.2f - .09f * near) + .2f * grain);
                    silk.Set(column, row, silk.At(column, row).Washed(rock, Clamped((end - Y(row)) * unit) * .92f));
                }
            }
        }
    }

    // ---- the ridges

    // The height of the peaks at x, from 0 on the plain to 1 on the highest.
    float Peaks(const Ridge& ridge, std::uint32_t ridgeSeed, float x) const {
        float spacing = ridge.spacing * sky.broad * view.broad, highest = 0;
        int here = static_cast<int>(std::floor(x / spacing));
        // Looks four peaks to either side, because a broad one can reach over its neighbours.
        for (int peak = here - 4; peak <= here + 4; peak++) {
            // The numbers depend on the peak and not on the column, so each column sees the same
            // peak in the same shape. A peak has eight numbers and uses five; a ninth would be the
            // first of the next peak.
            auto any = [&, draw = 0](float from, float to) mutable {
                return from + (to - from) * noise::Chance(ridgeSeed, peak * 8 + draw++);
            };
            float away = x - (static_cast<float>(peak) + any(.1f, .9f)) * spacing;
            // At a distance of `half` the pillar stands at 1 / (1 + 1), half its height, whatever
            // the exponent.
            float half = any(ridge.narrow, ridge.wide) * sky.broad * view.broad, height = any(.27f, 1);
            // Steep sides and a rounded top; broad mountains come to a point instead.
            float pillar = 1 / (1 + std::pow(std::abs(away) / half, any(2.6f, 4.2f) / std::clamp(sky.broad, 1.f, 2.f)));
            float shoulder = .55f / (1 + std::pow(std::abs(away - any(-1.3f, 1.3f) * half) / (half * 1.5f), 2.4f));
            highest = std::max(highest, height * std::max(pillar, shoulder));
        }
        return highest;
    }

    Line LineOf(const Ridge& ridge, std::uint32_t ridgeSeed) const {
        Line line;
        for (int column = 0; column < silk.Width(); column++) {
            float x = X(column);
            float peaks = Peaks(ridge, ridgeSeed + 5,
                                x + (noise::Line(ridgeSeed + 31, x / 120, 3) - .5f) * 70 * std::min(sky.rough, 1.f));
            // Lowers the peaks around the disc: with a valley of .45 they keep .55 of their height
            // right below it.
            peaks *= sky.tall * (1 - view.valley * Bell((x - disc.x) / 260));
            float rough = (noise::Line(ridgeSeed + 9, x / 64, 6, .6f) - .5f) * sky.rough;
            // Heights are subtracted because y grows downwards. For the first ridge, with peaks at
            // 1, a swell of .5 and no roughness, the line is at 830 - 300 * (.07 + .9) = 539.
            line.push_back(ridge.foot -
                           ridge.height * (.14f * noise::Line(ridgeSeed, x / ridge.swell, 2) + .9f * peaks) -
                           rough * (26 + 58 * peaks));
        }
        return line;
    }

    // Averages five spans around x, 8 to 48 units wide and 140 together, so that small jags count
    // for little. A line that sinks by half a unit per unit sums to 70, which gives .5; positive
    // means falling to the right.
    float SlopeAt(const Line& line, float x) const {
        float rise = 0;
        for (float step : {4.f, 9.f, 14.f, 19.f, 24.f})
            rise += YAt(line, x + step) - YAt(line, x - step);
        return std::clamp(rise / 140, -.9f, .9f);
    }

    void PaintRidge(int index) {
        const Ridge& ridge = Ridges[index];
        auto near = static_cast<float>(index);
        std::uint32_t ridgeSeed = seed * 1000 + static_cast<std::uint32_t>(index) * 111;
        Line line = LineOf(ridge, ridgeSeed), slopes, edges, mists;
        for (int column = 0; column < silk.Width(); column++) {
            slopes.push_back(SlopeAt(line, X(column)));
            float step = YAt(line, X(column + 1)) - YAt(line, X(column - 1));
            // How fast the coverage grows below the line. Where the line is level it is full one
            // pixel down; where it drops three pixels per column it takes about 3.2, which smooths
            // steep edges.
            edges.push_back(1 / std::hypot(1 / unit, step / 2));
            mists.push_back(ridge.foot - 40 + (noise::Line(ridgeSeed + 70, X(column) / 500, 2) - .5f) * 120);
        }
        Tone rock = Ink.Washed(sky.top.Washed(sky.light, view.glow * .4f), ridge.distance);
        Tone lit = sky.light * (1 - .13f * near), mist = sky.light * (.88f * (1 - .15f * near));
        Adorn(index, line, rock.Washed(Ink, .35f));

        // Far below a ridge's foot the nearer ridges hide it.
        int last = index + 2 < RidgeCount && !sky.water ? Row(Ridges[index + 2].foot + 100) : silk.Height();
        for (int row = Row(std::ranges::min(line)); row < last; row++)
            for (int column = 0; column < silk.Width(); column++) {
                auto at = static_cast<std::size_t>(column);
                float x = X(column), y = Y(row), down = y - line[at], slope = slopes[at];
                // Leaves what is behind untouched and keeps negative values out of Fading.
                if (down <= 0)
                    continue;
                float inside = Clamped(down * edges[at]), fade = Fading(down / ridge.depth);
                // The brush runs down the sides.
                float lean = x - std::min(down, 300.f) * slope * .6f;
                float strokes =
                    Clamped((noise::Field(lean / (17 * view.detail) + near, down / 170 + shift) - .36f) * 2.6f);
                // Pulls the strokes towards an even .5 as the roughness goes from 1 to 0.
                strokes = .5f + (strokes - .5f) * Clamped(sky.rough);
                // Light comes from the left: a slope of -.9, rising to the right, gets a factor of
                // .95 and one of .9 only .05. `pale` adds a rim of light just below the line.
                float light = strokes * (.5f - .5f * slope) * (.30f - .035f * near) +
                              sky.pale * Fading(down / 110) * (.5f - .3f * slope) * (.5f + .7f * strokes);
                float shade = Fading(down / 16) * .35f * (1 - sky.pale) + fade * (1 - strokes) * .16f;
                float drift = Clamped((noise::Field(x / 520 + shift + near, y / 90) - .3f) * 2.1f);
                // The mist thins out faster above its middle than below, and is washed on last so
                // that it veils light and shade alike.
                float haze = Bell((y - mists[at]) / (y < mists[at] ? 120 : 260)) * (.35f + .65f * drift);
                silk.Set(column, row,
                         silk.At(column, row)
                             .Washed(rock, inside * ridge.strength * (.52f + .48f * fade))
                             .Washed(lit, inside * fade * light)
                             .Washed(Ink, inside * shade * ridge.strength)
                             .Washed(mist, inside * haze * (.62f - .11f * near)));
            }
        // Painted after the ridge and so in front of it, unlike the trees and the pagoda.
        if (sky.huts && (index == 2 || index == 3))
            PaintHuts(line, rock.Washed(Ink, .6f), (13 + 3 * near) * view.detail);
    }

    // Mirrors all that is above the shore, broken by waves.
    void PaintWater() {
        int shore = Row(Shore);
        for (int row = shore; row < silk.Height(); row++) {
            float down = Y(row) - Shore, wave = 5 + down * .035f;
            // The rows read lie above the shore, where this loop doesn't write, unless the picture
            // is only a row or two high. Eight rows below the shore it looks ten rows further up
            // than at the shore, so the reflection is shortened.
            int mirrored = std::clamp(shore - 1 - (row - shore) * 5 / 4, 0, silk.Height() - 1);
            for (int column = 0; column < silk.Width(); column++) {
                float ripple = noise::Field(X(column) / (26 * wave) + shift, down / wave) - .5f;
                int aside =
                    std::clamp(column + static_cast<int>(ripple * (30 + down * .5f) * unit), 0, silk.Width() - 1);
                // The path of light under the disc widens as it comes nearer. Without a disc it is
                // 0, so the fallback tone below has no weight.
                float path = sky.disc ? Bell((X(column) - disc.x) / (50 + down * .3f)) : 0;
                silk.Set(column, row,
                         silk.At(aside, mirrored)
                             .Washed(sky.middle, .25f + down / 900)
                             .Washed(sky.light, Fading(down / 14) * .4f + Clamped(ripple * 3 - .25f) * .25f)
                             .Washed(sky.disc.value_or(sky.light), path * Clamped(ripple * 5) * .7f));
            }
        }
    }

    // ---- trees and buildings

    // Paints the trees and the pagoda on a ridge, before the ridge itself, which then covers their feet.
    void Adorn(int index, const Line& line, Tone tone) {
        auto near = static_cast<float>(index);
        // The farthest ridge gets no trees. Those that fall outside a grove or on a steep side are
        // dropped, so CountFor gives the most there can be.
        for (int tree = sky.pines && index > 0 ? CountFor(46) : 0; tree > 0; tree--) {
            float x = RandomBetween(0, breadth), size = RandomBetween(13, 24) * (.6f + .42f * near) * view.detail;
            bool inGrove = noise::Line(seed + static_cast<std::uint32_t>(index), x / 130, 1) > .45f;
            if (inGrove && std::abs(SlopeAt(line, x)) < .8f)
                PaintPine({x, YAt(line, x) + size * .15f}, size, tone, Ridges[index].strength);
        }
        if (sky.pagoda && index == 2) {
            // On the highest peak that isn't behind a fighter or a name.
            float best = disc.x, reach = cut == Landscape::Cut::Stage ? 210 : 330;
            // The smaller y is the higher place. If the range is empty, the pagoda stays at
            // disc.x.
            for (float x = disc.x - reach; x < std::min(disc.x + reach, breadth - 60); x += 6)
                best = YAt(line, x) < YAt(line, best) ? x : best;
            PaintPagoda({best, YAt(line, best) + 14}, 27 * view.detail, tone);
        }
    }

    void PaintPine(Point foot, float size, Tone tone, float amount) {
        constexpr int tiers = 5;
        Dab({foot, {foot.x, foot.y - size}, size * .045f, size * .01f}, tone, amount);
        for (int tier = 0; tier < tiers; tier++) {
            float up = static_cast<float>(tier) / tiers, y = foot.y - size * (.36f + .68f * up);
            for (float side : {-1.f, 1.f}) {
                float reach = size * (.36f - .3f * up) * RandomBetween(.75f, 1.2f);
                Dab({{foot.x, y}, {foot.x + side * reach, y + size * .13f}, size * .05f, 0, size * .02f}, tone, amount);
            }
        }
    }

    // One storey: its wall, a roof whose ends turn up, and a light within.
    void PaintStorey(Point floor, float half, float height, Tone tone) {
        float eaves = floor.y - height * .62f;
        // Nine strokes side by side; the .51 keeps rounding in x from losing the last one, at half
        // * .5.
        for (float x = -half * .5f; x <= half * .51f; x += half / 8)
            Dab({{floor.x + x, floor.y + height * .3f}, {floor.x + x, eaves}, half * .12f, half * .12f}, tone);
        for (float side : {-1.f, 1.f}) {
            Point bend{floor.x + side * half * .72f, eaves};
            Dab({{floor.x, floor.y - height * .88f}, bend, height * .17f, height * .09f}, tone);
            Dab({bend, {floor.x + side * half * 1.16f, eaves - height * .12f}, height * .09f, 0}, tone);
        }
        Point window{floor.x, floor.y - height * .2f};
        Dab({window, {window.x, window.y - height * .12f}, half * .09f, half * .09f}, Lamp, .85f);
        Glow(window, half * 1.8f, Lamp * .13f);
    }

    void PaintPagoda(Point foot, float half, Tone tone) {
        for (int storey = 0; storey < 5; storey++, half *= .87f) {
            PaintStorey(foot, half, half * .95f, tone);
            // The next floor lies a little above the roof ridge below it, at .88 of `half` against
            // .836, and its wall begins below that floor, which closes the gap.
            foot.y -= half * .88f;
        }
        Dab({foot, {foot.x, foot.y - half * 1.5f}, half * .14f, 0}, tone);
    }

    void PaintHuts(const Line& line, Tone tone, float half) {
        for (float x = RandomBetween(0, 100); x < breadth; x += half * RandomBetween(2, 6))
            if (std::abs(SlopeAt(line, x)) < .3f)
                PaintStorey({x, YAt(line, x) + half * .2f}, half * RandomBetween(.85f, 1.15f), half * .95f, tone);
    }

    // Paints bamboo in the foreground, at the sides.
    void PaintBamboo() {
        for (int stalk = 0; stalk < 14; stalk++) {
            float in = RandomBetween(0, 1), near = static_cast<float>(stalk) / 13, half = (3 + 5 * near) * view.detail;
            // -1 is the right side and 1 the left, and moving by `side` leads inwards. A strip has
            // bamboo only on the right, away from the side that Quieten darkens.
            float side = stalk % 2 == 0 || cut == Landscape::Cut::Strip ? -1 : 1,
                  lean = side * RandomBetween(-.03f, .1f);
            Tone tone = sky.middle.Washed(Ink, near);
            Point at{(side < 0 ? breadth : 0) + side * in * in * breadth * .2f, view.bottom + RandomBetween(0, 100)};
            for (float joint = RandomBetween(120, 160); at.y > view.top; half *= .95f) {
                Point next{at.x + lean * joint, at.y - joint};
                Dab({at, {next.x, next.y + half * 2.2f}, half, half, -half * .15f}, tone, .9f);
                at = next;
                if (at.y < view.top + (view.bottom - view.top) * .5f && RandomBetween(0, 1) < .55f)
                    PaintLeaves(at, RandomBetween(0, 1) < .7f ? side : -side, tone);
            }
        }
    }

    void PaintLeaves(Point joint, float side, Tone tone) {
        Point tip{joint.x + side * RandomBetween(30, 90) * view.detail, joint.y - RandomBetween(10, 50)};
        Dab({joint, tip, 1.4f * view.detail, .6f * view.detail}, tone, .9f);
        // The leaves fan out from about level to 1.7, just past straight down, since the sine is
        // added to a y that grows downwards.
        for (float angle = RandomBetween(-.4f, .1f); angle < 1.7f; angle += RandomBetween(.4f, .7f)) {
            float length = RandomBetween(44, 74) * view.detail;
            Dab({tip,
                 {tip.x + side * length * std::cos(angle), tip.y + length * std::sin(angle)},
                 0,
                 0,
                 length * .075f},
                tone, .9f);
        }
    }

    void PaintMotes() {
        for (int mote = CountFor(46); mote > 0; mote--) {
            Point at{RandomBetween(0, breadth), RandomBetween(view.top + 120, 1250)};
            float size = RandomBetween(1, 2.8f) * view.detail, strength = RandomBetween(.25f, .8f);
            // The glow goes first, so that the mote is drawn on top of it. Needs sky.motes to be
            // set, which Paint checks.
            Glow(at, size * 9, *sky.motes * (.16f * strength));
            Dab({at, {at.x + size * .6f, at.y - size * .6f}, size, size * .6f}, *sky.motes, strength);
        }
    }

    // Darkens the picture where the texts and the buttons are.
    void Quieten() {
        for (int row = 0; row < silk.Height(); row++) {
            float down = static_cast<float>(row) / static_cast<float>(silk.Height());
            // Runs from 0 at darkFrom to .86 at darkAll. A darkAll of 1.6 lies beyond the picture:
            // with a darkFrom of .7 the lowest row gets about (1 - .7) / .9 * .86 = .29.
            float dark = Clamped((down - view.darkFrom) / (view.darkAll - view.darkFrom)) * .86f;
            if (cut == Landscape::Cut::Stage)
                dark += Bell(down / .11f) * .45f;
            for (int column = 0; column < silk.Width(); column++) {
                float left = cut == Landscape::Cut::Strip ? Bell(X(column) / breadth / .56f) * .92f : 0;
                silk.Set(column, row, silk.At(column, row).Washed(sky.ground, dark).Washed(sky.ground * 1.5f, left));
            }
        }
    }

    Sky sky;
    Landscape::Cut cut;
    View view;
    std::uint32_t seed;
    Silk silk;
    // The constructor initialises members in the order of their declaration, and `unit` is
    // computed from `view` and `breadth` from `unit`, so these must stay in this order.
    float unit, breadth; // pixels per unit; units from side to side
    int draws = 0;
    float shift = 0; // of the clouds and the grain
    Point disc;      // the picture's focal point, whether there is a moon or not
};

}

Landscape::Cut Landscape::CutFor(float width, float height) {
    constexpr float highestStrip = 110, highestStage = 480;
    // The first match counts: 400 by 100 is a strip, 100 by 100 a stage as it isn't wider than
    // high, and whatever is higher than 480 a page.
    return height <= highestStrip && width > height ? Cut::Strip : height <= highestStage ? Cut::Stage : Cut::Page;
}

Pixels Landscape::Paint() const {
    return Painting(*this).Paint().Finish(corner);
}
