#pragma once

#include <optional>
#include <string>

#include "base/RecordTypes.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Sequence.h"

namespace tansy::OspreyCore {

/// One step of a scripted animation, as designers put it together: what it does to
/// an object, when and how. Steps are plain data; building an animation reads them
/// and changes nothing, so one may run on many objects at once.
class ActionBase {
 public:
  using RecordBase = ActionBase;
  enum class ActionEaseType { eDefault, eAnimationCurve };

  virtual ~ActionBase() = default;
  static constexpr const char* Label = "GameActionBase";

  /// Builds the step on the object and plays it.
  virtual Tween Run(Ref<SceneObject> obj, Tween LastAppendTween = {});
  /// Adds the step to the sequence around it; none for a step without a tween of its own.
  virtual Tween GetAndLinkTween(Ref<SceneObject> /*obj*/, const Sequence* /*parentSequence*/) const { return {}; }
  /// Whether the object has what the step works on.
  virtual bool IsApplyToCreate(Ref<SceneObject> /*obj*/) const { return true; }
  virtual std::shared_ptr<ActionBase> Clone() const = 0;
  /// The name that designers read.
  virtual std::string GetActionTypeName() const { return Label; }
  void GetDebugInfo(std::string& sb, Ref<SceneObject> go) const;

  bool ShowDefaultEaseType() const { return showEaseType_ && actionEaseType_ == ActionEaseType::eDefault; }
  bool ShowAnimationCurveEaseType() const { return showEaseType_ && actionEaseType_ == ActionEaseType::eAnimationCurve; }

  bool showParallelProperty_ = true;
  bool showEaseType_ = true;
  bool showDelayTime_ = true;
  std::string splitStr_;
  /// Begins at `parallelTime_` seconds of the sequence instead of after the step before.
  bool isParallel_ = false;
  float parallelTime_ = 0;
  ActionEaseType actionEaseType_ = ActionEaseType::eDefault;
  /// None leaves the tweens' own default.
  std::optional<Ease> easeType_;
  std::optional<Curve> easeAnimationCurve_;
  float delayTime_ = 0;

  MEMBERS(ActionBase, isParallel_, parallelTime_, actionEaseType_, easeType_, easeAnimationCurve_, delayTime_)

 protected:
  ActionBase() = default;
  ActionBase(bool showParallel, bool showEase, bool showDelay)
      : showParallelProperty_(showParallel), showEaseType_(showEase), showDelayTime_(showDelay) {}
  /// Puts a tween into the sequence at the step's place.
  void Link(const Tween& tween, const Sequence* parentSequence) const;
};

/// What every kind of step repeats: how it is made, copied and called.
template <class Own, class Base = ActionBase>
class ActionOf : public Base {
 public:
  using Base::Base;
  static std::shared_ptr<Own> Create() { return std::make_shared<Own>(); }
  std::shared_ptr<ActionBase> Clone() const override { return std::make_shared<Own>(static_cast<const Own&>(*this)); }
  std::string GetActionTypeName() const override { return Own::Label; }
};

}  // namespace tansy::OspreyCore

namespace tansy::OspreyCore {
ENUM_NAMES(ActionBase::ActionEaseType, eDefault, eAnimationCurve)
}  // namespace tansy::OspreyCore
