/*
 * Lays out a tree of objects in two steps: it measures how much room the contents want and how far
 * they can be squeezed, then hands out rectangles from the root down. Widths are measured before
 * heights, because the height of a text depends on the width it gets. Both results are kept in the
 * object's Layout until a change calls Forget on it and on the objects above it. Arrange starts
 * the second step, which passes over a branch whose size and contents are unchanged. Measuring and
 * placing must use the same helpers for widths, or a child would be placed with a height found for
 * another width.
 */
#include "engine/Layouter.h"
#include "engine/Controls.h"
#include "engine/painting/Painter.h"
#include <algorithm>
#include <numeric>

namespace {

// A scroll view is never squeezed to less than about two rows of a list.
constexpr float LeastScrollHeight = 96;

float Sum(const std::vector<float>& sizes) {
    return std::accumulate(sizes.begin(), sizes.end(), 0.f);
}

// Shares out the room of a row or column. The children that grow share what the others leave, in proportion to `grow`,
// but get no less than they want; when there is too little for all, each gives up the same part of what it can spare.
struct Share {
    // A child whose `grow` is 0 or less keeps the size it wants as long as there is room for all.
    float wanted, least, grow;
};
std::vector<float> ShareOut(const std::vector<Share>& shares, float room) {
    std::vector<float> sizes;
    for (const Share& s : shares)
        sizes.push_back(s.wanted);
    // Negative when the wanted sizes alone overflow the room.
    float left = room - Sum(sizes);
    if (left < 0) {
        float canGive = 0;
        for (const Share& s : shares)
            canGive += s.wanted - s.least;
        // Wanted 80 and 40, least 40 and 40, in a room of 100: 20 are missing and 40 can be given,
        // so the part is 0.5 and the sizes become 60 and 40. The part stops at 1, so nobody goes
        // below its least and the line may still be too long. With nothing to give it stays 0,
        // which also avoids a division by zero.
        float part = canGive > 0 ? std::min(1.f, -left / canGive) : 0;
        for (std::size_t i = 0; i < shares.size(); i++)
            sizes[i] -= (shares[i].wanted - shares[i].least) * part;
        return sizes;
    }
    // A child that needs more than its share gets what it needs, and the others share the rest.
    std::vector<bool> settled(shares.size());
    // Each repeat settles at least one more child, so the loop ends. Three children with `grow` 1
    // that want 150, 50 and 50 in a room of 300 would get 100 each. The first needs more and is
    // settled at 150, and in the next turn the others get 75 each.
    while (true) {
        float shared = room, grow = 0;
        for (std::size_t i = 0; i < shares.size(); i++) {
            settled[i] = settled[i] || shares[i].grow <= 0;
            if (settled[i])
                shared -= sizes[i];
            else
                grow += shares[i].grow;
        }
        // Nobody is left to grow, so the sizes stay as wanted and the rest of the room stays
        // empty. The check also keeps the divisions below from dividing by zero.
        if (grow <= 0)
            return sizes;
        bool again = false;
        for (std::size_t i = 0; i < shares.size(); i++)
            if (!settled[i] && shares[i].wanted > shared * shares[i].grow / grow)
                settled[i] = again = true;
        // Settling a child leaves less for the others, so their shares have to be worked out again
        // before they are used.
        if (again)
            continue;
        for (std::size_t i = 0; i < shares.size(); i++)
            if (!settled[i])
                sizes[i] = shared * shares[i].grow / grow;
        return sizes;
    }
}

float HorizontalPadding(const Layout& layout) {
    return layout[Measure::Left] + layout[Measure::Right];
}

float VerticalPadding(const Layout& layout) {
    return layout[Measure::Top] + layout[Measure::Bottom];
}

Flow FlowOf(const Layout& layout) {
    return static_cast<Flow>(layout[Measure::Flow]);
}

// The weight with which an object shares the room that is left: 0 for a fixed size, unless the object itself, not just
// its style, says `grow`.
float GrowthOf(const Layout& layout, Measure size) {
    // Fill takes part in the sharing even where no `grow` is given, with a weight of at least 1.
    if (layout[size] == Measures::Fill)
        return std::max(1.f, layout[Measure::Grow]);
    return layout[size] >= 0 && !layout.IsOwn(Measure::Grow) ? 0 : layout[Measure::Grow];
}

// The distance from the start of the room at which something of that size begins.
float AlignedOffset(Alignment alignment, float room, float size) {
    if (alignment == Alignment::Center)
        return (room - size) / 2;
    // Stretch begins at the start, like Start. The result is negative when a centred or
    // end-aligned thing is larger than the room.
    return alignment == Alignment::End ? room - size : 0;
}

}

