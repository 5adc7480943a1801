#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/input/PointerEvents.h"

namespace tansy {

/// A flat box that makes an object touchable. The objects behind the box don't get the touches that hit it.
/// Where the interface lies in front of the box, touches hit the interface instead. Offset and size are in
/// the object's units.
class BoxCollider final : public Component {
 public:
  Vec2 Size() const { return size_; }
  void SetSize(Vec2 size) { size_ = size; }
  /// Vector from the object's position to the middle of the box.
  Vec2 Offset() const { return offset_; }
  void SetOffset(Vec2 offset) { offset_ = offset; }

  bool Contains(Vec2 pixel, const Camera& camera) const;
  /// Returns the upright rectangle that encloses the box in the world, as seen from the front.
  Area WorldArea() const;
  /// Returns the objects whose box contains the pixel, the most recently created first.
  static std::vector<WorldHit> HitsAt(const Camera& camera, Vec2 pixel);

  HAS_MEMBERS(BoxCollider)

 private:
  Vec2 size_{1, 1};
  Vec2 offset_{0, 0};
};

}  // namespace tansy
