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
  /// Returns the visible part of the mark, in pixels.
  Area OnScreen() const;

  void OnActivate() override;
  void OnLateFrame() override;

  HAS_MEMBERS(MapMark)

 private:
  bool IsUnderButton() const;

  /// Size and position of the visible part of the mark, in the mark's own units.
  Vec2 size{1, 1}, offset{0, 0};
  bool isCovered_ = false;
};

}  // namespace tansy
