#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Component.h"
#include "game/map/objects/MapObjectConfig.h"

namespace tansy {

/// An object of the town's map that the story builds, the player taps or the skin editor changes. Belongs to
/// the template of an area, or is a character. `MapManager` finds it by its id. Inactive if the table
/// "ObjectConfig" has no row for it.
class MapObject : public Component {
 public:
  /// Returns the name of the scene object, without "(Clone)".
  const std::string& ID();
  MapObjectConfig::ItemRef MapObjectItem();
  /// Returns the index of the object's look in the saved game. Returns -1 if the story hasn't given the
  /// object a look yet. Always returns 0 for an object with only one look.
  int32_t Skin();
  bool IsActive() { return MapObjectItem() != nullptr; }
  bool IsPress() const { return pressStart_ > 0; }
  bool IsPuase() const { return isPaused_; }
  void CancelPress();

  virtual void SetSkin(int32_t /*index*/) {}
  /// Returns the scene object that shows the look with this index; null if the look isn't loaded.
  virtual Ref<SceneObject> GetSkin(int32_t /*index*/) const { return {}; }
  virtual void PlayAnim(const std::string& /*name*/, bool /*loop*/, float /*startTime*/) {}
  virtual bool CanClick();
  virtual void OnClick() {}
  virtual bool CanPress();
  /// Called in every frame while the object is held for longer than a tap, with the seconds so far. Called
  /// with -1 when the press ends.
  virtual void OnHoldPress(float /*seconds*/) {}
  /// Pauses or resumes the object. Returns false if it was already in this state.
  virtual bool PauseOrResume(bool pause);
  /// Called by `MapManager` in every frame while the object is active.
  virtual void Step();
  /// Shows the look that `MapManager::User()` has chosen.
  virtual void RecoverSkin() { SetSkin(Skin()); }
  /// Shows or hides the object, depending on the story.
  virtual void CheckSkinActive() {}

  void OnCreate() override;
  void OnPress(PointerEvent&) override;
  void OnRelease(PointerEvent&) override { CancelPress(); }
  void OnTap(PointerEvent&) override;

 private:
  static constexpr double ShortestHold = 0.2;

  std::string id_;
  bool isPaused_ = false;
  /// Time at which the press began; 0 if the object isn't pressed.
  double pressStart_ = 0;
};

}  // namespace tansy
