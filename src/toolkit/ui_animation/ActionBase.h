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

  /// The name that designers read.
  static constexpr const char* Label = "GameActionBase";

  ActionBase() = default;
  explicit ActionBase(bool showPP) : showParallelProperty_(showPP) {}
  virtual ~ActionBase() = default;
  static std::shared_ptr<ActionBase> Create() { return std::make_shared<ActionBase>(); }
  static std::string GetActionTypeName() { return Label; }

  /// Builds the step on the object and plays it.
  virtual Tween Run(Ref<SceneObject> obj, Tween LastAppendTween = {});
  /// Adds the step to the sequence around it; none for a step without a tween of its own.
  virtual Tween GetAndLinkTween(Ref<SceneObject> /*obj*/, const Sequence* /*parentSequence*/) const {
    return {};
  }
  /// Whether the object has what the step works on.
  virtual bool IsApplyToCreate(Ref<SceneObject> /*obj*/) const { return true; }
  virtual std::shared_ptr<ActionBase> Clone() const { return std::make_shared<ActionBase>(*this); }
  /// Appends a line that is green when the step suits the object.
  virtual void GetDebugInfo(std::string& sb, Ref<SceneObject> go) const { AppendDebugInfo(sb, go, Label); }

  bool ShowDefaultEaseType() const { return showEaseType_ && actionEaseType_ == ActionEaseType::eDefault; }
  bool ShowAnimationCurveEaseType() const {
    return showEaseType_ && actionEaseType_ == ActionEaseType::eAnimationCurve;
  }

  bool showParallelProperty_ = true;
  bool showEaseType_ = true;
  bool showDelayTime_ = true;
  std::string splitStr_;
  /// Begins at `parallelTime_` seconds of the sequence instead of after the step before.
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
  /// Puts a tween into the sequence at the step's place.
  void Link(const Tween& tween, const Sequence* parentSequence) const;
  void AppendDebugInfo(std::string& sb, Ref<SceneObject> go, const char* label) const;
};

/// What every kind of step repeats: how it is made, copied and called.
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

/// Marks what the editor offers buttons for.
struct EditAndClearActionButtonAttribute {};

ENUM_NAMES(ActionBase::ActionEaseType, eDefault, eAnimationCurve)
}  // namespace tansy::OspreyCore
