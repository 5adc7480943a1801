/*
 * Starts each animation of an element from a known state. `RunAction` finds the action by its
 * description, ends what still runs, moves the element to its place and, on enter, restores scale,
 * rotation and alpha before it starts the new tween. Two snapshots link the calls: `looksAtRest_`
 * is taken before an animation changes anything, and `looksAfterExit_` when an exit animation
 * stops. A completed enter animation clears the first one.
 */
#include "toolkit/ui_animation/UI_Base.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "toolkit/ui_animation/GameActionManager.h"
#include "toolkit/ui_animation/UI_Window.h"

namespace tansy::OspreyCore {

COMPONENT(UI_Base)
MEMBERS_OF(UI_Base, enterActionDescription_, outActionDescription_)

namespace {

/// Ends a running animation immediately: its last state is shown, and its callbacks are called.
void FinishRunning(const Tween& tween) {
  if (tween.IsPlaying() && !tween.IsComplete()) tween.Complete();
}

}  // namespace

void UI_Base::OnCreate() {
  m_initPosition = GetNode().Position();
  m_initLocalPosition = GetNode().LocalPosition();
  m_initAnchoredPosition3D = GetRect() ? GetRect()->AnchoredPos3() : m_initLocalPosition;
}

bool UI_Base::GoToPlaceInGroup() {
  const Node* const parent = GetNode().ParentPointer();
  const Ref<LayoutGroup> group = parent ? parent->Object().Get<LayoutGroup>() : Ref<LayoutGroup>();
  // A disabled group counts as no group, so `ResetToInitPosition` falls back on the stored
  // position.
  if (!group || !group->Enabled() || !GetRect()) return false;
  // Calculates the layout immediately, because a panel that was just created has none yet.
  Layout::RunPendingLayouts();
  return group->PutBack(*GetRect());
}

void UI_Base::ResetToInitPosition() {
  if (!GoToPlaceInGroup() && GetRect()) GetRect()->SetAnchoredPos3(m_initAnchoredPosition3D);
}

UI_Base::Looks UI_Base::LooksNow() const {
  const Ref<CanvasGroup> group = Get<CanvasGroup>();
  return {GetNode().LocalScale(), GetNode().LocalRotation(), group ? group->Alpha() : 1};
}

void UI_Base::PutLooksBack() {
  if (!looksAtRest_) return;
  // Without a recorded exit, `left` equals `now`, so every comparison succeeds. Example: the scale
  // at rest is 1 and the exit shrinks it to 0. If it is still 0, it becomes 1 again; if other code
  // has set it to 0.5, it stays 0.5.
  const Looks now = LooksNow(), left = looksAfterExit_.value_or(now);
  if (now.scale == left.scale) GetNode().SetLocalScale(looksAtRest_->scale);
  if (now.rotation == left.rotation) GetNode().SetLocalRotation(looksAtRest_->rotation);
  // The alpha is never lowered here, because the code that shows the panel may already have raised it.
  if (const Ref<CanvasGroup> group = Get<CanvasGroup>(); group && now.alpha == left.alpha)
    group->SetAlpha(std::max(now.alpha, looksAtRest_->alpha));
  looksAtRest_.reset();
  looksAfterExit_.reset();
}

float UI_Base::RunAction(UIActionType type, bool recursionChildren) {
  if (type != UIActionType::eEnter && type != UIActionType::eOut) return 0;
  if (recursionChildren) {
    // The list already contains nested elements, so each one is run without recursion; otherwise
    // deeper ones would start several times.
    for (const Ref<UI_Base>& element : Object().AllInChildren<UI_Base>()) element->RunAction(type, false);
    return 0;
  }
  const bool isEnter = type == UIActionType::eEnter;
  const std::string& action = isEnter ? enterActionDescription_ : outActionDescription_;
  const GameActionManager::Record record = GameActionManager::Instance().GetActionByDescription(action);
  if (!record && !action.empty())
    Log::Warning("[UI_Base] " + Object().Path() + ": there is no action \"" + action +
                 "\" in GameActions; it isn't animated");
  const bool isAnimated = record && record->m_Action.getActionCount() > 0;
  // An element with only an exit animation still needs its looks back on enter, or it would stay
  // faded out when the panel opens again.
  if (!isAnimated && !(isEnter && looksAtRest_)) return 0;
  // Must come before the reset and the snapshots, because the callbacks of the ended tweens write
  // `looksAtRest_` and `looksAfterExit_`.
  FinishRunning(isEnter ? enterAction_ : outAction_);
  FinishRunning(isEnter ? outAction_ : enterAction_);
  ResetToInitPosition();
  if (isEnter) PutLooksBack();
  if (!isAnimated) return 0;
  // An existing snapshot is kept: on a second exit in a row, the alpha may already be 0, which
  // must not become the value at rest.
  if (!looksAtRest_) looksAtRest_ = LooksNow();
  const Tween running = record->m_Action.Run(Object());
  (isEnter ? enterAction_ : outAction_) = running;
  if (isEnter)
    running.OnComplete(this, [this] {
      // The next animation then takes a new snapshot.
      looksAtRest_.reset();
      // The element's place in its layout group may have changed during the animation.
      GoToPlaceInGroup();
    });
  else
    running.OnStopped(this, [this] { looksAfterExit_ = LooksNow(); });
  return running.LoopDuration();
}

// --- Functions for design tools ----------------------------------------------------

bool UI_Base::IsUnknown(const std::string& description) {
  return !description.empty() && GameActionManager::Instance().IsActionDescriptionNotRegisted(description);
}
const std::vector<std::string>& UI_Base::GetActionsDescription() {
  return GameActionManager::Instance().GetAllActionsDescription();
}
bool UI_Base::IsShowGenerateStandaloneComponent() const { return generateMember_ && !Get<UI_Window>(); }

std::vector<std::string> UI_Base::GetAllComponentsName() const {
  std::vector<std::string> names{"SceneObject"};
  for (const Ref<Component>& component : Object().All()) names.push_back(component->Type().fullName);
  return names;
}

}  // namespace tansy::OspreyCore
