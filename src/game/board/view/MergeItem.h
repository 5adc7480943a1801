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
  /// What the pictures of hinted items have copies of.
  static inline RunState<std::shared_ptr<Material>> hsvMat;

  /// On the board, and over the storage.
  float localScale = 1.1f;
  float storeScale = 0.8f;
  /// Of the picture, which leaves room for the marks around it.
  static constexpr float pictureScale = 0.92f, pictureScaleInBubble = 0.72f;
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

  void OnCreate() override;
  void InitItemInfo(Ref<UIMergeBase> mergeUI, Ref<MergeController> mergeSystem,
                    const std::shared_ptr<MergeItemData>& data);

  /// Whether it shows that a task of the dress-up event waits for it.
  bool IsTaskItem() const;
  /// Its place among the views, row by row.
  int32_t GetItemSiblingIndexByPos() const;
  void SetItemSibling(int32_t index);
  /// "First", below all others, or "Last", above them.
  void SetItemSibling(const std::string& s);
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
  /// The object's scale kicks out by these shares of it, and springs back.
  static void PunchScale(Ref<SceneObject> object, const std::string& animationName, float time, float xGrowth,
                         float yGrowth, bool resetToRestingScaleFirst);
  /// It leans towards the one with which it can merge.
  void PlayTween_CanMerge2(Ref<Node> traget);
  /// It hops, and its colours light up.
  void PlayTween_CanMerge();
  void KillPlayTween_CanMerge();
  /// The hint begins anew, and the item's own light goes out.
  void StopPlayTweenCanMergeShader();
  /// Whose colours light up; without one the picture gets its own.
  void GetMainIconMat(std::shared_ptr<Material> material) { currentMat = std::move(material); }
  /// It waits to be opened.
  void PlayTween_BoxJump();
  void KillPlayTween_BoxJump();
  /// It jumps as the wave of a time booster passes.
  void PlayTween_BoxExpand(float delay);
  /// The sign that it takes energy calls for a tap.
  void PlayTween_Charge();
  void PlayTween_ChargeEnergyWave();
  void PlayTween_BubbleFloat();
  void StopTween_BubbleFloat();
  /// Its clock flies into it and bursts.
  void PlayClearCDEffect();
  /// It has just come out of a bag.
  void RefreshBagToMapEffet();
  void ShowBoxBrokeEffect(bool hideAfterAni);
  void ShowBubbleBrokeEffect(bool unspawnInFinish);
  void ShowLockedOpenEffect(bool unspawnInFinish);
  /// It swallows what another view loses with PlayTween_BeSwallow.
  void PlayTween_Devour(const std::string& swallowPrefab);
  // With these the view goes for good, as with those above that say so.
  void PlayTween_BeSwallow();
  void RefreshDestoryEffect();

  /// It comes to its end at once.
  void StopPlayTween(MergeItemTweenType kind);
  /// All stay where they are: what waits for the end of a way must not act on a view that goes.
  void StopPlayAllTween();

  // --- Marks -------------------------------------------------------------------------------------

  /// All but the one for double energy, which follows a switch of its own.
  void RefreshAllStates();
  /// Whoever made its item may go on with it in this frame.
  Routine WaitToRefreshAllStates();
  void RefreshBoxState();
  void RefreshLockedState();
  /// Which tasks of events wait for it.
  void RefreshTaskCheckIcon();
  /// The light and the sparkles of what a tap can get out of it now.
  void RefreshSpawnEffect();
  void RefreshSpinEffect();
  /// That a tap takes energy, or a clock until it can give something.
  void RefreshChargeAndClockState();
  void RefreshBubbleState();
  void RefreshSpeedUpEffect();
  /// What it wants to eat next.
  void RefreshSwallowIcon();
  void RefreshBoosterEffect();
  void RefreshOrderExtraRewardEffect();
  void RefreshDoubleEnergyIcon();

  /// The tick or bell that goes with the mark of its cell, which lies below the picture.
  void ShowOrderState(TaskOrderState state);

  void SetActiveLockedWidget(bool active);
  void SetActiveBoxWidget(bool active);
  void SetActiveSwallowyWidget(bool active);
  void SetActiveDoubleEnergyWidget(bool active);
  void SetActiveTaskWidget(bool active);
  void SetActiveChessTaskWidget(bool active);
  void SetActiveThemeTaskWidget(bool active);
  /// Nothing asks for it any more, but pictures may bring it along.
  void SetActiveExchangeTaskWidget(bool active);
  void SetActiveChargeWidget(bool active);
  /// The value runs down from 1 to 0.
  void SetActiveClockWidget(bool active, float sliderVal);
  void SetActiveSpawnEffect(bool active);
  void SetActiveSpinParticle(bool active);
  void SetActiveBubbleIcon(bool active);
  void SetActiveSpeedUpParticle(bool active);
  void SetActiveBeAffectParticle(bool active);

  /// Once a second its clocks run on, and what waits hops.
  void OnFrame() override;
  /// The rules let it give and end once a second. These don't wait for that.
  void TryAutoSpawn();
  void DestroyObjByEndTime();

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
  /// It can't be touched any more, and lies above the board until it goes.
  void TakeLeave();
  /// A way that is under way ends at once, at its end.
  void Arrive();
  void SetTouchable(bool on);
  /// Above the board, until the way has come to its end.
  void Travel(MergeItemTweenType kind, Tween way, Vec3 targetWorldPos, std::function<void()> completeCB);
  /// Stops the kind's last tween where it is, and puts the picture back to rest.
  void Rest(MergeItemTweenType kind);
  void Lift();
  void SetDown();

  Routine Routine_LockedOpen(bool unspawnInFinish);
  Routine Routine_BoxBrokeEffect(bool hideAfterAni);
  Routine Routine_BubbleBrokeEffect(bool unspawnInFinish);
  Routine Routine_Destroy();
  Routine Routine_Devour();

  void OnItemChanged(MergeItemChange change);
  /// Makes an effect play anew.
  void Burst(Ref<SceneObject>& effect, const std::string& templateName);
  void ShowMark(Ref<SceneObject>& mark, const std::string& templateName, bool active);
  /// The same, drawn behind the picture.
  void ShowBehind(Ref<SceneObject>& mark, const std::string& templateName, bool active);
  /// Its shadow. In a bubble it floats without one, and is smaller.
  void ShowGround();
  /// A mark that only some pictures have.
  void ShowOwnMark(Ref<SceneObject>& mark, const char* name, bool active);
  /// Dull while it is locked or has nothing to give, but still to be known.
  void RefreshLight();
  void RefreshCrown();
  /// How long it lives, if not for ever.
  void RefreshTimeLeft();
  bool CanGive() const;
  bool IsFullyCharged() const;
  void HopWhenFull();

  /// Until then no other full generator of the board hops.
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
