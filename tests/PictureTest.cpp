/*
 * Paints small scenes into a memory surface with SDL's software renderer and reads the pixels back
 * to check colours, clipping, fading and how much gets redrawn. A test hangs objects on the
 * fixture's canvas, paints, changes something and paints again. The fixture's Paint goes through
 * PaintAtRest and flushes, while a direct call to the painter also returns whether that frame drew
 * something. Pixels should be read after a flush, because SDL may still hold drawing commands in
 * its queue.
 */
#include "engine/Clock.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Scene.h"
#include "engine/painting/Painter.h"
#include <SDL.h>
#include <cstring>
#include <gtest/gtest.h>
#include <thread>

namespace {

// Draws into memory, where a test can look at the colours.
struct PictureTest : testing::Test {
    static constexpr int Width = 540, Height = 960;

    PictureTest() { Layouter::SetElementAndStyles(canvas, "stack", ""); }
    // The order matters: the painter was built on the renderer and the renderer draws into the
    // surface, so they go in reverse. Without the explicit reset the painter would outlive both,
    // since members are destroyed after this body.
    ~PictureTest() override {
        Scene::Close();
        painter.reset();
        SDL_DestroyRenderer(renderer);
        SDL_FreeSurface(surface);
    }

    // Anchoring at the top left makes the place count from the parent's corner, so for children of
    // the canvas it equals pixel coordinates. The size is set after the style, so the test's
    // numbers apply.
    Object& Add(Object& parent, const char* element, const char* style, Rect place) {
        Object& object = parent.Create("");
        Layouter::SetElementAndStyles(object, element, style);
        Layouter::Set(object, "anchor", "top left");
        Layouter::Set(object, Measure::Width, place.width);
        Layouter::Set(object, Measure::Height, place.height);
        object.SetOffset({place.x, place.y});
        return object;
    }

    void Paint() {
        painter->PaintAtRest(canvas);
        SDL_RenderFlush(renderer);
    }
    // ARGB8888 keeps red in bits 16 to 23, green in 8 to 15 and blue in 0 to 7. Alpha is reported
    // as 255 whatever the surface holds, so comparisons look at the colour alone. Coordinates
    // aren't checked and must lie within the surface.
    Color At(int x, int y) const {
        Uint32 pixel = 0;
        std::memcpy(&pixel, static_cast<Uint8*>(surface->pixels) + y * surface->pitch + x * 4, 4);
        return {static_cast<Uint8>(pixel >> 16), static_cast<Uint8>(pixel >> 8), static_cast<Uint8>(pixel), 255};
    }
    // Copies the surface as one run, which needs rows without padding: 540 pixels of 4 bytes make
    // a pitch of 2160.
    std::vector<Uint32> All() const {
        SDL_RenderFlush(renderer);
        auto* pixels = static_cast<const Uint32*>(surface->pixels);
        return {pixels, pixels + Width * Height};
    }
    // How many pixels of the place are lighter than `value`.
    int CountLighter(Rect place, int value) const {
        // Green stands in for lightness, so pure red counts as dark however bright it is. The
        // right and bottom edges are exclusive: a place at x 100 with width 200 covers columns 100
        // to 299.
        int count = 0;
        for (int y = static_cast<int>(place.y); y < static_cast<int>(place.y + place.height); y++)
            for (int x = static_cast<int>(place.x); x < static_cast<int>(place.x + place.width); x++)
                count += At(x, y).green > value;
        return count;
    }

    Object& canvas = Scene::Create("Canvas");
    // Members are initialised in the order of declaration, so surface, renderer and painter must
    // stay in this sequence.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, Width, Height, 32, SDL_PIXELFORMAT_ARGB8888);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    std::unique_ptr<Painter> painter = std::make_unique<Painter>(renderer);
};

// Covers x 100 to 299 and y 400 to 441, so row 421 runs through the middle.
constexpr Rect Where{100, 400, 200, 42};

}

TEST_F(PictureTest, AButtonShowsItsColourItsTextAndItsStates) {
    Object& object = Add(canvas, "button", "action", Where);
    auto& button = object.Add<Button>();
    Paint();
    // The first point lies ten pixels left of the button, the second ten pixels inside it and
    // clear of the centred letters.
    Color ground = At(90, 421), plain = At(110, 421);
    EXPECT_GT(plain.red, 2 * plain.green); // cinnabar
    EXPECT_LT(ground.red, 40);
    EXPECT_LT(At(101, 401).red, 80); // the corner is round
    EXPECT_EQ(CountLighter({150, 405, 100, 32}, 150), 0);

    object.Add<Text>().Set("离开");
    Paint();
    int letters = CountLighter({150, 405, 100, 32}, 150);
    EXPECT_GT(letters, 100);
    EXPECT_EQ(CountLighter({102, 405, 60, 32}, 150), 0); // in the middle

    // Both the face and the letters must dim: the red falls below three quarters, and hardly a
    // letter pixel stays above 150.
    button.SetInteractable(false);
    Paint();
    EXPECT_LT(At(110, 421).red, plain.red * 3 / 4);
    EXPECT_LT(CountLighter({150, 405, 100, 32}, 150), letters / 4);

    object.Hide();
    Paint();
    EXPECT_LT(At(110, 421).red, 40);
}

