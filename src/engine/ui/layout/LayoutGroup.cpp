/*
 * Works out how much space groups of child rects ask for and where each child goes, for lines,
 * grids and wrapped flows. `Measure` adds up the children's wishes and stores the result with
 * `SetWish`. A layout pass then enters through `PlaceAll`, which lets the group's `FindPlaces`
 * list a start and size per child, resizes those that the group sizes, and moves them. The
 * horizontal axis must be settled before the vertical one is measured, because grids and flows
 * derive their rows from the current width. The last places are kept per axis, so an unchanged
 * layout moves nothing.
 */
#include "engine/ui/layout/LayoutGroup.h"

#include <algorithm>
#include <cmath>

namespace tansy {

DERIVED_MEMBERS_OF(LineLayout, LayoutGroup, spacing_, sizesWidths_, sizesHeights_)

MEMBERS_OF(LayoutGroup, padding_, alignment_)

COMPONENT(HorizontalLayout)
COMPONENT(VerticalLayout)
COMPONENT(GridLayout)
DERIVED_MEMBERS_OF(GridLayout, LayoutGroup, cellSize_, spacing_)
COMPONENT(FlowLayout)
DERIVED_MEMBERS_OF(FlowLayout, LayoutGroup, spacing_)

namespace {

/// Returns the size that is reserved for a child that the group moves but does not resize.
SizeWish SizeKeptBy(const Rect& child, Axis axis) {
  // A size that is infinite or not a number would spoil the sums of the whole group, so such a
  // child gets an empty wish.
  const float size = child.Size()[static_cast<int>(axis)];
  return std::isfinite(size) ? SizeWish{size, size, 0} : SizeWish{};
}

}  // namespace

// --- What all groups do ----------------------------------------------------------

std::vector<Ref<Rect>> LayoutGroup::Members() const {
  std::vector<Ref<Rect>> members;
  for (const Node* child : GetNode().ChildList()) {
    const SceneObject& object = child->Object();
    const Ref<LayoutElement> element = object.Get<LayoutElement>();
    // A child is left out on its element's word only while that element is enabled; a disabled
    // element cannot make the group ignore it.
    if (object.ActiveSelf() && object.GetRect() && !(element && element->Enabled() && element->IsIgnored()))
      members.push_back(object.GetRect());
  }
  return members;
}

float LayoutGroup::PaddingAlong(Axis axis) const {
  return axis == Axis::Horizontal ? padding_.x + padding_.z : padding_.y + padding_.w;
}

// Padding wider than the rect gives 0, not a negative size. Without a rect, the size before
// padding counts as 0.
float LayoutGroup::InnerSize(Axis axis) const {
  const Ref<Rect> rect = GetRect();
  return std::max(0.0f, (rect ? rect->Size()[static_cast<int>(axis)] : 0) - PaddingAlong(axis));
}

float LayoutGroup::StartOf(Axis axis, float taken) const {
  // `alignment_.y` counts from below but starts count from the top, so it is turned round.
  // Example: inner width 300, `taken` 200, left padding 10 and alignment 0.5 give 10 + 100 * 0.5 =
  // 60. If `taken` exceeds the inner size, the free space is negative and the overflow is shared
  // out by the same fraction.
  const float before = axis == Axis::Horizontal ? alignment_.x : 1 - alignment_.y;
  return (axis == Axis::Horizontal ? padding_.x : padding_.w) + (InnerSize(axis) - taken) * before;
}

// A value that differs from the current count makes the check in `PlaceAll` fail, so the next pass
// on each axis moves the children.
void LayoutGroup::ForgetPlaces() { seenChildren_[0] = seenChildren_[1] = GetNode().ChildChanges() - 1; }

void LayoutGroup::PlaceAll(Axis axis) {
  const int i = static_cast<int>(axis);
  Places places;
  FindPlaces(axis, places);
  for (Place& place : places) {
    // Sizes are applied on every pass, even if the check below finds that no child has to move.
    if (place.isSized) Resize(*place.child, axis, place.size);
    // The pivot is part of the place because `MoveChild` depends on it: a changed pivot makes the
    // places differ and the child is moved again.
    place.pivot = place.child->Pivot()[i];
  }
  // Both conditions are needed: equal places alone would miss a change that only the child count
  // records. Returning here is also what leaves children alone that other code has moved.
  if (places == places_[i] && seenChildren_[i] == GetNode().ChildChanges()) return;
  for (const Place& place : places) MoveChild(place, axis);
  places_[i] = std::move(places);
  // Reads the count again after the moves, so that a change of it during the loop doesn't make the
  // next pass move everything once more.
  seenChildren_[i] = GetNode().ChildChanges();
}

void LayoutGroup::MoveChild(const Place& place, Axis axis) {
  // A place that isn't finite leaves the child where it is on this axis.
  if (!std::isfinite(place.start) || !std::isfinite(place.size)) return;
  const int i = static_cast<int>(axis);
  Rect& child = *place.child;
  // Starts count from the left or the top, and anchors count upwards, so the anchor is 0
  // horizontally and 1 vertically.
  const float edge = axis == Axis::Horizontal ? 0.0f : 1.0f;
  Vec2 min = child.AnchorMin(), max = child.AnchorMax(), position = child.AnchoredPos();
  if (min[i] != edge || max[i] != edge) {
    // New anchors change the size of a child that was stretched with its parent, so set its size again.
    min[i] = max[i] = edge;
    child.SetAnchors(min, max);
    child.SetSize(axis, place.size);
  }
  // The anchored position is that of the pivot, and y grows upwards. With start 10 and size 100, a
  // horizontal pivot of 0.5 gives 10 + 50 = 60, and a vertical pivot of 0.25 gives -10 - 75 = -85.
  position[i] = axis == Axis::Horizontal ? place.start + place.size * place.pivot
                                         : -place.start - place.size * (1 - place.pivot);
  child.SetAnchoredPos(position);
}

// Reads the places that `PlaceAll` stored, so it returns false before the first pass. It restores
// the position with the pivot of that pass, and the size only where the anchors had to be reset.
bool LayoutGroup::PutBack(Rect& child) const {
  bool has = false;
  for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
    for (const Place& place : places_[static_cast<int>(axis)])
      if (place.child == &child) {
        MoveChild(place, axis);
        has = true;
      }
  return has;
}

// --- Lines -------------------------------------------------------------------------

SizeWish LineLayout::WishOfChild(const Rect& child, Axis axis) const {
  if (SetsSize(axis)) return WishOf(child.Object(), axis);
  return SizeKeptBy(child, axis);
}

// Along the line, the children's wishes add up; across it, the largest one counts. Two children
// that prefer 50 and 70, with spacing 10 and padding 5 on both sides, make 120 + 10 + 10 = 140
// along the line.
void LineLayout::Measure(Axis axis) {
  SizeWish sum;
  const std::vector<Ref<Rect>> members = Members();
  for (const Ref<Rect>& child : members) {
    const SizeWish wish = WishOfChild(*child, axis);
    if (axis == line_) {
      sum = {sum.smallest + wish.smallest, sum.preferred + wish.preferred, sum.flexible + wish.flexible};
    } else {
      sum = {std::max(sum.smallest, wish.smallest), std::max(sum.preferred, wish.preferred),
             std::max(sum.flexible, wish.flexible)};
    }
  }
  // The size is unsigned, so subtracting 1 from an empty list would wrap round to a huge number.
  const float gaps =
      axis == line_ && !members.empty() ? spacing_ * static_cast<float>(members.size() - 1) : 0;
  const float around = PaddingAlong(axis) + gaps;
  // Gaps and padding never shrink, so they count in the smallest size as well as in the preferred
  // one.
  SetWish(axis, {sum.smallest + around, sum.preferred + around, sum.flexible});
}

void LineLayout::FindPlaces(Axis axis, Places& places) const {
  const std::vector<Ref<Rect>> members = Members();
  // Also protects the count of gaps below, which subtracts 1 from the number of members.
  if (members.empty()) return;
  const bool isSized = SetsSize(axis);
  if (axis != line_) {
    for (const Ref<Rect>& child : members) {
      const SizeWish wish = WishOfChild(*child, axis);
      // A resized child fills the group across the line but never gets less than its smallest
      // size, even if it then sticks out.
      const float size = isSized ? std::max(InnerSize(axis), wish.smallest) : wish.preferred;
      places.push_back({child, StartOf(axis, size), size, isSized});
    }
    return;
  }
  SizeWish sum;
  std::vector<SizeWish> wishes;
  for (const Ref<Rect>& child : members) {
    const SizeWish wish = wishes.emplace_back(WishOfChild(*child, axis));
    sum = {sum.smallest + wish.smallest, sum.preferred + wish.preferred, sum.flexible + wish.flexible};
  }
  const float gaps = spacing_ * static_cast<float>(members.size() - 1);
  const float room = InnerSize(axis) - gaps;
  // If there is too little space, all children shrink towards their smallest size by the same fraction. If
  // there is too much, the rest goes to the flexible children.
  const float spare = sum.preferred - sum.smallest;
  // Example: smallest sizes 40 and 60, both preferring 100, in a room of 150. The spare is 100, so
  // 50 / 100 = 0.5 of it is kept and the sizes are 70 and 80. A spare of 0 must not reach the
  // division.
  const float kept = !isSized || spare <= 0 ? 1 : std::clamp((room - sum.smallest) / spare, 0.0f, 1.0f);
  // Space per unit of flexibility. With room 300, preferred sum 200 and flexible shares 1 and 3,
  // each unit is worth 25, so the children grow by 25 and 75.
  const float extra = isSized && sum.flexible > 0 ? std::max(0.0f, room - sum.preferred) / sum.flexible : 0;
  // Must equal the sum of the sizes computed in the loop below plus the gaps, or the alignment
  // would be off.
  const float taken = sum.smallest + spare * kept + extra * sum.flexible + gaps;
  float start = StartOf(axis, taken);
  for (size_t i = 0; i < members.size(); ++i) {
    const float size =
        wishes[i].smallest + (wishes[i].preferred - wishes[i].smallest) * kept + wishes[i].flexible * extra;
    places.push_back({members[i], start, size, isSized});
    start += size + spacing_;
  }
}

// --- Grids -------------------------------------------------------------------------

float GridLayout::LineLength(Axis axis, size_t cells) const {
  const int i = static_cast<int>(axis);
  // Each cell brings a gap and the last gap is taken off again: 3 cells of 100 with spacing 10
  // make 330 - 10 = 320. No cells must give 0, not a negative gap.
  return cells == 0 ? 0 : static_cast<float>(cells) * (cellSize_[i] + spacing_[i]) - spacing_[i];
}

size_t GridLayout::Columns() const {
  const float step = cellSize_.x + spacing_.x;
  // A row of n cells has one gap fewer than cells, so one spacing is added to the width before
  // dividing. Width 320 with cells of 100 and spacing 10 gives 330.01 / 110, so 3 columns; the
  // 0.01 keeps a rounding error from making it 2.
  const float fitting = step > 0 ? (InnerSize(Axis::Horizontal) + spacing_.x + 0.01f) / step : 1;
  // There is at least one column, however narrow the group, and the upper limit keeps the
  // conversion to an integer in range.
  return fitting > 1 ? static_cast<size_t>(std::min(fitting, 1e6f)) : 1;
}

void GridLayout::Measure(Axis axis) {
  const size_t count = Members().size();
  const float around = PaddingAlong(axis);
  if (axis == Axis::Horizontal) {
    // The smallest width holds one column, the preferred width all children in one row.
    SetWish(axis,
            {LineLength(axis, std::min<size_t>(count, 1)) + around, LineLength(axis, count) + around, 0});
  } else {
    // Rounds up to whole rows: 7 children in 3 columns need (7 + 2) / 3 = 3. This uses the width
    // that the group has now.
    const float height = LineLength(axis, (count + Columns() - 1) / Columns()) + around;
    SetWish(axis, {height, height, 0});
  }
}

void GridLayout::FindPlaces(Axis axis, Places& places) const {
  const int i = static_cast<int>(axis);
  const std::vector<Ref<Rect>> members = Members();
  // Columns that would stay empty don't count, so that a few children are aligned by the width
  // they really take up. The minimum of 1 avoids dividing by 0.
  const size_t columns = std::min(Columns(), std::max<size_t>(members.size(), 1));
  const size_t lines = axis == Axis::Horizontal ? columns : (members.size() + columns - 1) / columns;
  const float start = StartOf(axis, LineLength(axis, lines));
  for (size_t index = 0; index < members.size(); ++index) {
    // With 3 columns, the child with index 4 lands in column 1 and row 1.
    const size_t line = axis == Axis::Horizontal ? index % columns : index / columns;
    places.push_back({members[index], start + static_cast<float>(line) * (cellSize_[i] + spacing_[i]),
                      cellSize_[i], true});
  }
}

// --- Flows -------------------------------------------------------------------------

namespace {

bool IsSized(const Rect& child) {
  const Ref<LayoutElement> element = child.Object().Get<LayoutElement>();
  return element && element->Enabled();
}

SizeWish FlowWish(const Rect& child, Axis axis) {
  if (IsSized(child)) return Layout::WishOf(child.Object(), axis);
  return SizeKeptBy(child, axis);
}

}  // namespace

std::vector<FlowLayout::Line> FlowLayout::FindLines(Axis settled) const {
  const float room = InnerSize(Axis::Horizontal);
  // Starts with one line so that `lines.back()` is valid from the first child on.
  std::vector<Line> lines(1);
  bool isFull = false;
  for (const Ref<Rect>& child : Members()) {
    const SizeWish wish = FlowWish(*child, Axis::Horizontal);
    const bool isSized = IsSized(*child), fills = wish.flexible > 0 && wish.preferred > 0;
    // Only a child with an enabled element is cut to the room. Any other keeps its width and may
    // stick out.
    const float width = fills ? room : isSized ? std::min(wish.preferred, room) : wish.preferred;
    // Allow for a rounding error in the width of the line.
    const bool fits = !isFull && !fills && lines.back().width + spacing_.x + width <= room + 0.01f;
    // Room 300, spacing 10 and widths 120, 150 and 100: the second ends at 280 and fits, the third
    // would end at 390 and opens a new line. A child without width never opens one.
    if (width > 0 && lines.back().width > 0 && !fits) lines.emplace_back();
    Line& line = lines.back();
    if (width > 0) isFull = fills;
    if (line.width > 0 && width > 0) line.width += spacing_.x;
    const float height = settled == Axis::Vertical ? FlowWish(*child, Axis::Vertical).preferred : 0;
    // `start` is the horizontal offset within the line on either axis; the vertical pass of
    // `FindPlaces` overwrites it.
    line.children.push_back({child, line.width, settled == Axis::Vertical ? height : width, isSized});
    line.width += width;
    if (width > 0) line.height = std::max(line.height, height);
  }
  return lines;
}

void FlowLayout::Measure(Axis axis) {
  SizeWish wish;
  if (axis == Axis::Horizontal) {
    for (const Ref<Rect>& child : Members()) {
      const SizeWish one = FlowWish(*child, axis);
      if (one.preferred <= 0) continue;
      // The smallest width is that of the widest child, since each can stand on a line of its own.
      // The preferred width puts all on one line.
      wish = {std::max(wish.smallest, one.smallest),
              wish.preferred + (wish.preferred > 0 ? spacing_.x : 0) + one.preferred,
              std::max(wish.flexible, one.flexible)};
    }
  } else {
    for (const Line& line : FindLines(axis))
      if (line.height > 0) wish.preferred += (wish.preferred > 0 ? spacing_.y : 0) + line.height;
    wish.smallest = wish.preferred;
  }
  // An empty group requests no padding either.
  const float around = wish.preferred > 0 ? PaddingAlong(axis) : 0;
  SetWish(axis, {wish.smallest + around, wish.preferred + around, wish.flexible});
}

void FlowLayout::FindPlaces(Axis axis, Places& places) const {
  const std::vector<Line> lines = FindLines(axis);
  if (axis == Axis::Horizontal) {
    for (const Line& line : lines)
      for (Place place : line.children) {
        // Each line is aligned by its own width, so a short last line can be centred under a full
        // one.
        place.start += StartOf(axis, line.width);
        places.push_back(place);
      }
    return;
  }
  // Takes the total height from the stored wish, so `Measure` must have run for this axis first.
  // The padding is removed because `StartOf` adds it itself.
  float start = StartOf(axis, Wish(axis).preferred - (Wish(axis).preferred > 0 ? PaddingAlong(axis) : 0));
  for (const Line& line : lines) {
    for (Place place : line.children) {
      // Centres the child in its line: one of height 20 in a line of height 40 starts 10 lower.
      place.start = start + (line.height - place.size) / 2;
      places.push_back(place);
    }
    if (line.height > 0) start += line.height + spacing_.y;
  }
}

}  // namespace tansy
