#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>

#include "base/RunState.h"
#include "engine/core/Node.h"
#include "engine/tween/Tween.h"
#include "engine/ui/controls/Selectable.h"
#include "sdk/foundation/util/IntVector2.h"

namespace tansy {

class Material;
class MergeController;
class MergeItemData;
class UIMergeBase;
enum class MergeItemChange;
enum class TaskOrderState : int32_t;

/// The kinds of animations of a view. A view plays only one animation of each kind at a time.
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

/// The view of an item on the board. Handles taps and drags, plays the animations that the rules start, and
/// shows marks for the item's state. `AssetSystem` creates and pools the views; `MergeController` connects
/// them with the items. Item and view refer to each other.
class MergeItem : public Pressable {
 public:
  /// The cell of the dragged item; (0, 0) if there is none. Only one item can be dragged at a time.
  static inline RunState<Osprey::IntVector2> CurDraggingPos;
  /// The material of which the picture of a hinted item gets a copy.
  static inline RunState<std::shared_ptr<Material>> hsvMat;

  /// Scale of the view on the board.
  float localScale = 1.1f;
  /// Scale of the view while it is dragged over the storage bag.
  float storeScale = 0.8f;
  /// Scale of the picture on the board and in a bubble. Leaves room for the marks around the picture.
  static constexpr float pictureScale = 0.92f, pictureScaleInBubble = 0.72f;
  /// Parent of the picture.
  Ref<Node> spriteRootTran;
  Ref<SceneObject> mainIconSprite;
  Ref<UIMergeBase> uiMergeBase;
  Ref<MergeController> mergeController;
  std::shared_ptr<MergeItemData> ItemData;
  /// Whether the item can be dragged. False while the view disappears.
  bool IsCanMove = true;
  /// Whether the item may give something without a tap.
  bool canSpawn = true;

  void OnCreate() override;
  void InitItemInfo(Ref<UIMergeBase> mergeUI, Ref<MergeController> mergeSystem,
                    const std::shared_ptr<MergeItemData>& data);

  /// Whether the item has the mark of something that a task of the story or of the dress-up event needs.
  bool IsTaskItem() const;
  /// Index of the item's cell, row by row.
  int32_t GetItemSiblingIndexByPos() const;
  /// Unused by this game.
  void SetItemSibling(int32_t index);
  /// Moves the view below all others for "First", or above them for "Last". Unused by this game.
  void SetItemSibling(const std::string& s);
  /// Whether the container bag accepts the item. It accepts containers from a certain player level on, and
  /// only one of each template.
  bool IsCanStoreContainer() const;
  bool IsCanStoreTool() const;

  // --- Input ---------------------------------------------------------------------------------

  void OnTap(PointerEvent& event) override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override;

  // --- Movements. A moving view can't be touched. --------------------------------------------

  /// Moves the view back to the cell of its item.
  void ReturnToSelfGridPos(bool showSelect);
  void PlayTween_Flying(Vec3 targetWorldPos, std::function<void()> completeCB, float durationScale);
  void PlayTween_CreateByScale();
  void PlayTween_CreateByFly(Vec3 targetWorldPos, bool deafaultJump);
  void PlayTween_FlyingFromStore(Vec3 startPos, Vec3 endPos, std::function<void()> completeCB);
  /// Moves the view into the button of the bag, where it disappears.
  void PlayTween_FlyingToStore();

  // --- Effects ---------------------------------------------------------------------------------