void Layouter::SetElementAndStyles(Object& object, std::string_view element, std::string_view styles) {
    ApplyLook(object, Styles::Get(element, styles));
}

void Layouter::SetStyles(Object& object, std::string_view styles) {
    // The element stays as it is. Styles that are already applied cost no new layout.
    if (const Look& now = object.layoutData->look(); now.styles != styles)
        SetElementAndStyles(object, now.element, styles);
}

// Rebuilds the measures in force from the look, with the object's own measures laid over them, so
// that those survive a change of style.
void Layouter::ApplyLook(Object& object, const Look& look) {
    Layout& layout = *object.layoutData;
    const Look& before = *layout.appliedLook;
    layout.appliedLook = &look;
    layout.all = layout.appliedLook->measures;
    layout.all.TakeFrom(layout.own);
    // Letters are inherited, so another size or weight can alter the texts further down, and their
    // remembered sizes must go too.
    if (before.size != layout.appliedLook->size || before.bold != layout.appliedLook->bold)
        AllBelowChanged(object);
    // Needed even after AllBelowChanged, which marks nothing above the object.
    Changed(object);
}

// Goes down the tree only. Hidden children are included, so they hold no outdated sizes when they
// are shown later.
void Layouter::AllBelowChanged(Object& object) {
    object.layoutData->Forget();
    for (const auto& child : object.children)
        AllBelowChanged(*child);
}

// Works from the root down to the object, so that the nearest look has the last word.
Letters Layouter::LettersOf(const Object& object) {
    Letters letters;
    if (object.parent)
        letters = LettersOf(*object.parent);
    letters.TakeFrom(object.layoutData->look());
    return letters;
}

bool Layouter::Set(Object& object, std::string_view attribute, std::string_view value) {
    if (!object.layoutData->own.Read(attribute, value))
        return false;
    // Applying the same look again brings the new own measure into the measures in force and marks
    // the object.
    ApplyLook(object, object.layoutData->look());
    return true;
}

void Layouter::Set(Object& object, Measure measure, float value) {
    Layout& layout = *object.layoutData;
    // Recorded even if the style gives the same value, so that the object keeps it when its style
    // changes.
    layout.own.Set(measure, value);
    if (layout.all.Has(measure) && layout.all[measure] == value)
        return;
    layout.all.Set(measure, value);
    Changed(object);
}

// Needs no new layout, since Place subtracts the scrolled distance from the children's positions.
// The limit is the range that the last layout found.
void Layouter::Scroll(Object& object, float scrolled) {
    Layout& layout = *object.layoutData;
    layout.scrolled = std::clamp(scrolled, 0.f, layout.scrollRange);
    Painter::Changed();
}

void Layouter::Changed(Object& changed) {
    Painter::Changed();
    // Everything above a marked object is marked already, unless that one is hidden; then showing it marks them.
    for (Object* object = &changed; object; object = object->parent) {
        // The object itself is always made to forget, even if it was marked before, because a
        // measurement may have filled in its sizes since then.
        object->layoutData->Forget();
        if (object->parent && object->parent->layoutData->changed)
            return;
    }
}

