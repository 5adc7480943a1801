#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/RunState.h"
#include "engine/core/Node.h"
#include "engine/tween/Tween.h"
#include "engine/ui/controls/Selectable.h"
#include "game/shell/tools/TapRest.h"
#include "sdk/foundation/util/IntVector2.h"

namespace tansy {

class Material;
class MergeController;
class MergeItemData;
class UIMergeBase;
enum class MergeItemChange;
enum class TaskOrderState : int32_t;

/// The kinds of animations of an item's view. A view plays at most one animation of each kind at a time.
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

/// The view of an item on the board. Reacts to taps and drags, plays the animations for changes of the item,
/// and shows marks for the item's state. `AssetSystem` creates the views and keeps unused ones in a pool;
/// `MergeController` connects each view with its item.
class MergeItem : public Pressable {
 public:
  /// The cell from which an item is being dragged; (0, 0) if none is. Only one item can be dragged at a time.
  static inline RunState<Osprey::IntVector2> CurDraggingPos;
  /// The material with which `PlayTween_CanMerge` lights up the picture of an item. Each view gets its own
  /// copy.
  static inline RunState<std::shared_ptr<Material>> hsvMat;

  /// Scale of the item's view on the board.
  float localScale = 1.1f;
  /// Scale of the view while the player drags it over the storage bag.
  float storeScale = 0.8f;
  /// Scale of the item's picture on the board and in a bubble. It is below 1 to leave room for the marks
  /// around the picture.
  static constexpr float pictureScale = 0.92f, pictureScaleInBubble = 0.72f;
  /// Parent of the item's picture.
  Ref<Node> spriteRootTran;
  Ref<SceneObject> mainIconSprite;
  Ref<UIMergeBase> uiMergeBase;
  Ref<MergeController> mergeController;
  std::shared_ptr<MergeItemData> ItemData;
  /// Whether the item can be dragged. False while its view disappears.
  bool IsCanMove = true;
  /// Whether the item may give something without a tap. False while it eats, and for a moment after the
  /// player has ended its cooldown; see `UIPanel_Merge::CloseAutoSpawnOut`.
  bool canSpawn = true;

  void OnCreate() override;
  void InitItemInfo(Ref<UIMergeBase> mergeUI, Ref<MergeController> mergeSystem,
                    const std::shared_ptr<MergeItemData>& data);

  /// Whether the item has a mark because a task of the story or of the dress-up event needs it.
  bool IsTaskItem() const;
  /// Returns the index of the item's cell, counted row by row. Of two items with the same `Hierarchy`, the
  /// one with the higher index is drawn above the other.
  int32_t GetItemSiblingIndexByPos() const;
  /// Returns the items around this one. Unused by this game.
  std::vector<std::shared_ptr<MergeItemData>> aroundItemData() const;
  /// Unused by this game.
  void SetItemSibling(int32_t index);
  /// Changes the order in which the views are drawn: "First" draws this view below all others, "Last" above
  /// them. Unused by this game.
  void SetItemSibling(const std::string& s);
  /// Returns whether the item can be put into the container bag. The bag accepts only the generators in
  /// `MergeLevelDefinition::LevelStoreItemDict`, and only one of each. The player must have reached the level
  /// that is listed there for the generator.
  bool IsCanStoreContainer() const;
  bool IsCanStoreTool() const;

  // --- Input ---------------------------------------------------------------------------------

  void OnTap(PointerEvent& event) override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override;

  // --- Movements. A moving view can't be touched. --------------------------------------------