  /// Plays the reaction to a tap: the picture grows for a moment and springs back.
  void PlayTween_Selected();
  /// Enlarges the object for a moment, by the given fractions of its width and height, and animates it back.
  static void PunchScale(Ref<SceneObject> object, const std::string& animationName, float time, float xGrowth,
                         float yGrowth, bool resetToRestingScaleFirst);
  /// Animates the picture to lean towards an item with which this one can merge.
  void PlayTween_CanMerge2(Ref<Node> traget);
  /// Animates the picture to hop and light up. Unused by this game.
  void PlayTween_CanMerge();
  void KillPlayTween_CanMerge();
  /// Rewinds the hint and hides the light behind the item. Unused by this game.
  void StopPlayTweenCanMergeShader();
  /// Sets the material that `PlayTween_CanMerge` lights up. By default, this is a copy of `hsvMat`.
  void GetMainIconMat(std::shared_ptr<Material> material) { currentMat = std::move(material); }
  /// Plays a hop that shows that the player can open the item.
  void PlayTween_BoxJump();
  void KillPlayTween_BoxJump();
  /// Plays a jump after `delay` seconds, when the wave of a time booster reaches the item.
  void PlayTween_BoxExpand(float delay);
  /// Moves the energy mark up and down, to invite a tap. Unused by this game.
  void PlayTween_Charge();
  /// Animates the size and colour of the energy mark, to invite a tap. Unused by this game.
  void PlayTween_ChargeEnergyWave();
  /// Moves the picture up and down until `StopTween_BubbleFloat` is called. Unused by this game.
  void PlayTween_BubbleFloat();
  void StopTween_BubbleFloat();
  /// Plays the effect of a cleared cooldown: a copy of the item's clock flies to its centre and bursts.
  void PlayClearCDEffect();
  /// Plays the effect of an item that has just come out of a bag.
  void RefreshBagToMapEffet();
  void ShowBoxBrokeEffect(bool hideAfterAni);
  void ShowBubbleBrokeEffect(bool unspawnInFinish);
  void ShowLockedOpenEffect(bool unspawnInFinish);
  /// Plays the animation of eating another item. The view of the eaten item plays `PlayTween_BeSwallow`.
  void PlayTween_Devour(const std::string& swallowPrefab);
  /// Plays the animation of being eaten, then removes the view.
  void PlayTween_BeSwallow();
  /// Plays the effect of an item that disappears, then removes the view.
  void RefreshDestoryEffect();

  /// Jumps to the end of the animation.
  void StopPlayTween(MergeItemTweenType kind);
  /// Stops all animations where they are. Completing them would call back a view that is about to be removed.
  void StopPlayAllTween();

  // --- Marks -------------------------------------------------------------------------------------

  /// Updates all marks except the one for double energy, which `RefreshDoubleEnergyIcon` updates.
  void RefreshAllStates();
  /// Updates the marks in the next frame, since the caller may still change the item in this one.
  Routine WaitToRefreshAllStates();
  void RefreshBoxState();
  void RefreshLockedState();
  /// Updates the marks of features that need the item.
  void RefreshTaskCheckIcon();
  /// Updates the light behind the item, which shows that a tap can get something out of it now.
  void RefreshSpawnEffect();
  /// Updates the sparkles on the item, which show that a tap can get something out of it now.
  void RefreshSpinEffect();
  /// Updates the energy mark, and the clock that shows when the item can give something again.
  void RefreshChargeAndClockState();
  void RefreshBubbleState();
  void RefreshSpeedUpEffect();
  /// Updates the picture of what the item wants to eat next.
  void RefreshSwallowIcon();
  void RefreshBoosterEffect();
  void RefreshOrderExtraRewardEffect();
  void RefreshDoubleEnergyIcon();

  /// Shows a tick on the item if an order that needs it is partly complete, or a bell if the order is
  /// complete. The mark of the cell, which `MergeGrid` shows, lies below the picture.
  void ShowOrderState(TaskOrderState state);

  void SetActiveLockedWidget(bool active);
  void SetActiveBoxWidget(bool active);
  void SetActiveSwallowyWidget(bool active);
  void SetActiveDoubleEnergyWidget(bool active);
  void SetActiveTaskWidget(bool active);
  void SetActiveChessTaskWidget(bool active);
  void SetActiveThemeTaskWidget(bool active);
  /// No feature uses this mark, but a picture may contain it.
  void SetActiveExchangeTaskWidget(bool active);
  void SetActiveChargeWidget(bool active);
  /// Shows or hides the clock of a cooldown. `sliderVal` is the fraction of the cooldown that is left.
  void SetActiveClockWidget(bool active, float sliderVal);
  void SetActiveSpawnEffect(bool active);
  void SetActiveSpinParticle(bool active);
  void SetActiveBubbleIcon(bool active);
  void SetActiveSpeedUpParticle(bool active);
  void SetActiveBeAffectParticle(bool active);

