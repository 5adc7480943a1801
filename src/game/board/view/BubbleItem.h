#pragma once

#include <memory>
#include <string>

#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"

namespace tansy {

class MergeController;
class MergeItemData;

/// The view of a bubble that floats over the board with an item inside, until its time is over.
/// Pushed or thrown it drifts, and bounces off the edges of its area; at rest it sways.
class BubbleItem : public Component {
 public:
  /// Where it stays, in its parent's units.
  static constexpr int32_t Max_x = 442, Max_y = 442, Min_x = -442, Min_y = -732;

  Ref<Node> _rootTrans;
  Ref<SceneObject> _bubble;
  Ref<MergeController> mergeController;
  std::shared_ptr<MergeItemData> ItemData;

  void InitWithData(const std::shared_ptr<MergeItemData>& item, Ref<MergeController> controller);
  /// The item comes free before its time.
  void UnlockBubble();
  /// It no longer floats and can't be touched; then it can go back to the pool.
  void StopAllBubbleStates();

  /// Onto the nearest free cell, or into the reward box.
  void CreateItemFromBubble(const std::string& prefabName, bool selected);
  void ShowBubbleParticle();
  void StopBubbleParticle();

  /// It breaks when its time is over.
  void OnFrame() override;
  void OnTap(PointerEvent& event) override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override { _onDragging = false; }

  HAS_MEMBERS(BubbleItem)

 private:
  void InitUI();
  void Drift(float seconds);
  void BubbleFloat();
  void StopTweenBubbleFloat();
  /// True when it was beyond the edge of its area.
  bool CheckLocalPosition();
  void FollowFinger(const PointerEvent& event);
  /// What was inside and found no cell flies into the reward box.
  void ShowAddToRewardBoxTween(const std::string& prefabName);
  void Break(const std::string& content, bool selected);
  void PlayBubbleBrokeEffect();
  Routine WaitToUnspawnBubble();

  Ref<SceneObject> _itemObj, _bubbleBroke;
  /// In units of the world a second.
  Vec2 velocity_{0, 0};
  Vec3 _lastPos{0, 0, 0}, _lastDragPos{0, 0, 0}, _offsetPos{0, 0, 0};
  float _checkInterval = 0;
  float restsFor_ = 0;
  bool _onDragging = false;
  Tween _floatTween;
};

}  // namespace tansy
