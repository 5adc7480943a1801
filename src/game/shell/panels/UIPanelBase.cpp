#include "game/shell/panels/UIPanelBase.h"

#include <algorithm>

#include "engine/tween/Tween.h"
#include "game/shell/audio/VibrateSystem.h"
#include "game/shell/panels/TapShield.h"
#include "game/shell/panels/UISystem.h"
#include "toolkit/ui_animation/UI_Base.h"

namespace tansy {

DERIVED_MEMBERS_OF(UIPanelBase, UIBase, uiType, isIgnoreMask)

using OspreyCore::UI_Base;

namespace {

/// Starts the animation of this type, such as the enter animation, on each active widget of the panel.
/// Returns the duration of the longest animation in seconds.
float RunAll(const SceneObject& panel, UI_Base::UIActionType type) {
  float longest = 0;
  for (const Ref<UI_Base>& widget : panel.AllInChildren<UI_Base>())
    longest = std::max(longest, widget->RunAction(type, false));
  return longest;
}

}  // namespace

void UIPanelBase::OnInitUI() {
  UIBase::OnInitUI();
  if (isIgnoreMask || !_maskGroup) return;
  if (const Ref<Node> mask = _maskGroup->GetNode().FindChild("Mask")) BgCloseBtn = mask->Get<Button>();
  if (BgCloseBtn) BgCloseBtn->Clicked.Add(this, &UIPanelBase::Close);
}

void UIPanelBase::Close() {
  VibrateSystem::Haptic(HapticTypes::Selection);
  UISystem::Instance().HideUI(this);
}

void UIPanelBase::HideBy(const Ref<Button>& button) {
  if (button) button->Clicked.Add(this, [this] { UISystem::Instance().HideUI(this); });
}

void UIPanelBase::SetMaskGroupAlpha(bool show, bool withTween) {
  // Stop all fades of the mask, which is the dark area around the panel, including fades that haven't started
  // yet. Otherwise, they would override the new alpha.
  if (_maskGroup) Tween::StopAll(_maskGroup);
  UIBase::SetMaskGroupAlpha(show, withTween);
}

Routine UIPanelBase::OnShowUI() {
  UISystem::Instance().ReuseBackdrop(*this);
  if (BgCloseBtn || uiType != UIType::BASE) Start(IgnoreTapsBriefly());
  co_await NextFrame();
  SetMainGroupAlpha(true);
  Start(Routine_ShowTween());
}

Routine UIPanelBase::IgnoreTapsBriefly() {
  const auto listen = [this](bool on) {
    if (BgCloseBtn) BgCloseBtn->SetInteractable(on);
    if (_mainGroup) _mainGroup->SetInteractable(on);
  };
  listen(false);
  // If the player goes on tapping, most taps hit the same place again. It stays protected a little longer.
  UISystem::Instance().IgnoreTapsBriefly();
  // If the panel interrupts a player who is tapping items, such as the shop when a generator has used up the
  // energy, waits until they stop, but at most a second. Their next taps may hit any place, and would buy
  // something.
  const bool isBusy = UISystem::Instance().IsPlayerBusy();
  const double pause = isBusy ? 0.65 : uiType == UIType::BASE ? 0.3 : 0.4;
  co_await TapShield::UntilTapsEnd(pause, /*longest=*/isBusy ? 1 : pause);
  if (!IsHiding) listen(true);
}

Routine UIPanelBase::Routine_ShowTween() { co_await ShowTween(); }

Routine UIPanelBase::OnHideUI() {
  co_await HideTween();
  if (_mainGroup) _mainGroup->GetNode().SetLocalScale(1);
}

Routine UIPanelBase::ShowTween() {
  if (const float seconds = RunAll(Object(), UI_Base::UIActionType::eEnter)) co_await Seconds(seconds);
}
Routine UIPanelBase::HideTween() {
  if (const float seconds = RunAll(Object(), UI_Base::UIActionType::eOut)) co_await Seconds(seconds);
}

}  // namespace tansy
