#include "toolkit/ui_animation/UI_Base.h"

#include "toolkit/ui_animation/GameActionManager.h"
#include "toolkit/ui_animation/UI_Window.h"

namespace tansy::OspreyCore {

COMPONENT(UI_Base)
MEMBERS_OF(UI_Base, enterActionDescription_, outActionDescription_)

namespace {

/// Jumps to the end of an animation that still runs, callbacks included.
void FinishRunning(const Tween& tween) {
  if (tween.IsPlaying() && !tween.IsComplete()) tween.Complete();
}

}  // namespace

void UI_Base::OnCreate() {
  m_initPosition = GetNode().Position();
  m_initLocalPosition = GetNode().LocalPosition();
  m_initAnchoredPosition3D = GetRect() ? GetRect()->AnchoredPos3() : m_initLocalPosition;
}

void UI_Base::ResetToInitPosition() {
  if (GetRect()) GetRect()->SetAnchoredPos3(m_initAnchoredPosition3D);
}

float UI_Base::RunAction(UIActionType type, bool recursionChildren) {
  if (type != UIActionType::eEnter && type != UIActionType::eOut) return 0;
  const bool isEnter = type == UIActionType::eEnter;
  const auto find = [isEnter](const UI_Base& element) {
    return GameActionManager::Instance().GetActionByDescription(isEnter ? element.enterActionDescription_
                                                                        : element.outActionDescription_);
  };
  if (recursionChildren) {
    for (const Ref<UI_Base>& element : Object().AllInChildren<UI_Base>()) {
      const GameActionManager::Record record = find(*element);
      if (!record || record->m_Action.getActionCount() == 0) continue;
      element->ResetToInitPosition();
      record->m_Action.Run(element->Object());
    }
    return 0;
  }
  const GameActionManager::Record record = find(*this);
  if (!record || record->m_Action.getActionCount() == 0) return 0;
  FinishRunning(isEnter ? enterAction_ : outAction_);
  FinishRunning(isEnter ? outAction_ : enterAction_);
  ResetToInitPosition();
  const Tween running = record->m_Action.Run(Object());
  (isEnter ? enterAction_ : outAction_) = running;
  return running.LoopDuration();
}

// --- Editor ------------------------------------------------------------------------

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
