/*
 * Shows whether double energy is now on or off, fades in, stays for a second and fades out by
 * itself.
 */
#include "game/board/items/UIPanel_ActiveDoubleEnergyTip.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "game/board/items/MergeTwoSystem.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(UIPanel_ActiveDoubleEnergyTip)
DERIVED_MEMBERS_OF(UIPanel_ActiveDoubleEnergyTip, UIPanelBase, txt)

namespace {
constexpr float FadeSeconds = 0.3f;
}

Routine UIPanel_ActiveDoubleEnergyTip::OnShowUI() {
  txt->SetText(
      Texts::Get(MergeTwoSystem::DoubleEnergyType() ? "Script/PowerBoost/Open" : "Script/PowerBoost/Close"));
  co_await UIPanelBase::OnShowUI();
  // Started without waiting for it, so that `OnShowUI` ends while the one-second countdown still
  // runs.
  Start(HideUIAuto());
}

Routine UIPanel_ActiveDoubleEnergyTip::HideUIAuto() {
  co_await Seconds(1);
  UISystem::Instance().HideUI(this);
}

Routine UIPanel_ActiveDoubleEnergyTip::ShowTween() {
  SetMainGroupAlpha(/*show=*/true, /*withTween=*/true);
  // The fade itself isn't awaited; this pause makes the routine last 0.3 seconds.
  co_await Seconds(FadeSeconds);
}

Routine UIPanel_ActiveDoubleEnergyTip::HideTween() {
  SetMainGroupAlpha(/*show=*/false, /*withTween=*/true);
  co_await Seconds(FadeSeconds);
}

}  // namespace tansy
