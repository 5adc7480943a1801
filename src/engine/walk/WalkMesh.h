#pragma once

#include <optional>
#include <vector>

#include "base/Members.h"
#include "engine/core/Component.h"

namespace tansy {

/// Ground on which people can walk. It consists of lanes, whose positions are in the units of its object.
/// The ground can lead away from the viewer as it rises. People who are higher on the screen are then drawn
/// behind things that are lower. Meshes whose lanes meet form one ground. A mesh must not move while it is
/// active.
class WalkMesh final : public Component {
 public:
  struct Lane {
    Vec2 from{0, 0}, to{0, 0};
    float width = 1;
    /// Whether the lane leads over stairs.
    bool isStairs = false;
    MEMBERS(Lane, from, to, width, isStairs)
  };

  const std::vector<Lane>& Lanes() const { return lanes_; }
  void SetLanes(std::vector<Lane> lanes);
  /// Returns the point with its depth changed so that it lies on the mesh.
  Vec3 PutOn(Vec3 world) const;

  /// Returns the point of the ground that is nearest as seen from the front, without regard to depth. Empty
  /// if it is farther away than `distance`.
  static std::optional<Vec3> Nearest(Vec3 point, float distance);
  /// Returns the corners of the shortest path, without its start. If no ground connects the two points, the
  /// path leads straight to `to`.
  static std::vector<Vec3> FindWay(Vec3 from, Vec3 to);
  /// Whether the straight line between the points stays on the ground.
  static bool IsClear(Vec3 from, Vec3 to);
  static bool IsStairs(Vec3 point);

  void OnActivate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(WalkMesh)

 private:
  std::vector<Lane> lanes_;
  /// How many units the ground leads away from the viewer for each unit that it rises.
  float rise_ = 0;
};

}  // namespace tansy
