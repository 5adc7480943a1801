/*
 * Fades a mark out while it overlaps a covered area reported by the level select panel, and back
 * in afterwards. The overlap is tested anew in each late frame, and `IsSeen` reports that result
 * at once, without waiting for the fade.
 */
#include "game/map/screen/MapMark.h"

#include <algorithm>

#include "base/Overlap.h"
#include "engine/core/Camera.h"
#include "engine/core/Clock.h"
#include "engine/ui/Canvas.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"

namespace tansy {

COMPONENT(MapMark)
MEMBERS_OF(MapMark, size, offset)

namespace {

constexpr float FadeSeconds = 0.15f;

}  // namespace

// Sets the final alpha directly, so a mark that is activated under a button doesn't flash up and
// fade.
void MapMark::OnActivate() {
  isCovered_ = IsUnderButton();
  GetOrAdd<CanvasGroup>()->SetAlpha(isCovered_ ? 0.0f : 1.0f);
}

void MapMark::OnLateFrame() {
  isCovered_ = IsUnderButton();
  const Ref<CanvasGroup> group = GetOrAdd<CanvasGroup>();
  // A full fade takes 0.15 seconds at any frame rate: a frame of 0.03 seconds changes alpha by
  // 0.2.
  const float step = Clock::Dt() / FadeSeconds, alpha = group->Alpha() + (isCovered_ ? -step : step);
  if (group->Alpha() != ToShare(alpha)) group->SetAlpha(alpha);
}

Area MapMark::OnScreen() const {
  const Ref<Camera> camera = Camera::Main();
  const Vec2 low = camera->WorldToScreen(GetNode().ToWorld(Vec3(offset - size / 2.0f, 0))),
             high = camera->WorldToScreen(GetNode().ToWorld(Vec3(offset + size / 2.0f, 0)));
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool MapMark::IsUnderButton() const {
  const Ref<GameManager> game = GameManager::Instance();
  if (!game || !game->uIPanel_LevelSelect || !Camera::Main()) return false;
  const Area own = OnScreen();
  // Areas that merely touch have no overlap and don't hide the mark.
  return std::ranges::any_of(game->uIPanel_LevelSelect->CoveredAreas(),
                             [&own](const Area& button) { return Overlap(own, button) > 0; });
}

}  // namespace tansy
