/*
 * Starts an endless opacity tween on activation and stops it on deactivation, resetting the group
 * to half opacity both times.
 */
#include "game/shell/tools/CanvasGroupAlphaTween.h"

#include "engine/core/ReferenceFields.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"

namespace tansy {

COMPONENT(CanvasGroupAlphaTween)
MEMBERS_OF(CanvasGroupAlphaTween, canvasGroup)

void CanvasGroupAlphaTween::OnEditorValidate() {
  if (!canvasGroup) canvasGroup = Get<CanvasGroup>();
}

void CanvasGroupAlphaTween::StopAtHalfAlpha() {
  // Stops the tween first, as it would otherwise overwrite the alpha that is set next.
  Tween::StopAll(canvasGroup);
  canvasGroup->SetAlpha(0.5f);
}

void CanvasGroupAlphaTween::OnActivate() {
  if (!canvasGroup) return;
  StopAtHalfAlpha();
  Tween::Alpha(canvasGroup, 1, 0.7f).Loops(-1, Loop::BackAndForth);
}

void CanvasGroupAlphaTween::OnDeactivate() {
  if (canvasGroup) StopAtHalfAlpha();
}

}  // namespace tansy
