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

/// Why an animal was created: as part of the town, or as an extra for a bonus level.
enum class MapAnimalGenerateSource : int32_t { Default, BonusLevel };
ENUM_NAMES(MapAnimalGenerateSource, Default, BonusLevel)

/// Manages the small animals in a part of the map: birds that sit, butterflies and bees that fly from point
/// to point, and ground animals that come out of their hiding places. Creates the birds, butterflies and
/// bees; ground animals are part of the map area's template.
class MapAnimalArea : public Component {
 public:
  /// Creates a bird. Returns null if the area has no points for this type, or the type has no template.
  Ref<MapBird> AddMapBird(BirdType type, MapAnimalGenerateSource source);
  void AddMapButterfly();
  void AddMapBee();
  void RemoveMapBird(MapAnimalGenerateSource source);
  void RemoveMapBird(Ref<MapBird> bird);
  /// Unused by this game.
  void DestroyBonusBirds() { RemoveMapBird(MapAnimalGenerateSource::BonusLevel); }
  /// Tells all birds that were created for `source` that their next point is `southPoint`. The birds only
  /// store the point and don't fly there.
  /// Unused by this game.
  void BirdsFlyToSouth(MapAnimalGenerateSource source) const;

  /// Returns a random point for birds of this type, but never `southPoint`. Returns `ignore` only if there is
  /// no other point.
  Ref<MapBirdPoint> GetRandomMapBirdPoint(Ref<MapBirdPoint> ignore, BirdType type) const;
  /// Returns a random point for butterflies. Returns `ignore` only if there is no other point.
  Ref<MapAnimalPoint> GetRandomMapButterflyPoint(Ref<MapAnimalPoint> ignore) const;
  /// Returns a random point for bees. Returns `ignore` only if there is no other point.
  Ref<MapAnimalPoint> GetRandomMapBeePoint(Ref<MapAnimalPoint> ignore) const;

  /// Shows the animals if `TaskId` is empty or the story task with this id is finished; hides them otherwise.
  void UpdateActive();
  /// Pauses or resumes all animals of the area. They are hidden while they are paused. Returns false if they
  /// were already in this state.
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
