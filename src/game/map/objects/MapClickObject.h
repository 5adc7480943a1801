#pragma once

#include <any>
#include <string>

#include "engine/tween/Tween.h"
#include "engine/ui/Text.h"

namespace tansy {

/// An object of the map that opens a panel: the wall with the player's name, or the letter box.
class MapClickObject : public Component {
 public:
  void OnCreate() override;
  void OnLateFrame() override;
  void OnTap(PointerEvent&) override;
  void OnPress(PointerEvent& event) override;
  void OnRelease(PointerEvent& event) override;

 private:
  /// The text with the player's name; null if this object is the letter box, not the wall with the name.
  Ref<Text> TMP_text;
};

/// A cloud over a part of the map that is still closed. A tap makes the cloud wobble and shows a hint.
class ClickCloud : public Component {
 public:
  Ref<Node> TweenTarget;

  /// Makes the object wobble by the given fractions of its size. Ends an earlier wobble with the same `name`.
  /// If `reset` is true, the object's scale is set to 1 first.
  static void PunchScale(Ref<SceneObject> object, const std::string& name, float seconds, float growX,
                         float growY, bool reset);

  void OnCreate() override;
  void OnDragBegin(PointerEvent&) override { IsDrag = true; }
  void OnDragEnd(PointerEvent&) override { IsDrag = false; }
  void OnDragCancel() override { IsDrag = false; }
  void OnTap(PointerEvent&) override;
  void OnBtnClicked();

  HAS_MEMBERS(ClickCloud)

 private:
  Vec3 targetScale{1};
  bool IsInTween = false;
  bool IsDrag = false;
};

/// The mark over a building under construction; a tap finishes the building. Grows as the camera zooms out.
/// This game never sets the status `Build`, but a saved game may contain it.
class MapBuildingInfoObject : public Component {
 public:
  static constexpr float minScale = 1, maxScale = 2;

  /// Id of the building's task. The object has the same name.
  std::string id;
  /// Shown while the building can't be finished yet; taps are ignored then.
  Ref<SceneObject> building;

  void UpdateActive();
  void OnOrthographicUpdate();
  void OnClick();

  void OnCreate() override;
  void OnTap(PointerEvent&) override;
  void OnDispose() override;

  HAS_MEMBERS(MapBuildingInfoObject)

 private:
  void OnUserTaskChanged(const std::any&) { UpdateActive(); }
};

}  // namespace tansy
