#include "game/story/cutscenes/SkipButton.h"

#include <utility>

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
  ContentUIBase::Show();
  SetInteractable(true);
}

void SkipButton::SetInteractable(bool on) {
  if (button) button->SetInteractable(on);
}

void SkipButton::OnActivate() { lastTime = Clock::Time(); }

void SkipButton::OnClick() {
  if (Clock::Time() - std::exchange(lastTime, Clock::Time()) <= interval) return;
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  const Ref<Cutscene> scene = scenes ? scenes->Get(CutsceneStartType::Block) : Ref<Cutscene>();
  if (!scene) return;
  scene->Skip();
}

}  // namespace tansy
