#pragma once

#include <memory>
#include <string>

#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"

namespace tansy {

class MergeController;
class MergeItemData;

/// The view of a bubble with an item inside, which floats over the board until its time is over. A pushed or
/// thrown bubble drifts and bounces off the edges of its area; a resting bubble sways. Unused by this game.
class BubbleItem : public Component {
 public:
  /// The limits of the bubble's position, relative to its parent.
  static constexpr int32_t Max_x = 442, Max_y = 442, Min_x = -442, Min_y = -732;

  Ref<Node> _rootTrans;
  Ref<SceneObject> _bubble;
  Ref<MergeController> mergeController;
  std::shared_ptr<MergeItemData> ItemData;

  void InitWithData(const std::shared_ptr<MergeItemData>& item, Ref<MergeController> controller);
  /// Opens the bubble before its time is over, and gives the player the item inside.
  void UnlockBubble();
  /// Ends all movement and effects, and disables the bubble, so that it can return to the pool.
  void StopAllBubbleStates();

  /// Puts an item on a free cell near the bubble, or into the reward box if the board is full.
  void CreateItemFromBubble(const std::string& prefabName, bool selected);
  void ShowBubbleParticle();
  void StopBubbleParticle();

  /// Moves the bubble, and makes it burst when its time is over.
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
  /// Moves the bubble back into its area. Returns whether it was outside.
  bool CheckLocalPosition();
  void FollowFinger(const PointerEvent& event);
  /// Animates the item to fly into the reward box because the board is full.
  void ShowAddToRewardBoxTween(const std::string& prefabName);
  void Break(const std::string& content, bool selected);
  void PlayBubbleBrokeEffect();
  Routine WaitToUnspawnBubble();

  Ref<SceneObject> _itemObj, _bubbleBroke;
  /// Velocity of the bubble in world units per second.
  Vec2 velocity_{0, 0};
  Vec3 _lastPos{0, 0, 0}, _lastDragPos{0, 0, 0}, _offsetPos{0, 0, 0};
  float _checkInterval = 0;
  float restSeconds_ = 0;
  bool _onDragging = false;
  Tween _floatTween;
};

}  // namespace tansy