// Places are kept relative to the object above, so that moving or scrolling a page costs one number.
Rect Layouter::Place(const Object& wanted) {
    // Starts in the object's own coordinates and turns them into those of the object above at each
    // step.
    Rect place{0, 0, wanted.rect.width, wanted.rect.height};
    for (const Object* object = &wanted; object; object = object->parent) {
        Point middle{object->rect.width / 2, object->rect.height / 2};
        // Scaling keeps the middle where it is: at scale 0.5 the left edge of an object 100 wide
        // moves from 0 to 50 + (0 - 50) * 0.5 = 25. It has to come before the object's own
        // position is added, or the position would be scaled as well.
        place.x = middle.x + (place.x - middle.x) * object->scale + object->rect.x + object->offset.x;
        place.y = middle.y + (place.y - middle.y) * object->scale + object->rect.y + object->offset.y;
        place.width *= object->scale;
        place.height *= object->scale;
        // Scrolling moves the contents inside the object above, so it is subtracted before that
        // object's own scale is applied in the next turn.
        if (object->parent)
            place.y -= object->parent->layoutData->scrolled;
    }
    return place;
}

// The root takes the whole canvas, whatever its own measures say.
void Layouter::Arrange(Object& root, Size canvas) {
    PlaceAt(root, {0, 0, canvas.width, canvas.height});
}

// Measuring and placing both take their children from here, so hidden and destroyed ones leave
// neither room nor a gap.
std::vector<Object*> Layouter::ShownChildren(Object& object) {
    std::vector<Object*> shown;
    for (const auto& child : object.children)
        if (child->shown && !child->destroyed)
            shown.push_back(child.get());
    return shown;
}

// Independent of the room on offer, so a single result can be kept until Forget is called.
Layouter::Room Layouter::Width(Object& object) {
    Layout& layout = *object.layoutData;
    if (layout.widthKnown)
        return layout.width;
    if (float given = layout[Measure::Width]; given >= 0) {
        // A given width already includes the padding and cannot be squeezed. Negative values are
        // the special ones and lead to measuring the contents.
        layout.width = {given, given};
    } else {
        layout.width = ContentWidth(object);
        layout.width.wanted += HorizontalPadding(layout);
        layout.width.least += HorizontalPadding(layout);
    }
    layout.widthKnown = true;
    return layout.width;
}

// Leaves out the padding, which Width adds. An object's own text and its children share the same
// space, so the wider of the two counts.
Layouter::Room Layouter::ContentWidth(Object& object) {
    const Layout& layout = *object.layoutData;
    auto children = ShownChildren(object);
    Room room;
    if (auto* text = object.Get<Text>()) {
        room.wanted = text->WantedWidth();
        room.least = text->LeastWidth();
    }
    Room line;
    for (Object* child : children) {
        Room width = Width(*child);
        // In a row the children stand side by side and add up. In the other flows the widest one
        // decides.
        if (FlowOf(layout) == Flow::Row) {
            line.wanted += width.wanted;
            line.least += width.least;
        } else {
            line.wanted = std::max(line.wanted, width.wanted);
            line.least = std::max(line.least, width.least);
        }
    }
    if (FlowOf(layout) == Flow::Grid) {
        // All cells are as wide as the widest child: 40 in 3 columns with a gap of 10 gives 40 * 3
        // + 2 * 10 = 140.
        line.wanted *= layout[Measure::Columns];
        line.least *= layout[Measure::Columns];
    }
    float between = FlowOf(layout) == Flow::Row    ? static_cast<float>(children.size()) - 1
                    : FlowOf(layout) == Flow::Grid ? layout[Measure::Columns] - 1
                                                   : 0;
    // Without children a row would count -1 gaps, hence the lower limit.
    float gaps = std::max(0.f, between) * layout[Measure::Gap];
    return {std::max(room.wanted, line.wanted + gaps), std::max(room.least, line.least + gaps)};
}

