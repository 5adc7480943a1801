#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/input/PointerEvents.h"

namespace tansy {

/// A flat box around an object, in its units, that can be touched where no interface
/// is. What stands behind it is covered.
class BoxCollider final : public Component {
 public:
  Vec2 Size() const { return size_; }
  void SetSize(Vec2 size) { size_ = size; }
  /// From the object's place to the middle of the box.
  Vec2 Offset() const { return offset_; }
  void SetOffset(Vec2 offset) { offset_ = offset; }

  bool Contains(Vec2 pixel, const Camera& camera) const;
  /// The upright box around it in the world, as it is seen from the front.
  Area WorldArea() const;
  /// The objects whose box lies under a pixel, the youngest first.
  static std::vector<WorldHit> HitsAt(const Camera& camera, Vec2 pixel);

  HAS_MEMBERS(BoxCollider)

 private:
  Vec2 size_{1, 1};
  Vec2 offset_{0, 0};
};

}  // namespace tansy