  /// Moves the view back to the cell of its item, for instance after a drag. If `showSelect` is true, the
  /// frame of the selection then appears around it.
  void ReturnToSelfGridPos(bool showSelect);
  /// Moves the view in a straight line. This takes 0.2 seconds for any distance on the screen.
  /// `durationScale` has no visible effect; pass 1.
  void PlayTween_Flying(Vec3 targetWorldPos, std::function<void()> completeCB, float durationScale);
  /// Moves the view back to the cell of its item. Unused by this game.
  void PlayTween_FlyToOriginPos() { ReturnToSelfGridPos(false); }
  void PlayTween_CreateByScale();
  /// Moves the view of a new item to its cell in an arc. If `deafaultJump` is true, the arc always has the
  /// same height. Otherwise, its height grows with the distance.
  void PlayTween_CreateByFly(Vec3 targetWorldPos, bool deafaultJump);
  void PlayTween_FlyingFromStore(Vec3 startPos, Vec3 endPos, std::function<void()> completeCB);
  /// Animates the view to fly to the button that opens the bags, where it disappears.
  void PlayTween_FlyingToStore();

  // --- Effects ---------------------------------------------------------------------------------

  /// Plays the reaction to a tap: the picture grows for a moment and springs back.
  void PlayTween_Selected();
  /// Enlarges the object for a moment and animates it back to its size. `xGrowth` and `yGrowth` are the
  /// fractions of its width and height by which it grows. If an animation with the same name is still running
  /// on the object, it is stopped first. If `resetToRestingScaleFirst` is true, the animation starts at a
  /// scale of 1.
  static void PunchScale(Ref<SceneObject> object, const std::string& animationName, float time, float xGrowth,
                         float yGrowth, bool resetToRestingScaleFirst);
  /// Plays the hint that this item can merge with another one: the picture moves a little towards the other
  /// item and back.
  void PlayTween_CanMerge2(Ref<Node> traget);
  /// Plays another hint that the item can merge: the picture hops and lights up. Unused by this game.
  void PlayTween_CanMerge();
  /// Stops the hint that `PlayTween_CanMerge2` or `PlayTween_CanMerge` has started.
  void KillPlayTween_CanMerge();
  /// Ends the animation of `PlayTween_CanMerge` and hides the light behind the item. Unused by this game.
  void StopPlayTweenCanMergeShader();
  /// Sets the material that `PlayTween_CanMerge` lights up. By default, this is a copy of `hsvMat`.
  void GetMainIconMat(std::shared_ptr<Material> material) { currentMat = std::move(material); }
  /// Makes the picture hop once, to show the player that they can open the item.
  void PlayTween_BoxJump();
  void KillPlayTween_BoxJump();
  /// Plays the effect of a time booster, which shortens all cooldowns: the picture grows for a moment.
  /// `delay` is the number of seconds before the effect starts; it is longer for items far from the booster.
  void PlayTween_BoxExpand(float delay);
  /// Moves the energy mark up and down, to show the player that they can tap the item. Unused by this game.
  void PlayTween_Charge();
  /// Animates the size and colour of the energy mark, to show the player that they can tap the item.
  /// Unused by this game.
  void PlayTween_ChargeEnergyWave();
  /// Moves the picture up and down until `StopTween_BubbleFloat` is called. Unused by this game.
  void PlayTween_BubbleFloat();
  void StopTween_BubbleFloat();
  /// Plays the effect for a cooldown that the player has ended: a copy of the clock on the item flies to the
  /// item's centre and bursts.
  void PlayClearCDEffect();
  /// Plays the effect for an item that has just been moved from a bag to the board.
  void RefreshBagToMapEffet();
  void ShowBoxBrokeEffect(bool hideAfterAni);
  void ShowBubbleBrokeEffect(bool unspawnInFinish);
  void ShowLockedOpenEffect(bool unspawnInFinish);
  /// Plays the animation of this item eating another one. The view of the eaten item plays
  /// `PlayTween_BeSwallow`. `swallowPrefab` is ignored.
  void PlayTween_Devour(const std::string& swallowPrefab);
  /// Plays the animation of this item being eaten by another one, then removes the view.
  void PlayTween_BeSwallow();
  /// Plays the effect for an item that disappears from the board, then removes the view.
  void RefreshDestoryEffect();