// Remembers the answer for the latest width only; asking for another width measures the contents
// again.
Layouter::Room Layouter::Height(Object& object, float width) {
    Layout& layout = *object.layoutData;
    if (layout.heightKnownFor == width)
        return layout.height;
    float given = layout[Measure::Height];
    if (given == Measures::Square)
        given = width;
    // A height given for this object alone, or a square, is kept even if the contents need more. A
    // height from a style is only a lower limit: 40 with contents of 60 becomes 60.
    bool exactly = given >= 0 && (layout.IsOwn(Measure::Height) || layout[Measure::Height] == Measures::Square);
    if (exactly) {
        layout.height = {given, given};
    } else {
        // The contents get the width without the padding, while the answer is remembered for the
        // full width.
        layout.height = ContentHeight(object, width - HorizontalPadding(layout));
        layout.height.wanted += VerticalPadding(layout);
        layout.height.least += VerticalPadding(layout);
        // A style's height is enough for a line of text; what holds more gets more.
        layout.height = {std::max(layout.height.wanted, given), std::max(layout.height.least, given)};
        if (FlowOf(layout) == Flow::Scroll)
            layout.height.least = std::min(layout.height.wanted, LeastScrollHeight);
    }
    layout.heightKnownFor = width;
    return layout.height;
}

// Takes the width inside the padding and returns a height without padding.
Layouter::Room Layouter::ContentHeight(Object& object, float inside) {
    const Layout& layout = *object.layoutData;
    auto children = ShownChildren(object);
    Room own;
    if (auto* text = object.Get<Text>())
        own.wanted = own.least = text->HeightFor(inside);
    // Past this point there is at least one child, which the gap counts below and in RowWidths
    // rely on: they subtract 1 from an unsigned count.
    if (children.empty())
        return own;

    float gap = layout[Measure::Gap];
    Room sum;
    switch (FlowOf(layout)) {
    case Flow::Column:
    case Flow::Scroll:
        for (Object* child : children) {
            Room height = Height(*child, WidthInColumn(layout, *child, inside));
            sum.wanted += height.wanted + gap;
            sum.least += height.least + gap;
        }
        // The loop added a gap after the last child too.
        sum.wanted -= gap;
        sum.least -= gap;
        break;
    case Flow::Grid: {
        auto heights = CellsOf(layout, children, inside).heights;
        // Wanted and least are the same, so a grid does not give up height when a column runs
        // short.
        sum.wanted = sum.least = Sum(heights) + gap * static_cast<float>(heights.size() - 1);
        break;
    }
    case Flow::Row: {
        // The final widths are needed first, because a narrower text may need more lines.
        auto widths = RowWidths(children, inside, gap);
        for (std::size_t i = 0; i < children.size(); i++) {
            Room height = Height(*children[i], widths[i]);
            sum.wanted = std::max(sum.wanted, height.wanted);
            sum.least = std::max(sum.least, height.least);
        }
        break;
    }
    case Flow::Stack:
        for (Object* child : children) {
            Room height = Height(*child, WidthInStack(*child, inside));
            sum.wanted = std::max(sum.wanted, height.wanted);
            sum.least = std::max(sum.least, height.least);
        }
        break;
    }
    return {std::max(own.wanted, sum.wanted), std::max(own.least, sum.least)};
}

// A stretching column widens children without a fixed width. The others get what they want, up to
// the room there is.
float Layouter::WidthInColumn(const Layout& column, Object& child, float room) {
    float width = child.layout()[Measure::Width];
    bool stretches = column[Measure::Cross] == static_cast<float>(Alignment::Stretch) && width < 0;
    return stretches || width == Measures::Fill ? room : std::min(room, Width(child).wanted);
}

// A child without a fixed width covers the whole stack unless it has an anchor; then it keeps the
// width it wants, so that there is something to align.
float Layouter::WidthInStack(Object& child, float room) {
    float width = child.layout()[Measure::Width];
    bool fills = width == Measures::Fill || (width < 0 && !child.layout().Has(Measure::Anchor));
    return fills ? room : std::min(room, Width(child).wanted);
}

