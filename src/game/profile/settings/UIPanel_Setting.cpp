#include "game/profile/settings/UIPanel_Setting.h"

#include "engine/core/SceneObject.h"

namespace tansy {

COMPONENT(UIPanel_Setting)
DERIVED_MEMBERS_OF(UIPanel_Setting, UIPanelBase, helpRedPoint)

void UIPanel_Setting::RefreshRedPoint(bool show) {
  if (helpRedPoint) helpRedPoint->SetActive(show);
}

}  // namespace tansy
