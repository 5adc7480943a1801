#pragma once

#include "base/Members.h"
#include "engine/core/Component.h"

namespace tansy {

/// A star or another mark over the map. Hidden while a button of the screen covers it, so that it doesn't
/// stick out from under the button.
class MapMark : public Component {
 public:
  /// Whether no button covers the mark, so that it can be tapped.
  bool IsSeen() const { return !isCovered_; }
  /// Returns the area of the screen that the mark takes up, in pixels. Includes parts that a button covers.
  Area OnScreen() const;

  void OnActivate() override;
  void OnLateFrame() override;

  HAS_MEMBERS(MapMark)

 private:
  bool IsUnderButton() const;

  /// The size of the mark's picture, and the position of its middle relative to the mark. In the mark's own
  /// units.
  Vec2 size{1, 1}, offset{0, 0};
  bool isCovered_ = false;
};

}  // namespace tansy
