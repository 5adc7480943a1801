#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Members.h"
#include "engine/effects/SkeletalAnim.h"

namespace tansy {

namespace Tamsinkit::Actions {
class PymSpeedState;
}

/// A stop on an animal's path. Its position is relative to the animal's parent.
struct MapTerrestrialPoint {
  Vec3 pos{0};
  /// Whether the animal may rest here.
  bool canIdel = false;
  MEMBERS(MapTerrestrialPoint, pos, canIdel)
};

struct MapTerrestrialPath {
  /// The animal takes the path whose `cameraPos` is nearest to the camera.
  Vec3 cameraPos{0};
  std::vector<MapTerrestrialPoint> points;
  MEMBERS(MapTerrestrialPath, cameraPos, points)
};

/// An animal that comes out of its hiding place, wanders along a path and returns. When touched, it returns
/// immediately, at double speed.
class MapTerrestrialAnimal : public Component {
 public:
  void Step();
  void PauseOrResume(bool pause);
  bool IsHide() const { return isHidden_; }

  void OnBegin() override { HideAction(); }
  void OnPress(PointerEvent&) override;
  void OnDispose() override;

  HAS_MEMBERS(MapTerrestrialAnimal)

 private:
  static constexpr int32_t idleRate = 70;

  void HideAction();
  void OutAction();
  void MoveAction();
  void MoveActionFinish();
  void PointRandomAction();
  void SetFacingRight(bool right);

  std::vector<MapTerrestrialPath> pathes;
  float moveSpeed = 1;
  std::vector<std::string> idelAnims;
  std::string upMoveAnim, downMoveAnin;

  Ref<SkeletalAnim> figure_;
  const MapTerrestrialPath* path_ = nullptr;
  bool isHidden_ = true;
  float hiddenTime_ = 0;
  bool isGoingOut_ = false;
  bool isHurrying_ = false;
  size_t target_ = 0;
  /// The current movement along the path; null while the animal stands still.
  std::shared_ptr<Tamsinkit::Actions::PymSpeedState> move_;
};

}  // namespace tansy
