/*
 * Shows and hides the bars together with the skip button while a blocking cut scene plays.
 * `isShown_` holds the state separately from whether the content is active, because the content
 * stays active while the bars slide away. The effects are collected once at creation and run on
 * top of what the base class does.
 */
#include "game/story/screen/BlackBar.h"

#include <utility>

#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/cutscenes/SkipButton.h"

namespace tansy {

COMPONENT(BlackBar)
DERIVED_MEMBERS_OF(BlackBar, ContentUIBase<BlackBar>, skipBtn)

void BlackBar::OnCreate() {
  _elementEffects = Object().AllInChildren<UIElementEffect>(Search::All);
  if (_content) _content->SetActive(false);
  if (skipBtn) skipBtn->SetActive(false);
}

void BlackBar::Show() {
  const Ref<CutsceneManager> cutscenes = CutsceneManager::Current();
  if (!cutscenes || !cutscenes->Has(CutsceneStartType::Block)) return;
  if (const Ref<SkipButton> skip = SkipButton::Current()) skip->Show();
  if (!std::exchange(isShown_, true)) {
    // `Hide` leaves the content active so that it can slide away, but `ContentUIBase::Show` needs it
    // inactive.
    if (_content) _content->SetActive(false);
    ContentUIBase::Show();
  }
  for (const Ref<UIElementEffect>& effect : _elementEffects)
    if (effect) effect->ShowAnim();
}

void BlackBar::Hide() {
  if (skipBtn) skipBtn->SetActive(false);
  // Guarded by the flag, so that a repeated call doesn't run the base class's hiding again.
  if (std::exchange(isShown_, false)) ContentUIBase::Hide();
  if (_content) _content->SetActive(true);
  for (const Ref<UIElementEffect>& effect : _elementEffects)
    if (effect) effect->HideAnim();
}

}  // namespace tansy