  /// Once a second, updates the marks that depend on time and animates waiting items to hop.
  void OnFrame() override;
  /// If the item gives something without taps, creates an output now, without waiting for the next tick.
  void TryAutoSpawn();
  /// If the item's time is over, removes it now, without waiting for the next tick.
  void DestroyObjByEndTime();

  /// Ends all animations and the drag, so that the view can return to the pool.
  void BeforeUnspawn();

 private:
  bool IsOnBoard() const;
  bool CanBeDragged() const;
  /// Whether the view is over the storage bag. Always false for an item in a bubble, which the bag doesn't
  /// accept.
  bool IsOverStore() const;
  void FollowFinger(const PointerEvent& event);
  void EndDrag();
  void PutIntoBag();
  /// Returns the index at which the item was dropped into the bag; -1 for the end.
  int32_t SlotBelow() const;
  void ShowTip(const std::string& text) const;

  void Leave();
  /// Moves the view above the board until it is removed. It can't be touched any more.
  void TakeLeave();
  /// Completes a movement that is still running.
  void Arrive();
  void SetTouchable(bool on);
  /// Moves the view above the board until the movement has ended.
  void Travel(MergeItemTweenType kind, Tween way, Vec3 targetWorldPos, std::function<void()> completeCB);
  /// Stops the last animation of this kind where it is, and resets the picture.
  void Rest(MergeItemTweenType kind);
  void Lift();
  void SetDown();

  Routine Routine_LockedOpen(bool unspawnInFinish);
  Routine Routine_BoxBrokeEffect(bool hideAfterAni);
  Routine Routine_BubbleBrokeEffect(bool unspawnInFinish);
  Routine Routine_Destroy();
  Routine Routine_Devour();

  void OnItemChanged(MergeItemChange change);
  /// Shows an effect. If it is still being shown, restarts it.
  void Burst(Ref<SceneObject>& effect, const std::string& templateName);
  void ShowMark(Ref<SceneObject>& mark, const std::string& templateName, bool active);
  /// Shows a mark behind the picture.
  void ShowBehind(Ref<SceneObject>& mark, const std::string& templateName, bool active);
  /// Shows the item's shadow. In a bubble, the item has no shadow and is smaller.
  void ShowGround();
  /// Shows a mark that only some pictures contain.
  void ShowOwnMark(Ref<SceneObject>& mark, const char* name, bool active);
  /// Dims the picture while the item is locked or its cooldown runs.
  void RefreshLight();
  void RefreshCrown();
  /// Shows how long the item stays, if its time is limited.
  void RefreshTimeLeft();
  bool CanGive() const;
  bool IsFullyCharged() const;
  void HopWhenFull();

  /// Until this time, no other fully charged generator on the board hops.
  static inline RunState<double> nextHop_;

  std::map<MergeItemTweenType, Tween> sequenceDict;
  bool isDragged_ = false;
  bool showingBorkeEffect = false;
  float countDownTimer = 0;
  double hopsAgain_ = 0;
  std::shared_ptr<Material> currentMat;
  /// The name of the dish that the swallow icon shows.
  std::string _lastSwallowPrefab;
  Ref<SceneObject> ground_, crown_, timeLeft_, tick_, bell_;
  Ref<SceneObject> _LockedWidget, _BoxWidget, _BoxBrokeEffect, _SwallowGO, _doubleEnergyGO, _DeadParticle,
      _TaskCheckWidget, _ThemeTaskCheckWidgt, _ExchangeTaskCheckWidgt, _ChessTaskCheckWidgt,
      _ChargeOverWidget, _ClockWidget, _SpawnEffect, _SpinParticle, _BubbleWidget, _BubbleBrokeEffect,
      _SpeedUpParticle, _BeAffectParticle, fromBagToMapEffect, _ClearCDEffect, _Boosterffect,
      _OrderExtraRewardEffect, devour, _timeBoosterParticle;
};

}  // namespace tansy
