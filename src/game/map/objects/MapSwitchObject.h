#pragma once

#include <string>

#include "engine/effects/SkeletalAnim.h"
#include "game/map/objects/MapEnviromentObject.h"

namespace tansy {

/// A map object that a tap switches on and off, such as a lamp or a fountain. Its look contains a
/// `SkeletalAnim` with an animation for each state and for each change between them.
class MapSwitchObject : public MapEnviromentObject {
 public:
  /// Seconds until the object switches off automatically; 0 or less keeps it on.
  float autoOffTimeLength = -1;
  std::string offAnimName = "OffStill", onAnimName = "OnStill";
  std::string offToOnAnimName = "OffToOn", onToOffAnimName = "OnToOff";
  bool isDefaultOff = true;

  void SetSkin(int32_t index) override;
  void PlaySwitchAnim(const std::string& name);
  void OnClick() override;
  void Step() override;

  HAS_MEMBERS(MapSwitchObject)

 protected:
  void OnNewLook() override;

 private:
  void OnAnimComplete(const AnimationEntry& track);

  float timeLeft_ = 0;
  Ref<SkeletalAnim> figure_;
};

}  // namespace tansy
