#pragma once

#include <vector>

#include "game/map/objects/MapObject.h"

namespace tansy {

/// Leaves a footprint on the ground wherever one of its feet lifts off. The prints disappear after a while.
class MapFootPrint : public MapObject {
 public:
  /// A node on the ground, from which the height of the feet is measured. All feet must stand on the ground
  /// when this component is created.
  Ref<Node> footReference;
  std::vector<Ref<Node>> lFoots, rFoots;
  /// Template of a left footprint; right ones are mirrored.
  Ref<SceneObject> lFootPrint;
  /// Whether the object leaves footprints, for each of its looks. The first entry is for the look with the
  /// index `minActiveIndex`, the next entry for the look after it.
  std::vector<bool> actives;
  int32_t minActiveIndex = -1;
  float footPrintStandTimeLength = 1;

  void SetSkin(int32_t index) override;
  void Step() override;

  void OnCreate() override;

  HAS_MEMBERS(MapFootPrint)

 private:
  struct Foot {
    Ref<Node> node;
    bool isLeft;
    float rest;
    bool isOnGround = true;
  };
  void CheckGenerateFootPrint(Foot& foot, float referenceHeight) const;

  std::vector<Foot> feet_;
  bool isActive_ = false;
};

}  // namespace tansy
