#pragma once

#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "engine/core/SceneObject.h"

namespace tansy {

class MapAnimalPoint;
class MapBee;
class MapBird;
class MapBirdPoint;
class MapButterfly;
class MapTerrestrialAnimal;

enum class BirdType : int32_t {
  GraySparrow,
  BlueSparrow,
  YellowSparrow,
  BlackMagpie,
  WhiteHomer,
  Flamingo,
  Peacock,
  BaldEagle
};
ENUM_NAMES(BirdType, GraySparrow, BlueSparrow, YellowSparrow, BlackMagpie, WhiteHomer, Flamingo, Peacock,
           BaldEagle)

/// Why an animal is there.
enum class MapAnimalGenerateSource : int32_t { Default, BonusLevel };
ENUM_NAMES(MapAnimalGenerateSource, Default, BonusLevel)

/// Lets small animals live in a part of the map: sparrows that sit about, butterflies and bees that
/// fly from place to place, and others that come out of their hiding and go home again. It steps them.
class MapAnimalArea : public Component {
 public:
  /// Leaves out for any reason but these two.
  Ref<MapBird> AddMapBird(BirdType type, MapAnimalGenerateSource source);
  void AddMapButterfly();
  void AddMapBee();
  void RemoveMapBird(MapAnimalGenerateSource source);
  void RemoveMapBird(Ref<MapBird> bird);
  void DestroyBonusBirds() { RemoveMapBird(MapAnimalGenerateSource::BonusLevel); }
  void BirdsFlyToSouth(MapAnimalGenerateSource source) const;

  // Another point than the one to ignore, if there is one.
  Ref<MapBirdPoint> GetRandomMapBirdPoint(Ref<MapBirdPoint> ignore, BirdType type) const;
  Ref<MapAnimalPoint> GetRandomMapButterflyPoint(Ref<MapAnimalPoint> ignore) const;
  Ref<MapAnimalPoint> GetRandomMapBeePoint(Ref<MapAnimalPoint> ignore) const;

  /// The area lives once its task is done.
  void UpdateActive();
  /// Whether that was a change.
  bool PauseOrResume(bool pause);

  void OnCreate() override;
  void OnBegin() override;
  void OnLateFrame() override;

  HAS_MEMBERS(MapAnimalArea)

 private:
  template <class Animal>
  Ref<Animal> Spawn(const std::string& name, const Ref<Node>& holder) const;

  std::string TaskId;
  Ref<MapBirdPoint> southPoint;
  Ref<Node> birdsHolder, butterflysHolder, beeHolder;
  Ref<SceneObject> terrestrialAnimalsHolder;
  int32_t birdCount = 0, butterflyCount = 0, beeCount = 0;

  bool _pause = false;
  OrderedMap<BirdType, std::vector<Ref<MapBirdPoint>>> _mapBirdPoints;
  std::vector<Ref<MapAnimalPoint>> _mapButterflyPoints, _mapBeeFlyPoints;
  std::vector<Ref<MapBird>> _mapBirds;
  std::vector<Ref<MapButterfly>> _mapButterflys;
  std::vector<Ref<MapBee>> _mapBees;
  std::vector<Ref<MapTerrestrialAnimal>> _mapTerrestrialAnimals;
};

}  // namespace tansy
