/*
 * Skips the blocking cut scene on a tap, unless the tap follows too soon after the button appeared
 * or last skipped a scene.
 */
#include "game/story/cutscenes/SkipButton.h"

#include "engine/core/Clock.h"
#include "game/story/cutscenes/CutsceneManager.h"

namespace tansy {

COMPONENT(SkipButton)
DERIVED_MEMBERS_OF(SkipButton, ContentUIBase<SkipButton>, button, interval)

void SkipButton::OnCreate() {
  if (button) button->Clicked.Add(this, &SkipButton::OnClick);
  Hide();
}

void SkipButton::Show() {
  // Showing a visible button again doesn't restart the waiting time.
  if (!IsShow()) lastTime = Clock::Time();
  ContentUIBase::Show();
  SetInteractable(true);
}

void SkipButton::SetInteractable(bool on) {
  if (button) button->SetInteractable(on);
}

void SkipButton::OnClick() {
  // With an interval of 0.5 and `lastTime` 10.0, a tap at 10.5 is ignored and one at 10.6 counts.
  if (Clock::Time() - lastTime <= interval) return;
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  const Ref<Cutscene> scene = scenes ? scenes->Get(CutsceneStartType::Block) : Ref<Cutscene>();
  if (!scene) return;
  lastTime = Clock::Time();
  scene->Skip();
}

}  // namespace tansy
