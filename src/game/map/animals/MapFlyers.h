#pragma once

#include "engine/effects/SkeletalAnim.h"
#include "engine/tween/Tween.h"
#include "game/map/animals/MapAnimalArea.h"

namespace tansy {

class SortingGroup;

/// A bird that stays where it was placed.
class MapBird : public Component {
 public:
  void Init(Ref<MapAnimalArea> area, BirdType type, MapAnimalGenerateSource source);
  MapAnimalGenerateSource Source() const { return source_; }
  void SetNextPoint(Ref<MapBirdPoint> point) { nextPoint_ = point; }

 private:
  MapAnimalGenerateSource source_ = MapAnimalGenerateSource::Default;
  Ref<MapBirdPoint> nextPoint_;
};

/// A butterfly that rests on a flower. It flies to another flower when the player touches it, or when a
/// character of the game comes near.
class MapButterfly : public Component {
 public:
  /// Seconds of flight per unit of distance.
  static constexpr float FlyTimeRate = 0.5f;

  void Init(Ref<MapAnimalArea> area);
  void Fly();

  void OnPress(PointerEvent&) override { Fly(); }
  void OnTriggerEnter(Component& other) override;
  void OnLateFrame() override;

 private:
  void Land();

  Ref<MapAnimalArea> area_;
  Ref<MapAnimalPoint> point_;
  Ref<SortingGroup> order_;
  bool isInAir_ = false;
  /// The butterfly's position in the previous frame. The direction of its flight is computed from it.
  Vec3 place_{0};
};

/// A bee that flies from flower to flower, lands on some and hovers over the others. Always leans to the same
/// side, which is chosen at random when it is created.
class MapBee : public Component {
 public:
  /// A bee sits on a flower (`Idle`), flies to the next one (`Fly`), or hovers over a flower (`FlyIdle`).
  enum class BeeState : int32_t { Idle, Fly, FlyIdle };
  static constexpr const char* IdelAnim = "tingzhi";
  static constexpr const char* FlyAnim = "fei";
  static constexpr float FlyIdleMinTime = 3, FlyIdelMaxTime = 6;
  static constexpr float FlyTimeRate = 1;
  /// Degrees by which a bee leans. Its picture shows it from the side, so a larger angle would look like a
  /// fall.
  static constexpr float Tilt = 14;

  void Init(Ref<MapAnimalArea> area);
  void Step();
  void Fly();
  BeeState CurrState() const { return state_; }

  void OnPress(PointerEvent&) override;
  void OnTriggerEnter(Component& other) override;

 private:
  void SetState(BeeState state);
  void FlyFinish();
  void Flee();

  Ref<MapAnimalArea> area_;
  Ref<MapAnimalPoint> point_;
  Ref<SkeletalAnim> figure_;
  BeeState state_ = BeeState::Fly;
  float restSeconds_ = 0;
};

}  // namespace tansy