TEST_F(PictureTest, ATextsOwnColourWinsOverItsStyles) {
    auto& text = Add(canvas, "text", "worth", Where).Add<Text>();
    text.Set("金币");
    Paint();
    EXPECT_GT(CountLighter(Where, 150), 0);
    // Pure red has no green, so the letters drop out of the count if this colour is used and stay
    // in it if the style's still is.
    text.SetColor({255, 0, 0});
    Paint();
    EXPECT_EQ(CountLighter(Where, 150), 0);
}

TEST_F(PictureTest, ScrolledContentsStayInsideTheirView) {
    Object& view = Add(canvas, "scroll", "", {100, 400, 200, 100});
    view.Add<ScrollView>();
    Object& light = view.Create("");
    Layouter::SetElementAndStyles(light, "stack", "seal-red");
    Layouter::Set(light, "height", "500");
    Paint();
    // The contents are 500 high in a view of 100, so after scrolling by 130 they reach past both
    // edges. Rows 395 and 505, five pixels outside, would turn red without clipping.
    Layouter::Scroll(view, 130);
    Paint();
    EXPECT_GT(At(200, 450).red, 100);
    for (int y : {395, 505})
        EXPECT_LT(At(200, y).red, 40) << y;
}

TEST_F(PictureTest, ABarIsFilledAsFarAsItsValue) {
    auto& bar = Add(canvas, "bar", "bar-enemy", {100, 400, 200, 14}).Add<Image>();
    for (float value : {0.f, 0.02f, 0.25f, 0.8f, 1.f}) {
        bar.SetFill(value);
        Paint();
        int filled = 0;
        // Leaves out the outermost column at either end, so 198 remain. A value of 0.25 should
        // fill 49.5 of them, give or take 2.
        for (int x = 101; x < 299; x++)
            filled += At(x, 407).red > 120;
        EXPECT_NEAR(static_cast<float>(filled), value * 198, 2) << value;
    }
}

TEST_F(PictureTest, AFrameWithoutAChangeDrawsNothing) {
    Object& object = Add(canvas, "text", "", Where);
    auto& text = object.Add<Text>();
    text.Set("一");
    EXPECT_TRUE(painter->Paint(canvas));
    EXPECT_FALSE(painter->Paint(canvas));
    text.Set("一");
    EXPECT_FALSE(painter->Paint(canvas));
    // The changes build on one another. Hiding comes before showing so that both alter the
    // picture, and the colour and style follow while the text is visible again. One change must
    // cost exactly one drawn frame.
    for (auto change : std::vector<std::function<void()>>{[&] { text.Set("二"); }, [&] { object.SetAlpha(0.5f); },
                                                          [&] { object.Hide(); }, [&] { object.Show(); },
                                                          [&] {
                                                              text.SetColor({1, 2, 3});
                                                          },
                                                          [&] { Layouter::SetStyles(object, "title"); }}) {
        change();
        EXPECT_TRUE(painter->Paint(canvas));
        EXPECT_FALSE(painter->Paint(canvas));
    }
}

// Only what differs is drawn, and nothing of the previous picture may stay behind.
TEST_F(PictureTest, APictureDrawnInPartsIsTheSameAsOneDrawnWhole) {
    Layouter::SetElementAndStyles(canvas, "stack", "ground");
    Object& card = Add(canvas, "stack", "card", {50, 300, 300, 200});
    // Overlaps the card in x 200 to 349 and y 400 to 499, and the stroke lies across both.
    // Redrawing a part therefore has to bring back several layers in the right order.
    Object& sheet = Add(canvas, "stack", "sheet", {200, 400, 200, 200});
    card.name = "card";
    sheet.name = "sheet";
    auto& text = Add(card, "text", "", {10, 90, 270, 60}).Add<Text>();
    auto& stroke = Add(canvas, "image", "", {150, 350, 200, 180}).Add<Image>();
    stroke.SetSprite("Ink/slash");
    Paint();
    const std::function<void()> changes[] = {[&] { text.Set("一剑光寒十九洲，云中有客踏雪而来"); },
                                             [&] { text.Set("一剑光寒"); },
                                             [&] { stroke.SetFill(0.4f); },
                                             [&] { card.ToFront(); },
                                             [&] {
                                                 // Both the place left behind and the new one have to
                                                 // be redrawn.
                                                 sheet.SetOffset({230, 380});
                                             },
                                             [&] { card.SetAlpha(0.5f); },
                                             [&] { sheet.Hide(); }};
    for (const auto& change : changes) {
        auto before = All();
        change();
        EXPECT_TRUE(painter->Paint(canvas));
        // Taken before the full paint below, which then serves as the reference. Comparing with
        // the earlier picture too rules out a change that drew nothing visible.
        auto inParts = All();
        Paint();
        EXPECT_TRUE(inParts != before && inParts == All()) << "change " << &change - changes;
    }
}

