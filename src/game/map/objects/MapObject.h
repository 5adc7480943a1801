#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Component.h"
#include "game/map/objects/MapObjectConfig.h"

namespace tansy {

/// Everything on the town's map that the story builds, the player taps or the skin editor
/// changes. Stands in the template of an area, or is a character. The map's manager keeps it by
/// its id; one without a row in "ObjectConfig" is never there.
class MapObject : public Component {
 public:
  /// The name of its object.
  const std::string& ID();
  MapObjectConfig::ItemRef MapObjectItem();
  /// The look that the player's story has come to; -1 for none yet.
  int32_t Skin();
  bool IsActive() { return MapObjectItem() != nullptr; }
  bool IsPress() const { return pressStart_ > 0; }
  bool IsPuase() const { return isPaused_; }
  void CancelPress();

  virtual void SetSkin(int32_t /*index*/) {}
  /// None unless that look was loaded.
  virtual Ref<SceneObject> GetSkin(int32_t /*index*/) const { return {}; }
  virtual void PlayAnim(const std::string& /*name*/, bool /*loop*/, float /*startTime*/) {}
  virtual bool CanClick();
  virtual void OnClick() {}
  virtual bool CanPress();
  /// The seconds that a finger has been held, and -1 once it no longer is.
  virtual void OnHoldPress(float /*seconds*/) {}
  /// Whether that was a change.
  virtual bool PauseOrResume(bool pause);
  /// Each frame, by the map's manager, while the object is active.
  virtual void Step();
  /// Takes the look that the map's user has.
  virtual void RecoverSkin() { SetSkin(Skin()); }
  /// Shows or goes, as the story says.
  virtual void CheckSkinActive() {}

  void OnCreate() override;
  void OnPress(PointerEvent&) override;
  void OnRelease(PointerEvent&) override { CancelPress(); }
  void OnTap(PointerEvent&) override;

 private:
  static constexpr double ShortestHold = 0.2;

  std::string id_;
  bool isPaused_ = false;
  /// 0 while nobody presses.
  double pressStart_ = 0;
};

}  // namespace tansy
