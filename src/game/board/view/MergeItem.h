#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/core/Node.h"
#include "engine/tween/Tween.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy {

class MergeController;
class MergeItemData;
class UIMergeBase;

/// The view of one item on the board. The asset system makes and pools it, and the board's
/// controller binds it. Item and view know each other.
class MergeItem : public Pressable {
 public:
  /// Holds the picture.
  Ref<Node> spriteRootTran;
  Ref<SceneObject> mainIconSprite;
  Ref<UIMergeBase> uiMergeBase;
  Ref<MergeController> mergeController;
  std::shared_ptr<MergeItemData> ItemData;

  void InitItemInfo(Ref<UIMergeBase> mergeUI, Ref<MergeController> mergeSystem,
                    const std::shared_ptr<MergeItemData>& data);

  /// Whether it shows that a task of the dress-up event waits for it.
  bool IsTaskItem() const;
  /// Its place among the views, row by row.
  int32_t GetItemSiblingIndexByPos() const;

  // --- Ways. Meanwhile it can't be touched. --------------------------------------------------

  /// To the cell on which its item stands.
  void ReturnToSelfGridPos(bool showSelect);
  void PlayTween_Flying(Vec3 targetWorldPos, std::function<void()> completeCB, float durationScale);
  void PlayTween_CreateByScale();
  void PlayTween_CreateByFly(Vec3 targetWorldPos, bool deafaultJump);
  void PlayTween_FlyingFromStore(Vec3 startPos, Vec3 endPos, std::function<void()> completeCB);
  /// Then it is gone.
  void PlayTween_FlyingToStore();

  // --- Effects ---------------------------------------------------------------------------------

  /// It leans towards the one with which it can merge.
  void PlayTween_CanMerge2(Ref<Node> traget);
  void KillPlayTween_CanMerge();
  /// It jumps as the wave of a time booster passes.
  void PlayTween_BoxExpand(float delay);
  // These two can't be seen yet.
  void PlayTween_Devour(const std::string& /*swallowPrefab*/) {}
  void RefreshBagToMapEffet() {}
  // With each of these the view goes for good.
  void PlayTween_BeSwallow();
  void RefreshDestoryEffect();
  void ShowLockedOpenEffect(bool unspawnInFinish);

  /// Everything that moves on it stops; then it can go back to the pool.
  void BeforeUnspawn();

 private:
  void Leave();
  /// Above the board, until the way has come to its end.
  void Travel(Tween way, Vec3 targetWorldPos, std::function<void()> completeCB);

  Tween travel_;
  Tween hint_;
};

}  // namespace tansy
