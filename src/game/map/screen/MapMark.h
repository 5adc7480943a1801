#pragma once

#include "base/Members.h"
#include "engine/core/Component.h"

namespace tansy {

/// A star or a sign over the map. It goes where a button of the screen lies over it, so that none sticks
/// out from under one.
class MapMark : public Component {
 public:
  /// No button lies over it, so it can be tapped.
  bool IsSeen() const { return !isCovered_; }
  /// In pixels.
  Area OnScreen() const;

  void OnActivate() override;
  void OnLateFrame() override;

  HAS_MEMBERS(MapMark)

 private:
  bool IsUnderButton() const;

  /// What can be seen of it, in its own units.
  Vec2 size{1, 1}, offset{0, 0};
  bool isCovered_ = false;
};

}  // namespace tansy
