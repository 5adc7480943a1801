#pragma once

#include <limits>
#include <map>
#include <string>

#include "game/map/objects/MapObject.h"

namespace tansy {

class MapSkinAnim;

/// A map object that has several looks, such as a ruin, the repaired house and the player's own choices. Its
/// child "Skins" holds the loaded looks, its child "Collider" receives touches.
///
/// A look is the template "<object>_<index>", such as "Well_0". The index is -1 until the story gives the
/// object its first look. If a look has no template, nothing is shown.
class MapEnviromentObject : public MapObject {
 public:
  /// Whether `PlayChangeSkinAnim` plays on a copy of the look, which is destroyed afterwards.
  /// Unused by this game.
  bool SuppotAnimSkin = true;

  int32_t CurrentSkinIndex() const { return currentSkinIndex_; }
  const Ref<SceneObject>& CurrSkin() const { return currentSkin_; }
  Ref<SceneObject> GetSkin(int32_t index) const override;

  /// Shows the look with this index, without its entrance animations.
  void SetSkin(int32_t index) override;
  /// Shows the look that `MapManager::User()` has chosen. If this version of the game doesn't know the look,
  /// shows the first one; the saved choice stays for a newer version.
  void RecoverSkin() override;
  void CheckSkinActive() override;
  /// Changes the look while the player watches, in a cut scene or the skin editor: the entrance animations of
  /// the new look play. Does nothing if the object already has this look.
  void SetTaskSkin(int32_t index);
  /// Shows a look that the player tries on or has chosen as a decoration. Plays the animation "dressup" on
  /// the object. Also plays the look's own animations, unless `isDefault` is true.
  void ChangeDress(int32_t index, bool isDefault);
  void SetActive(bool active);
  void PlayAnim(const std::string& name, bool loop, float startTime) override;
  /// If `assembles` is true, plays the animation in which the current look is put together from its parts.
  /// Otherwise only ends the running animation. Unused by this game.
  void PlayChangeSkinAnim(bool assembles);

  /// Whether the object is repaired and has more than one look.
  bool HasOtherLooks();
  /// Opens the skin editor for the object.
  void EditLooks();

  void OnHoldPress(float seconds) override;
  void OnClick() override;
  void OnCreate() override;

  HAS_MEMBERS(MapEnviromentObject)

 protected:
  /// Loads the current look. If `checks` is true, loads it only if the object is visible at the current point
  /// of the story. If `speedsUp` is true, the look's animations are skipped to their end.
  void InstantiateSkin(bool checks, bool speedsUp);
  /// Called after the object has changed its look. Also called for its first look.
  virtual void OnNewLook() {}
  /// Returns whether the story hides the object. If so, also stops it from receiving touches.
  bool WillHideCurrSkin();

 private:
  static constexpr const char* NoSkin = "C_Area_Null";

  void ShowSkin(int32_t index);
  /// Replaces the current look with one that is already loaded.
  void SwitchTo(const Ref<SceneObject>& skin);
  bool IsShown();
  void SetTouchable(bool touchable);

  Ref<MapSkinAnim> skinHolder_;
  std::map<int32_t, Ref<SceneObject>> skins_;
  Ref<SceneObject> currentSkin_;
  int32_t currentSkinIndex_ = std::numeric_limits<int32_t>::min();
  Ref<SceneObject> collider_;
  bool isHeld_ = false;
  bool showsRing_ = false;
};

}  // namespace tansy