  /// Ends the running animation of this kind by jumping to its last state.
  void StopPlayTween(MergeItemTweenType kind);
  /// Stops all animations without completing them. Called before the view is removed: a completed animation
  /// would still call its callback, which may use the view.
  void StopPlayAllTween();

  // --- Marks -------------------------------------------------------------------------------------

  /// Updates all marks except two: `RefreshDoubleEnergyIcon` updates the one for double energy, and
  /// `MergeGrid::RefreshTaskCheckIcon` the one for orders.
  void RefreshAllStates();
  /// Updates the marks in the next frame, since the caller may still change the item in this frame.
  Routine WaitToRefreshAllStates();
  void RefreshBoxState();
  void RefreshLockedState();
  /// Updates the marks that show whether a feature, such as the story's tasks, needs the item.
  void RefreshTaskCheckIcon();
  /// Updates the light behind the item. It is shown while the item has something to give, but only if the
  /// item's definition has `NeedShowSpawnEffect`.
  void RefreshSpawnEffect();
  /// Updates the sparkles on the item. They are shown while the item has something to give, but only if the
  /// item's definition has `NeedShowParticle`.
  void RefreshSpinEffect();
  /// Updates the energy mark, which shows that taps cost energy, and the clock that shows how long the item's
  /// cooldown still takes.
  void RefreshChargeAndClockState();
  void RefreshBubbleState();
  void RefreshSpeedUpEffect();
  /// Updates the small picture on a hungry item, which shows what the item wants to eat.
  void RefreshSwallowIcon();
  void RefreshBoosterEffect();
  void RefreshOrderExtraRewardEffect();
  void RefreshDoubleEnergyIcon();

  /// Shows whether an open order needs the item: a tick if other items of the order are missing, a bell if
  /// the player has all of them. `MergeGrid` shows another mark for this below the item's picture.
  void ShowOrderState(TaskOrderState state);

  void SetActiveLockedWidget(bool active);
  void SetActiveBoxWidget(bool active);
  void SetActiveSwallowyWidget(bool active);
  void SetActiveDoubleEnergyWidget(bool active);
  void SetActiveTaskWidget(bool active);
  void SetActiveChessTaskWidget(bool active);
  void SetActiveThemeTaskWidget(bool active);
  /// Shows or hides a mark for items that an exchange event needs. No feature uses the mark, but some
  /// pictures may contain it, so it has to be hidden.
  void SetActiveExchangeTaskWidget(bool active);
  void SetActiveChargeWidget(bool active);
  /// Shows or hides the clock of a cooldown. `sliderVal` is the fraction of the cooldown that is left.
  void SetActiveClockWidget(bool active, float sliderVal);
  void SetActiveSpawnEffect(bool active);
  void SetActiveSpinParticle(bool active);
  void SetActiveBubbleIcon(bool active);
  void SetActiveSpeedUpParticle(bool active);
  void SetActiveBeAffectParticle(bool active);

  /// Called every frame. Once a second, updates the marks that change with time. Also makes the item hop if
  /// it is a box that can be opened, or a generator that has stored as many items as it can.
  void OnFrame() override;
  /// If the item gives something without taps, creates an output now instead of waiting for the next
  /// `MergeController::Tick`.
  void TryAutoSpawn();
  /// If the item's time is over, removes the item now instead of waiting for the next
  /// `MergeController::Tick`.
  void DestroyObjByEndTime();

  /// Ends all animations and a running drag, so that the view can return to the pool.
  void BeforeUnspawn();

 private:
  bool IsOnBoard() const;
  bool CanBeDragged() const;
  /// Whether the view is being dragged over the storage bag. Always false for an item in a bubble, since the
  /// bag doesn't accept it.
  bool IsOverStore() const;
  void FollowFinger(const PointerEvent& event);
  void EndDrag();
  void PutIntoBag();
  /// Returns the index in the storage bag at which the player has dropped the item; -1 for the end of the
  /// bag.
  int32_t SlotBelow() const;
  void ShowTip(const std::string& text) const;

