#pragma once

#include <vector>

#include "game/map/objects/MapObject.h"

namespace tansy {

/// Leaves a print on the ground wherever one of its feet lifts off, for a while.
class MapFootPrint : public MapObject {
 public:
  /// Feet are on the ground when they are as far above this as at the beginning.
  Ref<Node> footReference;
  std::vector<Ref<Node>> lFoots, rFoots;
  /// Of a left foot.
  Ref<SceneObject> lFootPrint;
  /// Whether each look leaves prints, from the one of this index on.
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
