#pragma once

#include <optional>
#include <string>

#include "base/RecordTypes.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Sequence.h"

namespace tansy::OspreyCore {

/// A step of a scripted animation: what it does to an object, when and how. Designers combine steps into
/// animations. Playing an animation doesn't change its steps, so many objects can play it at the same time.
class ActionBase {
 public:
  using RecordBase = ActionBase;
  enum class ActionEaseType { eDefault, eAnimationCurve };

  /// The name of this type of step in design tools and in debug texts.
  static constexpr const char* Label = "GameActionBase";

  ActionBase() = default;
  explicit ActionBase(bool showPP) : showParallelProperty_(showPP) {}
  virtual ~ActionBase() = default;
  static std::shared_ptr<ActionBase> Create() { return std::make_shared<ActionBase>(); }
  static std::string GetActionTypeName() { return Label; }

  /// Creates the step's tween for the object and plays it. `LastAppendTween` is a tween to play afterwards;
  /// only `ActionSequence` uses it, all other steps ignore it.
  virtual Tween Run(Ref<SceneObject> obj, Tween LastAppendTween = {});
  /// Adds the step to `parentSequence` unless that is nullptr. Returns the step's tween; some steps, such as
  /// waits and fades, return an empty one.
  virtual Tween GetAndLinkTween(Ref<SceneObject> /*obj*/, const Sequence* /*parentSequence*/) const {
    return {};
  }
  /// Returns whether the object has the component that the step changes.
  virtual bool IsApplyToCreate(Ref<SceneObject> /*obj*/) const { return true; }
  virtual std::shared_ptr<ActionBase> Clone() const { return std::make_shared<ActionBase>(*this); }
  /// Appends a description of the step to `sb`, as a line that is green if the step can be applied to the
  /// object and red if not.
  virtual void GetDebugInfo(std::string& sb, Ref<SceneObject> go) const { AppendDebugInfo(sb, go, Label); }

  bool ShowDefaultEaseType() const { return showEaseType_ && actionEaseType_ == ActionEaseType::eDefault; }
  bool ShowAnimationCurveEaseType() const {
    return showEaseType_ && actionEaseType_ == ActionEaseType::eAnimationCurve;
  }

  bool showParallelProperty_ = true;
  bool showEaseType_ = true;
  bool showDelayTime_ = true;
  std::string splitStr_;
  /// If true, the step begins `parallelTime_` seconds after the start of the sequence. If false, it begins
  /// when the previous step ends.
  bool isParallel_ = false;
  float parallelTime_ = 0;
  ActionEaseType actionEaseType_ = ActionEaseType::eDefault;
  Ease easeType_ = Ease::Default;
  std::optional<Curve> easeAnimationCurve_;
  float delayTime_ = 0;

  MEMBERS(ActionBase, isParallel_, parallelTime_, actionEaseType_, easeType_, easeAnimationCurve_, delayTime_)

 protected:
  ActionBase(bool showParallel, bool showEase, bool showDelay)
      : showParallelProperty_(showParallel), showEaseType_(showEase), showDelayTime_(showDelay) {}
  /// Adds the step's tween to the sequence: at the time `parallelTime_` if the step is parallel, otherwise at
  /// the end.
  void AddToSequence(const Tween& tween, const Sequence* parentSequence) const;
  void AppendDebugInfo(std::string& sb, Ref<SceneObject> go, const char* label) const;
};

/// Implements the functions that are the same for all types of steps: creating, copying and naming them.
template <class Own, class Base = ActionBase>
class ActionOf : public Base {
 public:
  using Base::Base;
  static std::shared_ptr<Own> Create() { return std::make_shared<Own>(); }
  std::shared_ptr<ActionBase> Clone() const override {
    return std::make_shared<Own>(static_cast<const Own&>(*this));
  }
  static std::string GetActionTypeName() { return Own::Label; }
  void GetDebugInfo(std::string& sb, Ref<SceneObject> go) const override {
    this->AppendDebugInfo(sb, go, Own::Label);
  }
};

/// Marks members next to which design tools show buttons. Unused by this game.
struct EditAndClearActionButtonAttribute {};

ENUM_NAMES(ActionBase::ActionEaseType, eDefault, eAnimationCurve)
}  // namespace tansy::OspreyCore
