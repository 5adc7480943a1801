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
  /// Name of the `CurveTemplate` with the path of a flight.
  static constexpr const char* FlyPath = "Butterfly_Glide_2d";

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

/// A bee that flies from flower to flower, lands on some and hovers over the others. It leans to the left or
/// to the right, whichever way it flies. The side is chosen at random when the bee is created.
class MapBee : public Component {
 public:
  /// A bee sits on a flower (`Idle`), flies to the next one (`Fly`), or hovers over a flower (`FlyIdle`).
  enum class BeeState : int32_t { Idle, Fly, FlyIdle };
  static constexpr const char* IdelAnim = "tingzhi";
  static constexpr const char* FlyAnim = "fei";
  static constexpr float FlyIdleMinTime = 3, FlyIdelMaxTime = 6;
  static constexpr float FlyTimeRate = 1;
  /// Degrees by which a bee is turned. Its picture shows it from the side, so it then hovers with its head
  /// up.
  static constexpr float Tilt = 75;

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
