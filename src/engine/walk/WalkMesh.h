#pragma once

#include <optional>
#include <vector>

#include "base/Members.h"
#include "engine/core/Component.h"

namespace tansy {

/// Ground that can be walked on: lanes that cross and meet, in the units of its object. It is
/// flat, but may rise away from the viewer, so that whoever walks up also walks behind what
/// stands farther down. Meshes whose lanes meet are one ground; none of them moves.
class WalkMesh final : public Component {
 public:
  struct Lane {
    Vec2 from{0, 0}, to{0, 0};
    float width = 1;
    /// Steps lead over it, up and down.
    bool isStairs = false;
    MEMBERS(Lane, from, to, width, isStairs)
  };

  const std::vector<Lane>& Lanes() const { return lanes_; }
  void SetLanes(std::vector<Lane> lanes);
  /// The point in the world that stands above, below or on the mesh, put on it.
  Vec3 PutOn(Vec3 world) const;

  /// The point of the ground that lies nearest, if one lies within the distance. What is in front
  /// of or behind the ground counts as if it stood on it.
  static std::optional<Vec3> Nearest(Vec3 point, float distance);
  /// The corners of the shortest way, without the start; straight there when no ground joins the
  /// two points.
  static std::vector<Vec3> FindWay(Vec3 from, Vec3 to);
  /// Whether the straight way leaves the ground nowhere.
  static bool IsClear(Vec3 from, Vec3 to);
  static bool IsStairs(Vec3 point);

  void OnActivate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(WalkMesh)

 private:
  std::vector<Lane> lanes_;
  /// How much farther away one unit up is.
  float rise_ = 0;
};

}  // namespace tansy
