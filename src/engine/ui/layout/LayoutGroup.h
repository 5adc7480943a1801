#pragma once

#include <vector>

#include "engine/ui/layout/Layout.h"

namespace tansy {

/// Places the active children of its object. Switched off, it leaves them where
/// they are; between two changes they may be moved by hand.
class LayoutGroup : public Layout {
 public:
  /// Left, bottom, right, top, as everywhere.
  Vec4 Padding() const { return padding_; }
  void SetPadding(Vec4 padding) { Change(padding_, padding); }
  /// Which share of the free room lies left of the children, and which below.
  Vec2 Alignment() const { return alignment_; }
  void SetAlignment(Vec2 alignment) { Change(alignment_, alignment); }

  SizeWish Wish(Axis axis) const { return wishes_[static_cast<int>(axis)]; }
  void ForgetPlaces();
  /// Back to where the group has the child, as of the last pass. False when it has no
  /// place for it.
  bool PutBack(Rect& child) const;

  void SetLayoutHorizontal() override { PlaceAll(Axis::Horizontal); }
  void SetLayoutVertical() override { PlaceAll(Axis::Vertical); }

  HAS_MEMBERS(LayoutGroup)

 protected:
  /// Where a child begins, from the left or from the top, and its size.
  struct Place {
    Ref<Rect> child;
    float start = 0;
    float size = 0;
    /// Whether the layout gives the child this size, or only read it.
    bool isSized = false;
    float pivot = 0;
    friend bool operator==(const Place&, const Place&) = default;
  };
  using Places = std::vector<Place>;

  virtual void FindPlaces(Axis axis, Places& places) const = 0;

  template <class T>
  void Change(T& field, T value) {
    if (field == value) return;
    field = value;
    GetNode().LayoutChanged();
  }
  void SetWish(Axis axis, SizeWish wish) { wishes_[static_cast<int>(axis)] = wish; }
  std::vector<Ref<Rect>> Members() const;
  float PaddingAlong(Axis axis) const;
  /// The room for the children.
  float Inner(Axis axis) const;
  /// Where the first child begins when all take this much of the room.
  float StartOf(Axis axis, float taken) const;

 private:
  void PlaceAll(Axis axis);
  static void Put(const Place& place, Axis axis);

  Vec4 padding_{0, 0, 0, 0};
  Vec2 alignment_{0, 1};
  SizeWish wishes_[2];
  /// What was found last, and for which children: it is only put into force anew
  /// when something changed.
  Places places_[2];
  uint32_t seenChildren_[2] = {~0u, ~0u};
};

/// Children in one line, in their order.
class LineLayout : public LayoutGroup {
 public:
  void SetSpacing(float spacing) { Change(spacing_, spacing); }
  /// Whether the children get the width and the height that they ask for: along the
  /// line with a share of the free room, across it as much as there is.
  void SetSizesChildren(bool widths, bool heights) {
    Change(sizesWidths_, widths);
    Change(sizesHeights_, heights);
  }

  void Measure(Axis axis) override;

  HAS_MEMBERS(LineLayout)

 protected:
  explicit LineLayout(Axis line) : line_(line) {}
  void FindPlaces(Axis axis, Places& places) const override;

 private:
  bool Sizes(Axis axis) const { return axis == Axis::Horizontal ? sizesWidths_ : sizesHeights_; }
  SizeWish WishOfChild(const Rect& child, Axis axis) const;

  Axis line_;
  float spacing_ = 0;
  bool sizesWidths_ = false;
  bool sizesHeights_ = false;
};

class HorizontalLayout final : public LineLayout {
 public:
  HorizontalLayout() : LineLayout(Axis::Horizontal) {}
};

class VerticalLayout final : public LineLayout {
 public:
  VerticalLayout() : LineLayout(Axis::Vertical) {}
};

/// Children in cells of one size: as many in a row as fit, the first at the upper left.
class GridLayout final : public LayoutGroup {
 public:
  Vec2 CellSize() const { return cellSize_; }
  void SetCellSize(Vec2 size) { Change(cellSize_, size); }
  Vec2 Spacing() const { return spacing_; }
  void SetSpacing(Vec2 spacing) { Change(spacing_, spacing); }

  void Measure(Axis axis) override;

  HAS_MEMBERS(GridLayout)

 protected:
  void FindPlaces(Axis axis, Places& places) const override;

 private:
  size_t Columns() const;
  /// The room that cells side by side take.
  float Taken(Axis axis, size_t cells) const;

  Vec2 cellSize_{100, 100};
  Vec2 spacing_{0, 0};
};

/// Children side by side in as many lines as they need, the way words fill a page. They
/// keep their sizes; one with a layout element gets what it asks for, at most a whole
/// line, and one that asks for a share of the free room gets a line of its own. What
/// takes no room leaves no gap.
class FlowLayout final : public LayoutGroup {
 public:
  void SetSpacing(Vec2 spacing) { Change(spacing_, spacing); }

  void Measure(Axis axis) override;

  HAS_MEMBERS(FlowLayout)

 protected:
  void FindPlaces(Axis axis, Places& places) const override;

 private:
  struct Line {
    Places children;
    /// With the gaps between them.
    float width = 0;
    float height = 0;
  };
  /// Heights count once the widths are settled.
  std::vector<Line> FindLines(Axis settled) const;

  Vec2 spacing_{0, 0};
};

}  // namespace tansy
