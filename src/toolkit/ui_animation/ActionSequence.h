#pragma once

#include <memory>
#include <vector>

#include "toolkit/ui_animation/ActionBase.h"

namespace tansy::OspreyCore {

/// A scripted animation: a list of steps that run one after the other or at the same time. A step can be a
/// sequence, too.
class ActionSequence : public ActionOf<ActionSequence> {
 public:
  static constexpr const char* Label = "序列行为";

  ActionSequence() = default;
  explicit ActionSequence(bool showPP) : ActionOf(showPP, true, false) {}
  ActionSequence(const ActionSequence& other);
  ActionSequence& operator=(const ActionSequence& other);

  /// Plays the steps on the object, and then `LastAppendTween`. Returns an empty tween if the object is null.
  Tween Run(Ref<SceneObject> obj, Tween LastAppendTween = {}) override;
  Tween GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const override;
  bool IsApplyToCreate(Ref<SceneObject> obj) const override;
  int getActionCount() const { return static_cast<int>(tweenList_.size()); }
  bool showLoopType() const { return loopTime_ != 1; }

  /// How often the sequence is played; -1 repeats it forever.
  int loopTime_ = 1;
  Loop loopType_ = Loop::Restart;
  std::vector<std::shared_ptr<ActionBase>> tweenList_;

  DERIVED_MEMBERS(ActionSequence, ActionBase, loopTime_, loopType_, tweenList_)

 private:
  Sequence Build(Ref<SceneObject> obj) const;
};

}  // namespace tansy::OspreyCore
