#pragma once

#include <string>

#include "engine/effects/SkeletalAnim.h"
#include "game/map/objects/MapEnviromentObject.h"

namespace tansy {

/// Something of the map that a tap switches on and off: a lamp, a fountain. The figure in its look
/// has an animation for each state, and for each way between them.
class MapSwitchObject : public MapEnviromentObject {
 public:
  /// Seconds after which it goes off by itself; 0 or less for never.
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
