/*
 * Panels fade their content and mask through one shared helper, `SetGroupAlpha`, which works on
 * whichever canvas group it is given and skips a missing one. The request object merely stores its
 * callbacks; the panel system calls them.
 */
#include "sdk/foundation/ui/UIBase.h"

#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"
#include "sdk/foundation/ui/PanelGroups.h"

namespace tansy::Osprey::UI {

MEMBERS_OF(UIBase, _mainGroup, _maskGroup, AutoChangeMaskAlphaWhenCovered)

namespace {

constexpr float FadeSeconds = 0.15f;

}  // namespace

// Both callbacks are replaced together, so passing an empty one removes the earlier callback.
void UIDataBase::SetShowCallBack(CallBack showStartCallBack, CallBack showEndCallBack) {
  ShowStartCallBack = std::move(showStartCallBack);
  ShowEndCallBack = std::move(showEndCallBack);
}
void UIDataBase::SetHideCallBack(CallBack hideStartCallBack, CallBack hideEndCallBack) {
  HideStartCallBack = std::move(hideStartCallBack);
  HideEndCallBack = std::move(hideEndCallBack);
}

void UIBase::SetGroupAlpha(const Ref<CanvasGroup>& group, bool show, bool withTween) {
  const float target = show ? 1 : 0;
  if (!group || group->Alpha() == target) return;
  // A fade still running would keep changing the alpha and work against the new target.
  Tween::StopAll(*group);
  if (withTween)
    Tween::Alpha(group, target, FadeSeconds).Ease(Ease::Linear);
  else
    group->SetAlpha(target);
}

void UIBase::SetMainGroupAlpha(bool show) {
  if (_mainGroup) _mainGroup->SetAlpha(show ? 1 : 0);
}

void UIBase::OnEditorValidate() { FindPanelGroups(*this, _mainGroup, _maskGroup); }

}  // namespace tansy::Osprey::UI
