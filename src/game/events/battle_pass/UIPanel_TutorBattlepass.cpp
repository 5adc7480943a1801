/*
 * Shows the guide to the pass and fades it through a CanvasGroup on the panel's own object.
 * Opening fills the texts and starts the fade in; the close button starts the fade out, and the
 * panel is hidden when that fade completes.
 */
#include "game/events/battle_pass/UIPanel_TutorBattlepass.h"

#include <utility>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

namespace {

constexpr const char* GotItTerm = "Obj/Chain/Home_Button1";

}  // namespace

COMPONENT(UIPanel_TutorBattlepass)
DERIVED_MEMBERS_OF(UIPanel_TutorBattlepass, UIPanelBase, t_Title, t_Desc, btn_Close, t_Continue, t_ItemName,
                   tweenObjects)

void UIPanel_TutorBattlepass::OnInitUI() {
  UIPanelBase::OnInitUI();
  canvasGroup = Object().GetOrAdd<CanvasGroup>();
  btn_Close->Clicked.Add(this, [this] { ShowPanel(false); });
}

Routine UIPanel_TutorBattlepass::OnShowUI() {
  RefreshUI();
  ShowPanel(true);
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_TutorBattlepass::RefreshUI() {
  t_Title->SetText(BattlePassSystem::Instance().GetBattlePassTitle());
  t_Continue->SetText(Texts::Get(GotItTerm));
  t_Desc->SetText(Texts::Get("BP/VIP/Guide4"));
  // The keys count from 1, so the first label uses Guide1.
  for (size_t i = 0; i < t_ItemName.size(); ++i)
    t_ItemName[i]->SetText(Texts::Get(Format("BP/VIP/Guide{0}", i + 1)));
}

// A second tap on the close button during the fade out is ignored, so the fade does not start
// over.
void UIPanel_TutorBattlepass::ShowPanel(bool show) {
  // Do nothing if the last call has already started the same fade.
  if (std::exchange(isShown_, show) == show) return;
  constexpr float Duration = 0.5f;
  // Stops a fade still in progress, so that two don't change the same alpha. Fading in starts from
  // 0, fading out from the current alpha.
  Tween::StopAll(canvasGroup);
  if (show) canvasGroup->SetAlpha(0);
  const Tween fade = Tween::Alpha(canvasGroup, show ? 1 : 0, Duration).Ease(Ease::Linear);
  if (!show) fade.OnComplete(this, [this] { UISystem::Instance().HideUI(this); });
}

Routine UIPanel_TutorBattlepass::SetObjectActive() {
  constexpr float Pause = 0.3f;
  for (const Ref<SceneObject>& object : tweenObjects) {
    if (object) object->SetActive(true);
    co_await Seconds(Pause);
  }
}

}  // namespace tansy
