#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "base/RunState.h"
#include "engine/core/Node.h"
#include "engine/tween/Tween.h"
#include "engine/ui/controls/Selectable.h"
#include "sdk/foundation/util/IntVector2.h"

namespace tansy {

class MergeController;
class MergeItemData;
class UIMergeBase;
enum class MergeItemChange;

/// What can move on a view: one of each kind at a time.
enum class MergeItemTweenType {
  CreateByFlying,
  CreateByScale,
  Select,
  Flying,
  ChargeTween,
  BoxJump,
  CanMergeTween,
  OpenPack,
  BubbleFloat,
  BoxExpand,
  FlyingFromStore,
  FlyingToStore,
  SwallowGO,
};

/// The view of one item on the board: it takes the player's taps and drags, moves as the rules
/// say, and wears the marks of its item's state. The asset system makes and pools it, and the
/// board's controller binds it. Item and view know each other.
class MergeItem : public Pressable {
 public:
  /// The cell of the dragged item; (0, 0) while there is none. One at a time in the whole game.
  static inline RunState<Osprey::IntVector2> CurDraggingPos;

  /// On the board, and over the storage.
  float localScale = 1.1f;
  float storeScale = 0.8f;
  /// Holds the picture.
  Ref<Node> spriteRootTran;
  Ref<SceneObject> mainIconSprite;
  Ref<UIMergeBase> uiMergeBase;
  Ref<MergeController> mergeController;
  std::shared_ptr<MergeItemData> ItemData;
  /// Not while it is eaten.
  bool IsCanMove = true;
  /// Whether its item may give by itself.
  bool canSpawn = true;

  void InitItemInfo(Ref<UIMergeBase> mergeUI, Ref<MergeController> mergeSystem,
                    const std::shared_ptr<MergeItemData>& data);

  /// Whether it shows that a task of the dress-up event waits for it.
  bool IsTaskItem() const;
  /// Its place among the views, row by row.
  int32_t GetItemSiblingIndexByPos() const;
  /// Whether the bag of generators takes it: from a certain level on, and one of each.
  bool IsCanStoreContainer() const;
  bool IsCanStoreTool() const;

  // --- The player's hand ---------------------------------------------------------------------

  void OnTap(PointerEvent& event) override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override;

  // --- Ways. Meanwhile it can't be touched. --------------------------------------------------

  /// To the cell on which its item stands.
  void ReturnToSelfGridPos(bool showSelect);
  void PlayTween_Flying(Vec3 targetWorldPos, std::function<void()> completeCB, float durationScale);
  void PlayTween_CreateByScale();
  void PlayTween_CreateByFly(Vec3 targetWorldPos, bool deafaultJump);
  void PlayTween_FlyingFromStore(Vec3 startPos, Vec3 endPos, std::function<void()> completeCB);
  /// Into the bag's button. Then it is gone.
  void PlayTween_FlyingToStore();

  // --- Effects ---------------------------------------------------------------------------------

  /// It gives way under a tap and springs back.
  void PlayTween_Selected();
  /// It leans towards the one with which it can merge.
  void PlayTween_CanMerge2(Ref<Node> traget);
  void KillPlayTween_CanMerge();
  /// It jumps as the wave of a time booster passes.
  void PlayTween_BoxExpand(float delay);
  /// It swallows what another view loses with PlayTween_BeSwallow.
  void PlayTween_Devour(const std::string& swallowPrefab);
  /// It can't be seen yet.
  void RefreshBagToMapEffet() {}
  // With each of these the view goes for good.
  void PlayTween_BeSwallow();
  void RefreshDestoryEffect();
  void ShowLockedOpenEffect(bool unspawnInFinish);

  // --- Marks -------------------------------------------------------------------------------------

  void RefreshAllStates();
  void RefreshBoxState();
  void RefreshLockedState();
  void RefreshBubbleState();
  /// Energy for what a tap can get out of it, or a clock until it can.
  void RefreshChargeAndClockState();

  /// Clocks run on.
  void OnFrame() override;

  /// Everything that moves on it stops, and so does its drag; then it can go back to the pool.
  void BeforeUnspawn();

 private:
  bool IsOnBoard() const;
  bool CanBeDragged() const;
  /// Whether it lies over the storage, which takes no bubbles.
  bool IsOverStore() const;
  void FollowFinger(const PointerEvent& event);
  void EndDrag();
  void PutIntoBag();
  /// The slot before which it was let go; -1 behind them all.
  int32_t SlotBelow() const;
  void ShowTip(const std::string& text) const;

  void Leave();
  void LeaveAfter(Tween farewell);
  /// A way that is under way ends at once, at its end.
  void Arrive();
  /// Above the board, until the way has come to its end.
  void Travel(MergeItemTweenType kind, Tween way, Vec3 targetWorldPos, std::function<void()> completeCB);

  void OnItemChanged(MergeItemChange change);
  void ShowMark(Ref<SceneObject>& mark, const std::string& templateName, Ref<Node> parent, bool active);

  std::map<MergeItemTweenType, Tween> sequenceDict;
  bool isDragged_ = false;
  float countDownTimer = 0;
  Ref<SceneObject> _LockedWidget, _BoxWidget, _BubbleWidget, _ChargeOverWidget, _doubleEnergyGO, _ClockWidget;
};

}  // namespace tansy
