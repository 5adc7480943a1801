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

/// A stop on an animal's way, in the units of its parent.
struct MapTerrestrialPoint {
  Vec3 pos{0};
  /// It may stay here for a while.
  bool canIdel = false;
  MEMBERS(MapTerrestrialPoint, pos, canIdel)
};

struct MapTerrestrialPath {
  /// The way is taken when the camera is nearest to this place.
  Vec3 cameraPos{0};
  std::vector<MapTerrestrialPoint> points;
  MEMBERS(MapTerrestrialPath, cameraPos, points)
};

/// An animal that comes out of its hiding, wanders along a way and goes home again. A finger sends it
/// home at once, twice as fast.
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
  void Face(bool right);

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
  /// None while it stands.
  std::shared_ptr<Tamsinkit::Actions::PymSpeedState> move_;
};

}  // namespace tansy
