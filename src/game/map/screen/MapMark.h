#pragma once

#include "base/Members.h"
#include "engine/core/Component.h"

namespace tansy {

/// A star or a sign over the map. It fades where a button of the screen lies over it, so that none sticks
/// out from under one.
class MapMark : public Component {
 public:
  /// Enough of it to be tapped.
  bool IsSeen() const;

  void OnActivate() override { Refresh(); }
  void OnLateFrame() override { Refresh(); }

  HAS_MEMBERS(MapMark)

 private:
  void Refresh();

  /// What can be seen of it, in its own units.
  Vec2 size{1, 1}, offset{0, 0};
};

}  // namespace tansy
