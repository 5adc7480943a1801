/*
 * Brings sizes and positions up to date after changes. `RunPendingLayouts` collects the active
 * layouts affected since the last round, while `RebuildNow` takes those of one branch, even a
 * hidden one. Both sort them by depth and pass them to `Run`, which measures from the bottom up
 * and places from the top down. They repeat this until a round changes nothing or the limit is
 * reached. The sizes that objects request come from `WishOf`.
 */
#include "engine/ui/layout/Layout.h"

#include <algorithm>
#include <cmath>

#include "base/RunState.h"
#include "engine/core/Lifecycle.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace tansy {

COMPONENT(LayoutElement)
MEMBERS_OF(LayoutElement, smallest_, preferred_, flexible_, largest_, follows_, around_, ignored_)
COMPONENT(SizeFitter)
MEMBERS_OF(SizeFitter, horizontal_, vertical_)

namespace {

/// The most rounds of a layout pass. Nested groups and fitters need fewer. A layout that still changes after
/// so many rounds would never come to rest.
constexpr int MostRounds = 8;

struct Participant {
  size_t depth;
  uint64_t order;
  Ref<Layout> layout;
};

struct LayoutState {
  /// Number of the first layout round whose changes `RunPendingLayouts` has not processed yet. See
  /// `Node::NextLayoutRound`.
  uint32_t since = 0;
  std::vector<Participant> participants;
};

RunState<LayoutState> State;

size_t DepthOf(const Node& node) {
  size_t depth = 0;
  for (const Node* above = node.ParentPointer(); above; above = above->ParentPointer()) ++depth;
  return depth;
}

/// Runs one round of the layout pass. `participants` must be sorted with parents before children.
void Run(const std::vector<Participant>& participants) {
  // Check the reference before each call, since the call of an earlier layout may have destroyed
  // this one.
  const auto guard = [](const Participant& one, std::string_view name, const auto& call) {
    if (one.layout) Lifecycle::CallGuarded(*one.layout, name, [&] { call(*one.layout); });
  };
  // Finish the widths before measuring heights, since the height of a wrapped text depends on its
  // width.
  for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
    for (size_t i = participants.size(); i-- > 0;)
      guard(participants[i], "Measure", [axis](Layout& layout) { layout.Measure(axis); });
    for (const Participant& one : participants)
      guard(one, "SetLayout", [axis](Layout& layout) {
        if (axis == Axis::Horizontal)
          layout.SetLayoutHorizontal();
        else
          layout.SetLayoutVertical();
      });
  }
}

}  // namespace

// The size comparison must stay on the left of the `||`, so that `seenSize_` is updated in every
// case. Its initial value of (-1, -1) makes a new layout of ordinary size count as affected.
bool Layout::IsAffected(uint32_t since) {
  const Vec2 size = GetRect() ? GetRect()->Size() : Vec2(0, 0);
  // Compare the size, too: a stretched object changes its size together with its parent, without calling
  // LayoutChanged.
  return std::exchange(seenSize_, size) != size || GetNode().LayoutChange() >= since;
}

void Layout::RebuildNow(const SceneObject& branch) {
  std::vector<Participant> participants;
  const auto visit = [&participants](auto& self, const SceneObject& object, size_t depth) -> void {
    for (const Ref<Layout>& layout : object.GetAll<Layout>())
      if (layout->Enabled()) participants.push_back({depth, 0, layout});
    for (const Node* child : object.GetNode().ChildList())
      if (child->Object().ActiveSelf()) self(self, child->Object(), depth + 1);
  };
  visit(visit, branch, 0);
  // Sort by depth in the hierarchy, as `RunPendingLayouts` does.
  std::stable_sort(participants.begin(), participants.end(),
                   [](const Participant& a, const Participant& b) { return a.depth < b.depth; });
  for (const Participant& one : participants)
    if (const auto group = CastTo<LayoutGroup>(one.layout.Get())) group->ForgetPlaces();
  for (int round = 0; round < MostRounds; ++round) {
    // Changes made from here on carry at least this number, so a lower last change means that the
    // round moved nothing.
    const uint32_t now = Node::NextLayoutRound();
    Run(participants);
    if (Node::LastLayoutChange() < now) return;
  }
}

void Layout::RunPendingLayouts() {
  LayoutState& state = *State;
  std::vector<Participant>& participants = state.participants;
  for (int round = 0; round < MostRounds && Node::LastLayoutChange() >= state.since; ++round) {
    participants.clear();
    for (const ComponentType* type : ComponentType::All()) {
      if (type->active.empty() || !IsA<Layout>(*type->active.front())) continue;
      for (Component* component : type->active) {
        Layout& layout = *CastTo<Layout>(component);
        if (layout.IsAffected(state.since))
          participants.push_back({DepthOf(layout.GetNode()), Lifecycle::OrderOf(layout), &layout});
      }
    }
    std::sort(participants.begin(), participants.end(), [](const Participant& a, const Participant& b) {
      return a.depth != b.depth ? a.depth < b.depth : a.order < b.order;
    });
    // Advance the number before `Run`, so that changes made by this round count as pending. Those
    // left after the last round are picked up by the next call.
    state.since = Node::NextLayoutRound();
    Run(participants);
  }
}

