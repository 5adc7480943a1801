#pragma once

#include <limits>
#include <map>
#include <string>

#include "game/map/objects/MapObject.h"

namespace tansy {

class MapSkinAnim;

/// A map object that shows one of several looks: a ruin, the mended house, what the player chose
/// for it. Its child "Skins" holds those looks, its child "Collider" is what a finger meets.
///
/// A look is the template "<object>_<index>", such as "Well_0"; -1 is the one before the story
/// has given any. Where there is no such template, nothing stands there.
class MapEnviromentObject : public MapObject {
 public:
  /// Shows how the look came together, on a copy.
  bool SuppotAnimSkin = true;

  int32_t CurrentSkinIndex() const { return currentSkinIndex_; }
  const Ref<SceneObject>& CurrSkin() const { return currentSkin_; }
  Ref<SceneObject> GetSkin(int32_t index) const override;

  void SetSkin(int32_t index) override;
  /// A look that only a newer version has shows as the first one. The record keeps it for that version.
  void RecoverSkin() override;
  void CheckSkinActive() override;
  /// The story and the skin editor: the look comes in anew, with its animations.
  void SetTaskSkin(int32_t index);
  /// The decorations. The first look of a place comes without a show.
  void ChangeDress(int32_t index, bool isDefault);
  void SetActive(bool active);
  void PlayAnim(const std::string& name, bool loop, float startTime) override;
  void PlayChangeSkinAnim(bool assembles);

  /// Whether the object is mended and has more than one look.
  bool HasOtherLooks();
  /// Opens the skin editor for the object.
  void EditLooks();

  void OnHoldPress(float seconds) override;
  void OnClick() override;
  void OnCreate() override;

  HAS_MEMBERS(MapEnviromentObject)

 protected:
  /// Loads the current look. With `checks` it only shows when the story says so; with `speedsUp`
  /// it comes as it is in the end.
  void InstantiateSkin(bool checks, bool speedsUp);
  /// Another look has taken the place of the last one, whoever has asked for it.
  virtual void OnNewLook() {}
  /// Whether the story hides the object; then no finger meets it either.
  bool WillHideCurrSkin();

 private:
  static constexpr const char* NoSkin = "C_Area_Null";

  void ShowSkin(int32_t index);
  /// Puts a look that was loaded before in the place of the one that shows.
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