  /// Removes the view immediately.
  void RemoveView();
  /// Prepares the view for its last animation: draws it above the board and blocks touches. The caller then
  /// plays the animation and calls `RemoveView`.
  void PrepareRemoval();
  /// If the view is still moving to its place, puts it there immediately.
  void FinishMovement();
  void SetTouchable(bool on);
  /// Plays the animation `way`, then puts the view exactly at `targetWorldPos`. Until then, the view is drawn
  /// above the board and can't be touched.
  void PlayMovement(MergeItemTweenType kind, Tween way, Vec3 targetWorldPos,
                    std::function<void()> completeCB);
  /// Stops the running animation of this kind, and resets the picture's position, rotation and scale.
  void ResetAnimation(MergeItemTweenType kind);
  void Lift();
  void SetDown();

  Routine Routine_LockedOpen(bool unspawnInFinish);
  Routine Routine_BoxBrokeEffect(bool hideAfterAni);
  Routine Routine_BubbleBrokeEffect(bool unspawnInFinish);
  Routine Routine_Destroy();
  Routine Routine_Devour();

  void OnItemChanged(MergeItemChange change);
  /// Plays an effect on the item. If it is still playing, starts it again.
  void PlayEffect(Ref<SceneObject>& effect, const std::string& templateName);
  void ShowMark(Ref<SceneObject>& mark, const std::string& templateName, bool active);
  /// Shows or hides a mark that is drawn behind the item's picture.
  void ShowBehind(Ref<SceneObject>& mark, const std::string& templateName, bool active);
  /// Shows the item's shadow and sets the size of its picture. In a bubble, the item has no shadow and is
  /// smaller.
  void ShowGround();
  /// Shows or hides a mark that is part of the item's picture. Does nothing if the picture doesn't contain
  /// it.
  void ShowOwnMark(Ref<SceneObject>& mark, const char* name, bool active);
  /// Makes the item's picture darker while the item is locked or its cooldown runs.
  void RefreshLight();
  /// Shows the time until the item disappears, if it has a limited lifetime.
  void RefreshTimeLeft();
  bool CanGive() const;
  bool IsFullyCharged() const;
  void HopWhenFull();

  /// The value of `Clock::Time` from which another full generator may hop to invite a tap. Only one generator
  /// hops at a time.
  static inline RunState<double> nextHopOfAnyItem_;

  std::map<MergeItemTweenType, Tween> sequenceDict;
  bool isDragged_ = false;
  /// Begins when a tap selects the item. Protects a helper that works only once, such as the egg timer: if
  /// the tap bounces, the second one would use it up.
  TapRest useRest_;
  bool showingBorkeEffect = false;
  float countDownTimer = 0;
  /// The value of `Clock::Time` from which this item may hop again.
  double nextHopTime_ = 0;
  std::shared_ptr<Material> currentMat;
  /// Template name of the small picture in `_SwallowGO`: an item that this one wants to eat.
  std::string _lastSwallowPrefab;
  Ref<SceneObject> ground_, timeLeft_, tick_, bell_;
  Ref<SceneObject> _LockedWidget, _BoxWidget, _BoxBrokeEffect, _SwallowGO, _doubleEnergyGO, _DeadParticle,
      _TaskCheckWidget, _ThemeTaskCheckWidgt, _ExchangeTaskCheckWidgt, _ChessTaskCheckWidgt,
      _ChargeOverWidget, _ClockWidget, _SpawnEffect, _SpinParticle, _BubbleWidget, _BubbleBrokeEffect,
      _SpeedUpParticle, _BeAffectParticle, fromBagToMapEffect, _ClearCDEffect, _Boosterffect,
      _OrderExtraRewardEffect, devour, _timeBoosterParticle;
};

}  // namespace tansy
