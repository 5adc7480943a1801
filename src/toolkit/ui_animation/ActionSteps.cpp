/*
 * Turns the steps of a scripted animation into tweens and callbacks of one engine sequence.
 * `ActionSequence::Build` hands its sequence to each step's `GetAndLinkTween`, and the step adds
 * itself there; a nested sequence does the same with its own steps first. Steps that change a
 * property gradually pass their tween through `ActionTween::Shape`, which applies the common
 * settings and then calls `AddToSequence`. Waits, logs, activation, scene changes and destruction
 * add only a pause or a callback, so they do nothing without a parent sequence. List order
 * matters, because steps that aren't parallel go to the current end.
 */
#include "toolkit/ui_animation/ActionSteps.h"

#include "base/Format.h"
#include "base/Log.h"
#include "engine/core/Scene.h"
#include "engine/ui/Canvas.h"
#include "toolkit/ui_animation/ActionSequence.h"

namespace tansy::OspreyCore {

DERIVED_MEMBERS_OF(ActionTween, ActionBase, duration_, relative_, from_)

RECORD_TYPE(ActionBase, ActionBase)
RECORD_TYPE(ActionBase, ActionSequence)
RECORD_TYPE(ActionBase, Action_Common_DelayTime)
DERIVED_MEMBERS_OF(Action_Common_DelayTime, ActionBase)
RECORD_TYPE(ActionBase, Action_Common_CustomLog)
DERIVED_MEMBERS_OF(Action_Common_CustomLog, ActionBase, logInfo)
RECORD_TYPE(ActionBase, Action_SceneObject_ActivateOrDeActivate)
DERIVED_MEMBERS_OF(Action_SceneObject_ActivateOrDeActivate, ActionBase, activate, reverseSet)
RECORD_TYPE(ActionBase, Action_Transform_Move)
DERIVED_MEMBERS_OF(Action_Transform_Move, ActionTween, useWorldCoordinate, position_, separateCoordinateAxis_,
                   axisType_, separateAxisValue_)
RECORD_TYPE(ActionBase, Action_Transform_Rotate)
DERIVED_MEMBERS_OF(Action_Transform_Rotate, ActionTween, useWorldCoordinate, rotation_)
RECORD_TYPE(ActionBase, ActionScale)
DERIVED_MEMBERS_OF(ActionScale, ActionTween, scale_)
RECORD_TYPE(ActionBase, Action_CanvasGroup_Fade)
DERIVED_MEMBERS_OF(Action_CanvasGroup_Fade, ActionTween, opacity_)
RECORD_TYPE(ActionBase, Action_Common_ChangeScene)
DERIVED_MEMBERS_OF(Action_Common_ChangeScene, ActionBase, scenePath_)
RECORD_TYPE(ActionBase, Action_SceneObject_Destory)
DERIVED_MEMBERS_OF(Action_SceneObject_Destory, ActionBase, WillDestorySceneObject_)

// --- Base class ------------------------------------------------------------------

Tween ActionBase::Run(Ref<SceneObject> obj, Tween) { return GetAndLinkTween(obj, nullptr); }

// A parallel step with `parallelTime_` 0.5 is inserted at 0.5 seconds, wherever it stands in the
// list.
void ActionBase::AddToSequence(const Tween& tween, const Sequence* parentSequence) const {
  if (!parentSequence) return;
  if (isParallel_)
    parentSequence->Insert(parallelTime_, tween);
  else
    parentSequence->Append(tween);
}

// Both calls depend on the actual class of the step, so a sequence is red as soon as one of its
// steps, at any depth, can't be applied.
void ActionBase::AppendDebugInfo(std::string& sb, Ref<SceneObject> go, const char* label) const {
  sb += Format("<color=#{0}>{1}({2})</color>\n", IsApplyToCreate(go) ? "00ff00" : "ff0000",
               ReadableTypeName(typeid(*this).name()), label);
}

// --- Sequences -------------------------------------------------------------------

ActionSequence::ActionSequence(const ActionSequence& other) : ActionOf(other) { *this = other; }

// Clones each step, and nested sequences clone theirs in turn, so the copy shares no steps with
// `other`. Null entries stay null and keep their place.
ActionSequence& ActionSequence::operator=(const ActionSequence& other) {
  // Without this check, `clear()` would drop the steps before they are copied.
  if (this == &other) return *this;
  ActionBase::operator=(other);
  loopTime_ = other.loopTime_;
  loopType_ = other.loopType_;
  tweenList_.clear();
  for (const std::shared_ptr<ActionBase>& step : other.tweenList_)
    tweenList_.push_back(step ? step->Clone() : nullptr);
  return *this;
}

Sequence ActionSequence::Build(Ref<SceneObject> obj) const {
  constexpr float EmptySeconds = 0.1f;
  const Sequence sequence;
  // Only a list without entries gets the pause. A list with nothing but null entries gets none.
  if (tweenList_.empty()) sequence.AppendPause(EmptySeconds);
  for (const std::shared_ptr<ActionBase>& step : tweenList_)
    if (step) step->GetAndLinkTween(obj, &sequence);
  return sequence;
}

Tween ActionSequence::GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const {
  // Steps such as moves and scalings use the object without a check, so a null object must stop
  // here.
  if (!obj) return {};
  const Sequence sequence = Build(obj);
  // An empty sequence leaves before it gets loops, ease or delay, and before it is added to the
  // parent.
  if (tweenList_.empty()) return sequence;
  // The value -1 also differs from 1, so endless repetition is set here too.
  if (loopTime_ != 1) sequence.Loops(loopTime_, loopType_);
  // Ease and delay apply only to nested sequences. One that is played by itself gets just its
  // loops.
  if (!parentSequence) return sequence;
  // For whole sequences, only `easeType_` is used. A custom curve in `easeAnimationCurve_` is ignored.
  sequence.Ease(easeType_);
  sequence.Delay(delayTime_);
  AddToSequence(sequence, parentSequence);
  return sequence;
}

Tween ActionSequence::Run(Ref<SceneObject> obj, Tween LastAppendTween) {
  const Tween sequence = GetAndLinkTween(obj, nullptr);
  // If the object was null, `LastAppendTween` isn't appended to anything. Without a
  // `LastAppendTween`, no outer sequence is needed.
  if (!sequence || !LastAppendTween) return sequence;
  // `LastAppendTween` is played only once, after all repetitions of the animation.
  return Sequence().Append(sequence).Append(LastAppendTween);
}

// One unsuitable step is enough to reject the whole sequence. An empty list is accepted, and null
// entries are skipped.
bool ActionSequence::IsApplyToCreate(Ref<SceneObject> obj) const {
  for (const std::shared_ptr<ActionBase>& step : tweenList_)
    if (step && !step->IsApplyToCreate(obj)) return false;
  return true;
}

// --- Steps without a tween ---------------------------------------------------------

Tween Action_Common_DelayTime::GetAndLinkTween(Ref<SceneObject>, const Sequence* parentSequence) const {
  // The pause goes to the end even if `isParallel_` is set. If the steps so far end at 3 seconds
  // and `delayTime_` is 2, the next step that isn't parallel begins at 5.
  if (parentSequence) parentSequence->AppendPause(delayTime_);
  return {};
}

Tween Action_Common_CustomLog::GetAndLinkTween(Ref<SceneObject>, const Sequence* parentSequence) const {
  // The callback holds its own copy of the text, so it logs the message as it was when the
  // sequence was built.
  const auto log = [text = logInfo] { Log::Info(text); };
  if (parentSequence && isParallel_)
    parentSequence->CallAt(parallelTime_, this, log);
  else if (parentSequence)
    parentSequence->Call(this, log);
  return {};
}

Tween Action_SceneObject_ActivateOrDeActivate::GetAndLinkTween(Ref<SceneObject> obj,
                                                               const Sequence* parentSequence) const {
  if (parentSequence)
    parentSequence->Call(obj.Get(), [obj, on = activate, turns = reverseSet] {
      // `ActiveSelf` is read when the callback runs, not when the sequence is built, so
      // `reverseSet` takes earlier steps into account.
      obj->SetActive(turns ? !obj->ActiveSelf() : on);
    });
  return {};
}

Tween Action_Common_ChangeScene::GetAndLinkTween(Ref<SceneObject>, const Sequence* parentSequence) const {
  if (parentSequence) parentSequence->Call(this, [path = scenePath_] { Scene::Load(path); });
  return {};
}

// Ignores the object that plays the animation. The delay is passed to `Destroy` and not to the
// sequence, so the following steps don't wait for it.
Tween Action_SceneObject_Destory::GetAndLinkTween(Ref<SceneObject>, const Sequence* parentSequence) const {
  if (parentSequence && WillDestorySceneObject_)
    parentSequence->Call(WillDestorySceneObject_.Get(),
                         [other = WillDestorySceneObject_, delay = delayTime_] { other->Destroy(delay); });
  return {};
}

// --- Steps with a tween ------------------------------------------------------------

Tween ActionTween::Shape(const Tween& tween, const Sequence* parentSequence, ActionEaseType by) const {
  // With `eAnimationCurve` but no curve, neither line sets an ease, and the tween keeps the one it
  // was created with.
  if (by == ActionEaseType::eDefault) tween.Ease(easeType_);
  if (by == ActionEaseType::eAnimationCurve && easeAnimationCurve_) tween.Ease(*easeAnimationCurve_);
  tween.Delay(delayTime_);
  if (relative_) tween.Relative();
  if (from_) tween.From();
  AddToSequence(tween, parentSequence);
  return tween;
}

// `obj` must not be null. Since `relative_` is true by default, `position_` is normally an offset:
// from x = 10, a value of 5 leads to x = 15.
Tween Action_Transform_Move::GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const {
  using OneAxis = Tween (*)(Ref<Node>, float, float);
  // Indexed by `AxisType`, so the entries of both tables must stay in the order X, Y, Z. For
  // example, Z is 2 and selects `PositionZ` in world coordinates.
  static constexpr OneAxis Local[] = {&Tween::LocalX, &Tween::LocalY, &Tween::LocalZ};
  static constexpr OneAxis World[] = {&Tween::PositionX, &Tween::PositionY, &Tween::PositionZ};
  const Ref<Node> node = obj->GetNode();
  if (separateCoordinateAxis_)
    return Shape((useWorldCoordinate ? World : Local)[static_cast<int>(axisType_)](node, separateAxisValue_,
                                                                                   duration_),
                 parentSequence);
  return Shape(useWorldCoordinate ? Tween::Position(node, position_, duration_)
                                  : Tween::LocalPosition(node, position_, duration_),
               parentSequence);
}

// The constructor sets `from_`, so by default the object turns back to its current rotation. With
// `relative_` also true, a current angle of 30 and a value of 90 give a turn from 120 to 30.
Tween Action_Transform_Rotate::GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const {
  const Ref<Node> node = obj->GetNode();
  return Shape(useWorldCoordinate ? Tween::Rotation(node, rotation_, duration_)
                                  : Tween::LocalRotation(node, rotation_, duration_),
               parentSequence);
}

// A relative scale is added, not multiplied: a current scale of 2 and a value of 0.5 lead to 2.5.
Tween ActionScale::GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const {
  return Shape(Tween::Scale(obj->GetNode(), scale_, duration_), parentSequence);
}

// An object without a `CanvasGroup` is skipped silently, and the sequence goes on with its other
// steps.
Tween Action_CanvasGroup_Fade::GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const {
  // For fades, only `easeType_` is used. A custom curve in `easeAnimationCurve_` is ignored.
  if (const Ref<CanvasGroup> group = obj->Get<CanvasGroup>())
    Shape(Tween::Alpha(group, opacity_, duration_), parentSequence, ActionEaseType::eDefault);
  return {};
}
// Unlike the default in `ActionBase`, a null object counts as unsuitable here.
bool Action_CanvasGroup_Fade::IsApplyToCreate(Ref<SceneObject> obj) const {
  return obj && obj->Get<CanvasGroup>();
}

}  // namespace tansy::OspreyCore
