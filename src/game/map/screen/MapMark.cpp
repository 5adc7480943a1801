#include "game/map/screen/MapMark.h"

#include <algorithm>

#include "engine/core/Camera.h"
#include "engine/core/Screen.h"
#include "engine/ui/Canvas.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"

namespace tansy {

COMPONENT(MapMark)
MEMBERS_OF(MapMark, size, offset)

namespace {

/// A button that lies so far over a mark, in units of the interface, hides all of it.
constexpr float FadesWithin = 36;

/// How far the two lie over one another; negative when they don't.
float Overlap(const Area& a, const Area& b) {
  return std::min(std::min(a.Right(), b.Right()) - std::max(a.x, b.x),
                  std::min(a.Top(), b.Top()) - std::max(a.y, b.y));
}

}  // namespace

bool MapMark::IsSeen() const {
  const Ref<CanvasGroup> group = Get<CanvasGroup>();
  return !group || group->Alpha() > 0.5f;
}

void MapMark::Refresh() {
  const Ref<GameManager> game = GameManager::Instance();
  const Ref<Camera> eye = Camera::Main();
  if (!game || !game->uIPanel_LevelSelect || !eye) return;
  const Vec2 low = eye->WorldToScreen(GetNode().ToWorld(Vec3(offset - size / 2.0f, 0))),
             high = eye->WorldToScreen(GetNode().ToWorld(Vec3(offset + size / 2.0f, 0)));
  const Area own{low.x, low.y, high.x - low.x, high.y - low.y};
  float covered = 0;
  for (const Area& button : game->uIPanel_LevelSelect->Covered())
    covered = std::max(covered, Overlap(own, button));
  const float alpha = 1 - std::min(covered / (FadesWithin * Screen::PixelsPerUnit()), 1.0f);
  const Ref<CanvasGroup> group = GetOrAdd<CanvasGroup>();
  if (group->Alpha() != alpha) group->SetAlpha(alpha);
}

}  // namespace tansy