TEST_F(PictureTest, NothingIsDrawnBehindABlankScreen) {
    auto& text = Add(canvas, "text", "", Where).Add<Text>();
    auto& bar = Add(canvas, "image", "bar", {100, 500, 200, 10}).Add<Image>();
    // Spans x 100 to 439 over the full height, which covers the text and the bar but not the whole
    // canvas.
    auto& blank = Add(canvas, "stack", "veil", {100, 0, Width - 200, Height}).Add<Image>(); // wide, as in a wide window
    blank.SetSprite("UI/Blank");
    Paint();
    Clock::NextFrame(1); // it has appeared
    painter->Paint(canvas);
    text.Set("一");
    bar.SetFill(0.4f);
    EXPECT_FALSE(painter->Paint(canvas));
    EXPECT_FALSE(painter->MayDiffer());
    EXPECT_EQ(At(150, 421), Color{});
    blank.SetColor({1, 2, 3});
    EXPECT_TRUE(painter->Paint(canvas));
    EXPECT_EQ(At(150, 421), (Color{1, 2, 3}));
    blank.node.Hide();
    EXPECT_TRUE(painter->Paint(canvas));
    EXPECT_TRUE(painter->MayDiffer());
}

TEST_F(PictureTest, WhatDidNotChangeIsNotDrawnAgain) {
    auto& text = Add(canvas, "text", "card", Where).Add<Text>();
    Paint();
    SDL_Rect spot{10, 10, 4, 4};
    // A red mark put on the surface behind the painter's back, outside the text's place. It
    // survives as long as the painter redraws just the text, and goes once Forget makes it draw
    // everything.
    SDL_FillRect(surface, &spot, 0xffff0000);
    text.Set("一");
    EXPECT_TRUE(painter->Paint(canvas));
    SDL_RenderFlush(renderer);
    EXPECT_EQ(At(11, 11).red, 255);
    painter->Forget();
    painter->Paint(canvas);
    SDL_RenderFlush(renderer);
    EXPECT_LT(At(11, 11).red, 40);
}

TEST_F(PictureTest, NoPictureWaitsForALandAndEachPlaceHasItsOwn) {
    constexpr Rect stage{10, 100, 520, 300};
    auto& land = Add(canvas, "stack", "card", stage).Add<Image>();
    land.SetSprite("Land/desert/戈壁");
    painter->Paint(canvas);
    SDL_RenderFlush(renderer);
    EXPECT_EQ(CountLighter(stage, 100), 0);
    EXPECT_TRUE(painter->MayDiffer());
    // Spins until a frame is drawn, or until the painter no longer expects a difference, so it
    // can't hang on a picture that has settled.
    while (painter->MayDiffer() && !painter->Paint(canvas)) // until the land begins to fade in
        std::this_thread::yield();
    Paint();
    EXPECT_GT(CountLighter(stage, 100), 1000); // the sun
    EXPECT_EQ(At(10, 100), At(5, 100));        // the card's corner stays round
    auto first = All();
    land.SetSprite("Land/desert/流沙");
    Paint();
    EXPECT_TRUE(All() != first);
}

TEST_F(PictureTest, ALogShowsNoPartOfALine) {
    Object& view = Add(canvas, "scroll", "", {100, 400, 200, 100});
    view.Add<ScrollView>();
    Object& lines = view.Create("");
    Layouter::SetElementAndStyles(lines, "text", "label log");
    lines.Add<Text>().Set("国\n国\n国\n国\n国\n国\n国\n国\n国");
    Paint();
    // The counted area reaches 20 pixels above and below the view, so a line spilling out would be
    // noticed. All lines hold the same character, which makes the count proportional to the lines.
    int fiveLines = CountLighter({90, 380, 100, 140}, 150);
    Layouter::Scroll(view, 10);
    Paint();
    // Five lines in 100 pixels are 20 each. Scrolled by 10, the view cuts a line at both ends, and
    // with those two left out four whole ones remain.
    EXPECT_EQ(CountLighter({90, 380, 100, 140}, 150), fiveLines / 5 * 4);
}

TEST_F(PictureTest, TextLooksTheSameAfterMoreGlyphsThanAreKept) {
    Add(canvas, "text", "", Where).Add<Text>().Set("青石镇<color=red>外</color>");
    Paint();
    auto first = All();

    // Ends at y 380, above the first text, so the two never overlap and the final comparison is
    // fair.
    Object& passing = Add(canvas, "text", "", {0, 0, Width, 380});
    auto& text = passing.Add<Text>();
    text.Set("<size=80>云中剑客踏仙途，青石镇外风雷动，万里江湖藏龙虎</size>");
    for (std::uint8_t blue = 0; blue < 30; blue++) {
        text.SetColor({200, 200, blue});
        Paint();
        // The unary plus prints the blue value as a number instead of a character.
        ASSERT_GT(CountLighter({0, 0, Width, 380}, 150), 3000) << +blue;
    }
    passing.Hide();
    Paint();
    EXPECT_TRUE(All() == first);
}
