#include "game/shell/panels/PanelTipScale.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/tween/Tween.h"
#include "game/shell/manager/GameManager.h"

namespace tansy {

COMPONENT(PanelTipScale)
MEMBERS_OF(PanelTipScale, originalScale)

namespace {

constexpr float SmallScale = 0.1f;
constexpr float Duration = 0.2f;

}  // namespace

void PanelTipScale::OnActivate() {
  IsClose = false;
  lastTap_ = Clock::UnscaledTime();
  Tween::StopAll(GetNode());
  GetNode().SetLocalScale(SmallScale);
  Tween::Scale(GetNode(), originalScale, Duration);
  StopListening();
  GameManager::Instance()->InputCheckAction.Add(this, &PanelTipScale::CheckTipShow);
  OnTipsShowEvent();
}

void PanelTipScale::CheckTipShow(const std::vector<Ref<SceneObject>>& touched) {
  // The rest of a series of quick taps must not close the bubble before the player has read it.
  constexpr double LongestPause = 0.4;
  const double now = Clock::UnscaledTime();
  if (now < lastTap_ + LongestPause) {
    lastTap_ = now;
    return;
  }
  // The bubble's pictures may be its children.
  const auto isBubble = [this](const Ref<SceneObject>& object) {
    return object && (object == Ref<SceneObject>(Object()) || object->GetNode().IsChildOf(GetNode()));
  };
  if (std::ranges::none_of(touched, isBubble)) Close();
}

void PanelTipScale::Close() {
  IsClose = true;
  Tween::StopAll(GetNode());
  Tween::Scale(GetNode(), SmallScale, Duration).OnComplete(this, [this] { Object().SetActive(false); });
  StopListening();
}

void PanelTipScale::OnDeactivate() {
  StopListening();
  OnTipsHideEvent();
}

void PanelTipScale::StopListening() {
  // While the game quits, the manager may already be destroyed.
  if (const Ref<GameManager> manager = GameManager::Instance())
    manager->InputCheckAction.Remove(this, &PanelTipScale::CheckTipShow);
}

}  // namespace tansy