Layouter::Cells Layouter::CellsOf(const Layout& grid, const std::vector<Object*>& children, float room) {
    // At least one column, or the division and the remainder below would fail on 0.
    Cells cells{static_cast<std::size_t>(std::max(1.f, grid[Measure::Columns])), 0, {}};
    auto columns = static_cast<float>(cells.columns);
    // A room of 320 with 3 columns and a gap of 10 gives cells of (320 - 20) / 3 = 100.
    cells.width = (room - grid[Measure::Gap] * (columns - 1)) / columns;
    for (std::size_t i = 0; i < children.size(); i++) {
        if (i % cells.columns == 0)
            cells.heights.push_back(0);
        // The tallest child sets the height of its row.
        cells.heights.back() = std::max(cells.heights.back(), Height(*children[i], cells.width).wanted);
    }
    return cells;
}

// Expects at least one child. ContentHeight and PlaceLine both ask here, so a child is measured
// for the same width that it is placed with.
std::vector<float> Layouter::RowWidths(const std::vector<Object*>& children, float width, float gap) {
    std::vector<Share> shares;
    for (Object* child : children) {
        const Layout& layout = *child->layoutData;
        Room room = Width(*child);
        shares.push_back({room.wanted, room.least, GrowthOf(layout, Measure::Width)});
    }
    float room = width - gap * static_cast<float>(children.size() - 1);
    std::vector<float> widths = ShareOut(shares, room);
    // What grows is cut before it pushes the others out of the row: a name beside its number.
    for (std::size_t i = 0; i < widths.size(); i++)
        if (float excess = Sum(widths) - room; excess > 1 && shares[i].grow > 0 && widths[i] > excess)
            widths[i] -= excess;
    // If two children still need 150 and 80 in a room of 200, the excess is 30, and a growing
    // first child goes from 150 to 120, below its least. An excess of up to 1 is left alone, and a
    // child no wider than the excess is not cut.
    return widths;
}

void Layouter::PlaceAt(Object& object, Rect place) {
    Layout& layout = *object.layoutData;
    bool sameSize = object.rect.width == place.width && object.rect.height == place.height;
    // The new position is stored even if the contents are skipped below. They are placed relative
    // to this object and move along with it.
    object.rect = place;
    if (sameSize && !layout.changed)
        return;
    PlaceContents(object);
    // Cleared only after the contents are placed. Hidden children are not reached and stay marked.
    layout.changed = false;
}

void Layouter::PlaceContents(Object& object) {
    Layout& layout = *object.layoutData;
    // Starts at the padding rather than at the object's position, since children's places are
    // relative to the object.
    Rect inside{layout[Measure::Left], layout[Measure::Top], object.rect.width - HorizontalPadding(layout),
                object.rect.height - VerticalPadding(layout)};
    switch (FlowOf(layout)) {
    case Flow::Column:
        return PlaceLine(object, inside, false);
    case Flow::Row:
        return PlaceLine(object, inside, true);
    case Flow::Grid:
        return PlaceGrid(object, inside);
    case Flow::Stack:
        return PlaceStack(object, inside);
    case Flow::Scroll:
        break;
    }
    // A view at the end of a growing log stays at the end; any other stays at the line being read.
    bool atEnd = layout.scrollRange > 0 && layout.scrolled >= layout.scrollRange - 1;
    float contents = ContentHeight(object, inside.width).wanted;
    layout.scrollRange = std::max(0.f, contents - inside.height);
    layout.scrolled = atEnd ? layout.scrollRange : std::min(layout.scrolled, layout.scrollRange);
    // The line is as long as the contents, so they are not squeezed into the view. Short contents
    // get the full height of the view and can still grow or be aligned in it.
    PlaceLine(object, {inside.x, inside.y, inside.width, std::max(contents, inside.height)}, false);
}

