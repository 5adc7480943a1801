#pragma once

#include <vector>

#include "engine/ui/layout/Layout.h"

namespace tansy {

/// Places the active children of its object. While disabled, it leaves them where they
/// are. Other code may move children, too; they stay there until the layout changes.
class LayoutGroup : public Layout {
 public:
  /// The empty space between the object's edges and its children: left, bottom, right, top.
  Vec4 Padding() const { return padding_; }
  void SetPadding(Vec4 padding) { SetField(padding_, padding); }
  /// Where the children lie if there is free space: x is the fraction of the free space that is to their
  /// left, y the fraction that is below them.
  Vec2 Alignment() const { return alignment_; }
  void SetAlignment(Vec2 alignment) { SetField(alignment_, alignment); }

  SizeWish Wish(Axis axis) const { return wishes_[static_cast<int>(axis)]; }
  /// Makes the group move all its children the next time it is laid out, even if no place has changed.
  void ForgetPlaces();
  /// Moves the child back to its place in the last layout pass.
  /// Returns false if the group has no place for it.
  bool PutBack(Rect& child) const;

  void SetLayoutHorizontal() override { PlaceAll(Axis::Horizontal); }
  void SetLayoutVertical() override { PlaceAll(Axis::Vertical); }

  HAS_MEMBERS(LayoutGroup)

 protected:
  /// The place of a child along one axis. `start` counts from the left or from the top.
  struct Place {
    Ref<Rect> child;
    float start = 0;
    float size = 0;
    /// Whether the layout sets the child's size. If not, `size` is the size that the child has.
    bool isSized = false;
    float pivot = 0;
    friend bool operator==(const Place&, const Place&) = default;
  };
  using Places = std::vector<Place>;

  virtual void FindPlaces(Axis axis, Places& places) const = 0;

  template <class T>
  void SetField(T& field, T value) {
    if (field == value) return;
    field = value;
    GetNode().LayoutChanged();
  }
  void SetWish(Axis axis, SizeWish wish) { wishes_[static_cast<int>(axis)] = wish; }
  std::vector<Ref<Rect>> Members() const;
  float PaddingAlong(Axis axis) const;
  /// Returns the space for the children: the size without the padding.
  float InnerSize(Axis axis) const;
  /// Returns the distance from the group's left or upper edge to the first child, if all children together
  /// take up the length `taken`.
  float StartOf(Axis axis, float taken) const;

 private:
  void PlaceAll(Axis axis);
  static void MoveChild(const Place& place, Axis axis);

  Vec4 padding_{0, 0, 0, 0};
  Vec2 alignment_{0, 1};
  SizeWish wishes_[2];
  /// The places of the children in the last layout pass, by axis. If the next pass finds the same places and
  /// `Node::ChildChanges` has not changed, it doesn't move the children.
  Places places_[2];
  /// The value of `Node::ChildChanges` when the children were last moved, by axis.
  uint32_t seenChildren_[2] = {~0u, ~0u};
};

/// Places the children in one line, in their order.
class LineLayout : public LayoutGroup {
 public:
  void SetSpacing(float spacing) { SetField(spacing_, spacing); }
  /// Sets whether the layout also resizes the children. Along the line, they get the size that they request
  /// and a part of the free space. Across the line, they fill the space.
  void SetSizesChildren(bool widths, bool heights) {
    SetField(sizesWidths_, widths);
    SetField(sizesHeights_, heights);
  }

  void Measure(Axis axis) override;

  HAS_MEMBERS(LineLayout)

 protected:
  explicit LineLayout(Axis line) : line_(line) {}
  void FindPlaces(Axis axis, Places& places) const override;

 private:
  bool SetsSize(Axis axis) const { return axis == Axis::Horizontal ? sizesWidths_ : sizesHeights_; }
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

/// Places the children in cells of equal size, as many in a row as fit. The first one is at the upper left.
class GridLayout final : public LayoutGroup {
 public:
  Vec2 CellSize() const { return cellSize_; }
  void SetCellSize(Vec2 size) { SetField(cellSize_, size); }
  Vec2 Spacing() const { return spacing_; }
  void SetSpacing(Vec2 spacing) { SetField(spacing_, spacing); }

  void Measure(Axis axis) override;

  HAS_MEMBERS(GridLayout)

 protected:
  void FindPlaces(Axis axis, Places& places) const override;

 private:
  size_t Columns() const;
  /// Returns the length of a row or column with this many cells, including the gaps between them.
  float LineLength(Axis axis, size_t cells) const;

  Vec2 cellSize_{100, 100};
  Vec2 spacing_{0, 0};
};

/// Places the children side by side, in as many lines as they need, like words on a page. Children keep
/// their sizes. A child with a layout element gets the size that it requests, at most a whole line; if it
/// requests a share of the free space, it gets a line of its own. A child without a size leaves no gap.
class FlowLayout final : public LayoutGroup {
 public:
  void SetSpacing(Vec2 spacing) { SetField(spacing_, spacing); }

  void Measure(Axis axis) override;

  HAS_MEMBERS(FlowLayout)

 protected:
  void FindPlaces(Axis axis, Places& places) const override;

 private:
  struct Line {
    Places children;
    /// The width of the children, including the gaps between them.
    float width = 0;
    float height = 0;
  };
  /// Distributes the children to lines. `settled` is the axis that the layout pass currently measures or lays
  /// out. If it is the horizontal axis, all heights in the result are 0, since they depend on widths that
  /// aren't final yet.
  std::vector<Line> FindLines(Axis settled) const;

  Vec2 spacing_{0, 0};
};

}  // namespace tansy
