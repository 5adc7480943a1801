#pragma once

#include <any>
#include <string>

#include "engine/tween/Tween.h"
#include "engine/ui/Text.h"

namespace tansy {

/// Something of the map that opens a panel: the wall with the player's name, and the letter box.
class MapClickObject : public Component {
 public:
  void OnCreate() override;
  void OnLateFrame() override;
  void OnTap(PointerEvent&) override;
  void OnPress(PointerEvent& event) override;
  void OnRelease(PointerEvent& event) override;

 private:
  /// Of the wall.
  Ref<Text> TMP_text;
};

/// A cloud over what is still to come. A tap makes it wobble, and says so.
class ClickCloud : public Component {
 public:
  Ref<Node> TweenTarget;

  /// With `reset` it begins at its full size.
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

/// Something small that answers a tap: its animator plays a state, which leads back by itself.
class TapAnswer : public Component {
 public:
  std::string state;

  void OnTap(PointerEvent&) override;

  HAS_MEMBERS(TapAnswer)
};

/// The mark over a building that is being built: a tap finishes it. It grows as the camera steps back.
class MapBuildingInfoObject : public Component {
 public:
  static constexpr float minScale = 1, maxScale = 2;

  /// The task, which its object is named after.
  std::string id;
  /// Shown while it can't be finished yet.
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
