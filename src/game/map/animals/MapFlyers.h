#pragma once

#include "engine/effects/SkeletalAnim.h"
#include "engine/tween/Tween.h"
#include "game/map/animals/MapAnimalArea.h"

namespace tansy {

class SortingGroup;

/// A sparrow. It sits where it came down, and hops away from a finger, though not far.
class MapBird : public Component {
 public:
  static constexpr const char* StartledAnim = "startled";

  void Init(Ref<MapAnimalArea> area, BirdType type, MapAnimalGenerateSource source);
  MapAnimalGenerateSource Source() const { return source_; }
  void SetNextPoint(Ref<MapBirdPoint> point) { nextPoint_ = point; }

  void OnPress(PointerEvent&) override;

 private:
  MapAnimalGenerateSource source_ = MapAnimalGenerateSource::Default;
  Ref<MapBirdPoint> nextPoint_;
};

/// Rests on a flower until a finger or a passer-by comes too near; then it flutters to another one,
/// head first.
class MapButterfly : public Component {
 public:
  /// Seconds of flight for each unit of the way.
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
  /// Where it was in the last frame of its flight.
  Vec3 place_{0};
};

/// Flies from flower to flower, perches on some and hovers over the others. Each leans to one side,
/// all its life.
class MapBee : public Component {
 public:
  enum class BeeState : int32_t { Idle, Fly, FlyIdle };
  static constexpr const char* IdelAnim = "tingzhi";
  static constexpr const char* FlyAnim = "fei";
  static constexpr float FlyIdleMinTime = 3, FlyIdelMaxTime = 6;
  static constexpr float FlyTimeRate = 1;
  /// Degrees. Its picture shows it from the side, so with more it would fall over.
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
  float rest_ = 0;
};

}  // namespace tansy