// For a hidden object, climbs to the nearest object that is itself switched off, and starts there.
// `RebuildNow` accepts a hidden start but skips children that are switched off, so from further up
// it would not reach this object.
void Layout::SettleFor(const SceneObject& object) {
  if (object.ActiveInScene()) return RunPendingLayouts();
  const Node* top = &object.GetNode();
  while (top->ParentPointer() && top->Object().ActiveSelf() &&
         !top->ParentPointer()->Object().ActiveInScene())
    top = top->ParentPointer();
  RebuildNow(top->Object());
}

// Later sources override earlier ones: group, graphic, size source, explicit values, and finally
// the upper limit. For example, a text 80.3 wide requests 81. A button that follows it with 20
// added requests 101, or 90 if its largest width is 90.
SizeWish Layout::WishOf(const SceneObject& object, Axis axis) {
  const int i = static_cast<int>(axis);
  SizeWish wish;
  if (const Ref<LayoutGroup> group = object.Get<LayoutGroup>(); group && group->Enabled())
    wish = group->Wish(axis);
  if (const Ref<Graphic> graphic = object.Get<Graphic>(); graphic && graphic->Enabled())
    // Round up, since a text that gets slightly less than its width breaks into two lines.
    wish.preferred = std::max(wish.preferred, axis == Axis::Horizontal ? std::ceil(graphic->PreferredSize().x)
                                                                       : graphic->PreferredSize().y);
  if (const Ref<LayoutElement> element = object.Get<LayoutElement>(); element && element->Enabled()) {
    // Accept only an object below this one, so that the recursion moves down the hierarchy and
    // ends.
    if (const Ref<Rect> inner = element->SizeSource(); inner && inner->IsChildOf(object.GetNode())) {
      wish = WishOf(inner->Object(), axis);
      // A source that requests nothing gets no added size either, so an empty one takes up no
      // space.
      if (wish.preferred > 0) wish.preferred += element->AddedSize()[i];
      if (wish.smallest > 0) wish.smallest += element->AddedSize()[i];
    }
    if (element->Smallest()[i] >= 0) wish.smallest = element->Smallest()[i];
    if (element->Preferred()[i] >= 0) wish.preferred = element->Preferred()[i];
    if (element->Flexible()[i] >= 0) wish.flexible = element->Flexible()[i];
    if (const float most = element->Largest()[i]; most >= 0) {
      wish.smallest = std::min(wish.smallest, most);
      wish.preferred = std::min(wish.preferred, most);
    }
  }
  for (float* size : {&wish.smallest, &wish.preferred, &wish.flexible})
    if (!std::isfinite(*size)) *size = 0;
  // With a smallest size of 50 and a preferred size of 30, the object requests 50. Both are
  // already limited by `Largest`, so this doesn't exceed it.
  wish.preferred = std::max(wish.preferred, wish.smallest);
  return wish;
}

// `WishOf` skips disabled groups, so the preferred size set here takes the place of the size that
// they requested.
void Layout::PlaceByHand(SceneObject& container, Vec2 room) {
  const std::vector<Ref<LayoutGroup>> groups = container.GetAll<LayoutGroup>();
  if (groups.empty()) return;
  for (const Ref<LayoutGroup>& group : groups) group->SetEnabled(false);
  const Ref<LayoutElement> element = container.GetOrAdd<LayoutElement>();
  for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
    element->SetPreferred(axis, room[static_cast<int>(axis)]);
}

void Layout::Resize(Rect& rect, Axis axis, float size) {
  // Ignore small differences, since the size of a stretched rectangle has a rounding error.
  const float difference = std::abs(rect.Size()[static_cast<int>(axis)] - size);
  // The tolerance is 0.001 for a size of 200 and 0.005 for 5000. The negated comparison also lets
  // a rectangle whose current size is NaN get a valid one.
  if (std::isfinite(size) && !(difference <= std::max(1e-3f, size * 1e-6f))) rect.SetSize(axis, size);
}

void LayoutElement::Set(Vec2& sizes, Axis axis, float size) {
  float& field = sizes[static_cast<int>(axis)];
  // Report only real changes, since a report leads to another layout round.
  if (std::exchange(field, size) != size) GetNode().LayoutChanged();
}

void LayoutElement::SetIgnored(bool on) {
  if (std::exchange(ignored_, on) != on) GetNode().LayoutChanged();
}

void SizeFitter::SetFit(Fit horizontal, Fit vertical) {
  horizontal_ = horizontal;
  vertical_ = vertical;
  GetNode().LayoutChanged();
}

void SizeFitter::Apply(Fit fit, Axis axis) {
  if (fit == Fit::None || !GetRect()) return;
  const SizeWish wish = WishOf(Object(), axis);
  Resize(*GetRect(), axis, fit == Fit::Smallest ? wish.smallest : wish.preferred);
}

}  // namespace tansy
