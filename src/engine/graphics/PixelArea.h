#pragma once

#include <algorithm>
#include <cmath>

namespace tansy {

/// A rectangle of pixels. Rows are counted from the top. `right` and `bottom` are exclusive.
struct PixelArea {
  int left = 0, top = 0, right = 0, bottom = 0;

  int Width() const { return right - left; }
  int Height() const { return bottom - top; }
  bool IsEmpty() const { return left >= right || top >= bottom; }
  bool Contains(const PixelArea& o) const {
    return left <= o.left && top <= o.top && right >= o.right && bottom >= o.bottom;
  }
  PixelArea Intersect(const PixelArea& o) const {
    return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right),
            std::min(bottom, o.bottom)};
  }
  PixelArea Grown(int by) const { return {left - by, top - by, right + by, bottom + by}; }
  PixelArea Unite(const PixelArea& o) const {
    if (IsEmpty()) return o;
    if (o.IsEmpty()) return *this;
    return {std::min(left, o.left), std::min(top, o.top), std::max(right, o.right),
            std::max(bottom, o.bottom)};
  }
  friend bool operator==(const PixelArea&, const PixelArea&) = default;
};

/// A range of columns in a row. `to` is exclusive.
struct PixelSpan {
  int from = 0, to = 0;

  int Length() const { return to - from; }
  /// Returns the part of the range that is less than `reach` columns away from `middle`.
  PixelSpan Around(float middle, float reach) const {
    const auto cut = [this](float column) {
      return std::clamp(column, static_cast<float>(from) - 1, static_cast<float>(to) + 1);
    };
    const int first = std::clamp(static_cast<int>(std::floor(cut(middle - reach))) + 1, from, to);
    return {first, std::clamp(static_cast<int>(std::ceil(cut(middle + reach))), first, to)};
  }
  /// Returns the part of the range in which a value is greater than `least`. The value is `first` in column 0
  /// and changes by `step` per column.
  PixelSpan Above(float least, float first, float step) const {
    if (std::abs(step) < 1e-9f) return {from, first > least ? to : from};
    const float edge =
        std::clamp((least - first) / step, static_cast<float>(from) - 1, static_cast<float>(to));
    if (step > 0) return {std::clamp(static_cast<int>(std::floor(edge)) + 1, from, to), to};
    return {from, std::clamp(static_cast<int>(std::ceil(edge)), from, to)};
  }
};

}  // namespace tansy