// `sizes` run along the line and `sides` across it. A row finds its sizes first and a column its
// sides first, because in both cases the height follows from the width.
void Layouter::PlaceLine(Object& object, Rect inside, bool row) {
    const Layout& layout = *object.layoutData;
    auto children = ShownChildren(object);
    if (children.empty())
        return;
    float gap = layout[Measure::Gap];
    auto cross = static_cast<Alignment>(layout[Measure::Cross]);
    float room = row ? inside.width : inside.height;
    float side = row ? inside.height : inside.width;

    std::vector<float> sides, sizes;
    if (row) {
        sizes = RowWidths(children, room, gap);
        for (std::size_t i = 0; i < children.size(); i++) {
            const Layout& child = *children[i]->layoutData;
            // A square keeps its height even in a stretching row; otherwise it would no longer be
            // square.
            bool stretch =
                cross == Alignment::Stretch && child[Measure::Height] < 0 && child[Measure::Height] != Measures::Square;
            sides.push_back(stretch || child[Measure::Height] == Measures::Fill
                                ? side
                                : std::min(side, Height(*children[i], sizes[i]).wanted));
        }
    } else {
        std::vector<Share> shares;
        for (Object* child : children) {
            sides.push_back(WidthInColumn(layout, *child, side));
            Room height = Height(*child, sides.back());
            shares.push_back({height.wanted, height.least, GrowthOf(*child->layoutData, Measure::Height)});
        }
        sizes = ShareOut(shares, room - gap * static_cast<float>(children.size() - 1));
    }

    float used = Sum(sizes) + gap * static_cast<float>(children.size() - 1);
    // A line that is too long begins at the start and runs over the end, even when it is centred
    // or aligned to the end.
    float at = std::max(0.f, AlignedOffset(static_cast<Alignment>(layout[Measure::Align]), room, used));
    for (std::size_t i = 0; i < children.size(); i++) {
        // What is narrower than a stretching line is centred in it.
        float beside = AlignedOffset(cross == Alignment::Stretch ? Alignment::Center : cross, side, sides[i]);
        PlaceAt(*children[i], row ? Rect{inside.x + at, inside.y + beside, sizes[i], sides[i]}
                                  : Rect{inside.x + beside, inside.y + at, sides[i], sizes[i]});
        at += sizes[i] + gap;
    }
}

// Children take the full width and height of their cells, whatever they want themselves. Without
// children the loop does not run, so no check is needed.
void Layouter::PlaceGrid(Object& object, Rect inside) {
    const Layout& layout = *object.layoutData;
    auto children = ShownChildren(object);
    float gap = layout[Measure::Gap];
    auto [columns, width, heights] = CellsOf(layout, children, inside.width);
    float y = inside.y;
    for (std::size_t i = 0; i < children.size(); i++) {
        // With 3 columns, child 5 is in row 1 and column 2, both counted from 0.
        std::size_t row = i / columns, column = i % columns;
        if (row > 0 && column == 0)
            y += heights[row - 1] + gap;
        PlaceAt(*children[i], {inside.x + static_cast<float>(column) * (width + gap), y, width, heights[row]});
    }
}

// Places each child on its own in the same rectangle, so children can overlap.
void Layouter::PlaceStack(Object& object, Rect inside) {
    for (Object* child : ShownChildren(object)) {
        const Layout& layout = *child->layoutData;
        bool floats = layout.all.Has(Measure::Anchor);
        float width = WidthInStack(*child, inside.width);
        // Other children get the full height. An anchored child keeps the height it wants unless
        // that is Fill.
        bool ownHeight = layout[Measure::Height] >= 0 || layout[Measure::Height] == Measures::Square || floats;
        float height = ownHeight && layout[Measure::Height] != Measures::Fill
                           ? std::min(inside.height, Height(*child, width).wanted)
                           : inside.height;
        int edges = static_cast<int>(layout[Measure::Anchor]);
        auto along = [&](int start, int end) {
            // The start wins if both edges are set, and the middle is taken if neither is. AtRight
            // + AtBottom puts a child 50 wide in a stack 200 wide at 150, and its lower edge at
            // the bottom.
            return edges & start ? Alignment::Start : edges & end ? Alignment::End : Alignment::Center;
        };
        PlaceAt(*child, {inside.x + AlignedOffset(along(AtLeft, AtRight), inside.width, width),
                         inside.y + AlignedOffset(along(AtTop, AtBottom), inside.height, height), width, height});
    }
}
