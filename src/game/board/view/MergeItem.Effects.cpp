// The part of `MergeItem` that plays animations and effects: for selections, hints, boxes that break,
// cooldowns that end, and eating.

#include "game/board/view/MergeItem.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"
#include "engine/effects/ColorEffect.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Image.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/rules/MergeController.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/widgets/effects/Hop.h"

namespace tansy {

using Kind = MergeItemTweenType;

// The cases that return leave the refresh to their effects, which choose the right moment for it.
// The others reach the refresh at the end.
void MergeItem::OnItemChanged(MergeItemChange change) {
  switch (change) {
    case MergeItemChange::BubbleOpened:
      return ShowBubbleBrokeEffect(false);
    case MergeItemChange::LockOpened:
      return ShowLockedOpenEffect(false);
    case MergeItemChange::BoxOpened:
    case MergeItemChange::BoxOpenedToHide:
      return ShowBoxBrokeEffect(change == MergeItemChange::BoxOpenedToHide);
    case MergeItemChange::CooldownCleared:
      // Copies the clock, which has to be visible for this. So it runs before the refresh.
      PlayClearCDEffect();
      break;
    case MergeItemChange::OpenDelayStarted:
      KillPlayTween_BoxJump();
      break;
    default:
      break;
  }
  RefreshAllStates();
  RefreshDoubleEnergyIcon();
}

// Brings the sprite root back to rest. This ends not only the tween of the given kind but
// everything that runs on that node, so callers should first check whether there is something to
// end.
void MergeItem::ResetAnimation(Kind kind) {
  if (const auto tween = sequenceDict.find(kind); tween != sequenceDict.end()) tween->second.Stop();
  if (!spriteRootTran) return;
  Tween::StopAll(Ref<Component>(*spriteRootTran));
  spriteRootTran->SetLocalScale(1);
  spriteRootTran->SetLocalPosition(Vec3(0));
  spriteRootTran->SetLocalEuler(Vec3(0));
}

// --- Selection and hints -------------------------------------------------------------------------

void MergeItem::PunchScale(Ref<SceneObject> object, const std::string& animationName, float time,
                           float xGrowth, float yGrowth, bool resetToRestingScaleFirst) {
  if (!object) return;
  Node& node = object->GetNode();
  // Is read before the reset, so the punch grows with the scale that the object had at the call. A
  // scale of 1 and a growth of 0.2 give a punch of 0.2.
  const Vec3 scale = node.LocalScale();
  if (resetToRestingScaleFirst) node.SetLocalScale(1);
  Tween::Punch(node, Vec3(scale.x * xGrowth, scale.y * yGrowth, 0), time, animationName);
}

void MergeItem::PlayTween_Selected() {
  if (!spriteRootTran) return;
  ResetAnimation(Kind::CanMergeTween);
  PunchScale(&spriteRootTran->Object(), "Grabbed_ObjectAnim", 1.5f, 0.2f, 0.2f, true);
}

void MergeItem::PlayTween_CanMerge2(Ref<Node> traget) {
  if (!spriteRootTran || !traget) return;
  KillPlayTween_CanMerge();
  GetNode().SetLast();
  const Vec3 way = traget->Position() - spriteRootTran->Position();
  const float distance = glm::length(way);
  // Leans 20 units towards the target, however far away it is: a way of (30, 40) gives (12, 16).
  // If both are at the same place, there is no direction, and the division by zero is avoided.
  const Vec3 lean = distance > 0.00001f ? way / distance * 20.0f : Vec3(0);
  sequenceDict[Kind::CanMergeTween] =
      Sequence()
          .Append(Tween::LocalPosition(spriteRootTran, lean, 0.45f).Ease(Ease::OutSine))
          .Join(Tween::Scale(spriteRootTran, 1.1f, 0.45f).Ease(Ease::OutQuad))
          .Append(Tween::LocalPosition(spriteRootTran, Vec3(0), 0.45f).Ease(Ease::InSine))
          .Join(Tween::Scale(spriteRootTran, 1, 0.45f).Ease(Ease::OutQuad))
          .Loops(3);
}

void MergeItem::PlayTween_CanMerge() {
  if (!spriteRootTran) return;
  GetNode().SetLast();
  // A hint ends at rest, with its scale and shade at 1. Completing an unfinished one lets the new
  // hint begin from there.
  sequenceDict[Kind::CanMergeTween].Complete();
  if (!*hsvMat) *hsvMat = Material::Find("Materials/UISpriteHSVColor");
  const auto picture = mainIconSprite ? mainIconSprite->GetInChildren<Image>() : Ref<Image>();
  // Gives the picture its own material once, and keeps it for later hints. The shade is changed on
  // the material, so with a shared one, other pictures would change their colour too.
  if (!currentMat && picture) {
    picture->SetMaterial(*hsvMat);
    picture->OwnMaterial();
    GetMainIconMat(picture->GetMaterial());
  }
  struct Step {
    float scale, height, fromShade, toShade;
    tansy::Ease ease;
  };
  // Each of the four steps starts with the shade at which the one before ended: 1, 1.2, 0.9, 1.2
  // and 1 again. Together with the pause, the two hops take 0.1 + 4 * 0.375 = 1.6 seconds.
  constexpr float seconds = 0.375f;
  Sequence hint = Sequence().AppendPause(0.1f);
  for (const Step& step : {Step{1.15f, 30, 1, 1.2f, Ease::OutQuad}, Step{1, 0, 1.2f, 0.9f, Ease::InQuad},
                           Step{1.15f, 30, 0.9f, 1.2f, Ease::OutQuad}, Step{1, 0, 1.2f, 1, Ease::InQuad}})
    hint.Append(Tween::Scale(spriteRootTran, step.scale, seconds).Ease(step.ease))
        .Join(Tween::LocalY(spriteRootTran, step.height, seconds).Ease(step.ease))
        .Join(Tween::Value(step.fromShade, step.toShade, seconds, this, [this](float shade) {
          if (!currentMat) return;
          currentMat->SetFloat("_Saturation", shade);
          currentMat->SetFloat("_Value", shade);
        }));
  sequenceDict[Kind::CanMergeTween] = hint;
}

// Takes the hint back to its beginning and leaves other tweens on the sprite root running, unlike
// KillPlayTween_CanMerge.
void MergeItem::StopPlayTweenCanMergeShader() {
  sequenceDict[Kind::CanMergeTween].Rewind();
  SetActiveSpawnEffect(false);
}

void MergeItem::KillPlayTween_CanMerge() {
  // Without the check, ResetAnimation would end other animations of the sprite root even if no
  // hint was running.
  if (sequenceDict[Kind::CanMergeTween]) ResetAnimation(Kind::CanMergeTween);
}

void MergeItem::PlayTween_BoxJump() {
  // Leaves a running jump alone, so that repeated calls don't start it over.
  if (!spriteRootTran || sequenceDict[Kind::BoxJump]) return;
  ResetAnimation(Kind::BoxJump);
  sequenceDict[Kind::BoxJump] = Hop().Of(spriteRootTran);
}

void MergeItem::KillPlayTween_BoxJump() {
  if (sequenceDict[Kind::BoxJump]) ResetAnimation(Kind::BoxJump);
}

// Lets a fully charged item hop from time to time. The item has its own waiting time, and a shared
// one makes items hop one after another. After a hop at second 10, this item waits until 12.9, but
// another may hop from 10.3 on.
void MergeItem::HopWhenFull() {
  constexpr double secondsBetween = 3, secondsOfHop = 0.3;
  const double now = Clock::Time();
  if (now < nextHopTime_ || now < *nextHopOfAnyItem_ || isDragged_ || !IsFullyCharged() ||
      !ItemData->Definition->NeedShowSpawnEffect)
    return;
  nextHopTime_ = now + secondsBetween - 0.1;
  *nextHopOfAnyItem_ = now + secondsOfHop;
  constexpr float half = secondsOfHop / 2;
  sequenceDict[Kind::BoxJump] = Sequence()
                                    .Append(Tween::LocalY(spriteRootTran, 8, half).Ease(Ease::OutQuad))
                                    .Append(Tween::LocalY(spriteRootTran, 0, half).Ease(Ease::InQuad));
}

void MergeItem::PlayTween_BoxExpand(float delay) {
  if (!spriteRootTran || !ItemData || ItemData->IsLocked || ItemData->IsInBox) return;
  // Stops an earlier expansion, so that two sequences don't scale the same node. A negative delay
  // counts as none.
  sequenceDict[Kind::BoxExpand].Stop();
  sequenceDict[Kind::BoxExpand] =
      Sequence()
          .AppendPause(std::max(delay, 0.0f))
          .Call(this, [this] { ShowMark(_timeBoosterParticle, Consts::TimeBoosterEffect, true); })
          .Append(Tween::Scale(spriteRootTran, 1.3f, 0.15f).Ease(Ease::OutSine))
          .Append(Tween::Scale(spriteRootTran, 1, 0.1f).Ease(Ease::InSine))
          .OnStopped(this, [this] {
            if (_timeBoosterParticle) _timeBoosterParticle->Destroy();
          });
}

// --- Charges, clocks and bubbles -----------------------------------------------------------------

void MergeItem::PlayTween_Charge() {
  if (!_ChargeOverWidget || sequenceDict[Kind::ChargeTween]) return;
  const Ref<Node> mark = _ChargeOverWidget->GetNode();
  // The mark swings between 20 units above and 20 below this height. It starts at the top and
  // returns there, so the loop has no jump: with a home of 50, it goes from 70 to 30 and back. The
  // check above also keeps a position in the middle of a swing from being taken as home.
  const Vec3 home = mark->LocalPosition();
  mark->SetLocalPosition(home + Vec3(0, 20, 0));
  sequenceDict[Kind::ChargeTween] = Sequence()
                                        .Append(Tween::LocalY(mark, home.y - 20, 1).Ease(Ease::InQuad))
                                        .Append(Tween::LocalY(mark, home.y + 20, 1).Ease(Ease::OutQuad))
                                        .Loops(-1)
                                        .OnStopped(this, [mark, home] {
                                          if (mark) mark->SetLocalPosition(home);
                                        });
}

void MergeItem::PlayTween_ChargeEnergyWave() {
  const Ref<Node> image = _ChargeOverWidget ? _ChargeOverWidget->GetNode().FindChild("Image") : Ref<Node>();
  const Ref<ColorEffect> colour = image ? image->Get<ColorEffect>() : Ref<ColorEffect>();
  // Uses the same entry as PlayTween_Charge, so only one of the two animations can move the mark
  // at a time.
  if (!colour || sequenceDict[Kind::ChargeTween]) return;
  image->SetLocalScale(0.9f);
  colour->SetFactor(0);
  sequenceDict[Kind::ChargeTween] =
      Sequence()
          .Append(Tween::Scale(image, 1, 1).Ease(Ease::InOutSine))
          .Join(Tween::Of<&ColorEffect::Factor, &ColorEffect::SetFactor>(colour, 1, 1).Ease(Ease::InOutSine))
          .Loops(-1, Loop::BackAndForth)
          .OnStopped(this, [image, colour] {
            if (image) image->SetLocalScale(1);
            if (colour) colour->SetFactor(0);
          });
}

void MergeItem::PlayTween_BubbleFloat() {
  if (!spriteRootTran || sequenceDict[Kind::BubbleFloat]) return;
  // The sway goes from the current height to 30 and back, so it has to start from the resting
  // position.
  spriteRootTran->SetLocalPosition(Vec3(0));
  sequenceDict[Kind::BubbleFloat] =
      Tween::LocalY(spriteRootTran, 30, 1).Ease(Ease::InOutSine).Loops(-1, Loop::BackAndForth);
}

void MergeItem::StopTween_BubbleFloat() {
  StopPlayTween(Kind::BubbleFloat);
  // Puts the sprite root back even if no sway was running, since StopPlayTween does nothing then.
  if (spriteRootTran) spriteRootTran->SetLocalPosition(Vec3(0));
}

void MergeItem::PlayClearCDEffect() {
  if (!_ClockWidget || !_ClockWidget->ActiveInScene()) return;
  // Animates a copy, so that the real clock can be hidden by a refresh in the meantime. The copy
  // loses its time, moves to the centre and grows for 0.5 seconds, and gives way to the effect 0.2
  // seconds later.
  const Ref<SceneObject> clock = _ClockWidget->Clone(_ClockWidget->GetNode().Parent());
  if (const Ref<Node> time = clock->GetNode().FindChild("Time")) time->Object().SetActive(false);
  Sequence()
      .Append(Tween::LocalPosition(clock->GetNode(), Vec3(0), 0.5f).Ease(Ease::OutSine))
      .Join(Tween::Scale(clock->GetNode(), 1.6f, 0.5f).Ease(Ease::OutSine))
      .AppendPause(0.2f)
      .OnComplete(this, [this, clock] {
        PlayEffect(_ClearCDEffect, Consts::ItemClearCD_Effect);
        if (clock) clock->Destroy();
      });
}

void MergeItem::RefreshBagToMapEffet() {
  PlayEffect(fromBagToMapEffect, Consts::FromBagToMapEffect);
  if (fromBagToMapEffect) fromBagToMapEffect->GetNode().SetFirst();
}

void MergeItem::PlayEffect(Ref<SceneObject>& effect, const std::string& templateName) {
  // Switches off an effect that is still shown, so that it starts from the beginning instead of
  // just running on.
  if (effect) effect->SetActive(false);
  ShowMark(effect, templateName, true);
}

// --- Locks, boxes and bubbles that open ----------------------------------------------------------

void MergeItem::ShowLockedOpenEffect(bool unspawnInFinish) { Start(Routine_LockedOpen(unspawnInFinish)); }

Routine MergeItem::Routine_LockedOpen(bool unspawnInFinish) {
  if (!mainIconSprite) co_return;
  const Ref<Node> picture = mainIconSprite->GetNode();
  // Ends an earlier opening before setting the scale, which its last step could otherwise
  // overwrite.
  sequenceDict[Kind::OpenPack].Complete();
  picture->SetLocalScale(pictureScale);
  if (unspawnInFinish) {
    PrepareRemoval();
    sequenceDict[Kind::OpenPack] = Tween::Scale(picture, 0.01f, 0.25f).Ease(Ease::InQuad);
    // Is a little longer than the shrinking, so that the picture is gone before the view is
    // removed.
    co_await Seconds(0.3f);
    RemoveView();
    co_return;
  }
  sequenceDict[Kind::OpenPack] = Sequence()
                                     .Append(Tween::Scale(picture, 0.6f, 0.15f).Ease(Ease::OutSine))
                                     .Append(Tween::Scale(picture, pictureScale, 0.18f).Ease(Ease::OutBack));
  // The new look appears when the picture has finished shrinking and starts to grow again, which
  // makes the change less abrupt.
  co_await Seconds(0.15f);
  RefreshAllStates();
}

void MergeItem::ShowBoxBrokeEffect(bool hideAfterAni) {
  // A box that shakes first has to keep its closed look until then, so the routine refreshes it
  // after the shaking.
  if (!hideAfterAni) RefreshAllStates();
  Start(Routine_BoxBrokeEffect(hideAfterAni));
}

Routine MergeItem::Routine_BoxBrokeEffect(bool hideAfterAni) {
  if (hideAfterAni) {
    // Blocks touches, so that the player can't move the closed box while it opens.
    SetInteractable(false);
    Tween::ShakePosition(GetNode(), 1.5f, {.strength = {5, 5, 0}, .vibrato = 20, .fades = false});
    co_await Seconds(1.5f);
    SetInteractable(true);
    RefreshAllStates();
  }
  PlayEffect(_BoxBrokeEffect, Consts::ItemBoxBroke_Effect);
  if (mainIconSprite) {
    // Starts small, so that the content seems to pop out of the box. It reaches its full size
    // after 0.3 seconds, while the effect stays for 0.8.
    mainIconSprite->GetNode().SetLocalScale(0.6f);
    sequenceDict[Kind::OpenPack] =
        Tween::Scale(mainIconSprite->GetNode(), pictureScale, 0.3f).Ease(Ease::OutBack);
  }
  co_await Seconds(0.8f);
  if (_BoxBrokeEffect) _BoxBrokeEffect->SetActive(false);
}

void MergeItem::ShowBubbleBrokeEffect(bool unspawnInFinish) {
  SetActiveBubbleIcon(false);
  Start(Routine_BubbleBrokeEffect(unspawnInFinish));
}

Routine MergeItem::Routine_BubbleBrokeEffect(bool unspawnInFinish) {
  // Stays true for the half second of the burst. It is cleared before the refresh, which therefore
  // already finds the burst over.
  showingBorkeEffect = true;
  PlayEffect(_BubbleBrokeEffect, Consts::BubbleBroke_Effect);
  if (unspawnInFinish) {
    PrepareRemoval();
    if (mainIconSprite) mainIconSprite->SetActive(false);
  }
  co_await Seconds(0.5f);
  showingBorkeEffect = false;
  if (unspawnInFinish)
    RemoveView();
  else
    RefreshAllStates();
}

void MergeItem::RefreshDestoryEffect() { Start(Routine_Destroy()); }

Routine MergeItem::Routine_Destroy() {
  PrepareRemoval();
  if (spriteRootTran) spriteRootTran->Object().SetActive(false);
  // Belongs to the view itself and not to the sprite root, which has just been hidden. Otherwise
  // the effect would be hidden with it.
  _DeadParticle = AssetSystem::Instance().Instantiate(Consts::ItemDead_Effect, GetNode());
  co_await Seconds(0.3f);
  RemoveView();
}

// Removes the view after 0.3 + 0.3 = 0.6 seconds. The wait in Routine_Devour depends on this time,
// so change both together.
void MergeItem::PlayTween_BeSwallow() {
  PrepareRemoval();
  Sequence()
      .Append(Tween::Scale(GetNode(), 1.2f, 0.3f).Ease(Ease::InQuad))
      .Append(Tween::Scale(GetNode(), 0.6f, 0.3f).Ease(Ease::InQuad))
      .OnComplete(this, [this] { RemoveView(); });
}

void MergeItem::PlayTween_Devour(const std::string& /*swallowPrefab*/) { Start(Routine_Devour()); }

Routine MergeItem::Routine_Devour() {
  // Waits until the view of the eaten item has disappeared. Nothing may come out before that.
  canSpawn = false;
  co_await Seconds(0.65f);
  // Has to be set before TryAutoSpawn, since the item may give something out again from here on.
  canSpawn = true;
  // Removes the effect of an earlier meal, since the reference can hold only one.
  if (devour) devour->Destroy();
  devour = AssetSystem::Instance().Instantiate(Consts::ItemMerge_Effect, GetNode());
  PlayTween_Selected();
  co_await NextFrame();
  TryAutoSpawn();
}

// Has to run before the closing animation starts, because it stops the tweens in `sequenceDict`.
// From then on, the player can no longer move or touch the item, which would otherwise be possible
// until RemoveView.
void MergeItem::PrepareRemoval() {
  StopPlayAllTween();
  IsCanMove = false;
  SetTouchable(false);
  // Moves the view above all others. A view that is shown outside the board has no controller and stays where
  // it is.
  if (mergeController && mergeController->dragPanelTran) GetNode().SetParent(mergeController->dragPanelTran);
}

void MergeItem::StopPlayTween(Kind kind) {
  const auto tween = sequenceDict.find(kind);
  if (tween == sequenceDict.end()) return;
  // Takes the tween out of the map before completing it. Functions called at its end then find the
  // entry gone, and may start a new tween of the same kind without losing it here.
  const Tween stopped = tween->second;
  sequenceDict.erase(tween);
  stopped.Complete();
}

void MergeItem::StopPlayAllTween() {
  // Empties the map before the loop, so that functions called by Stop can add or look up entries
  // without disturbing the iteration.
  const auto stopped = std::exchange(sequenceDict, {});
  for (const auto& [kind, tween] : stopped) tween.Stop();
}

}  // namespace tansy
