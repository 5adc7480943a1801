#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class ImageSpritesContainer;

/// A panel that presents a newly opened area of the town. Opens after the camera has moved to the area.
class UIPanel_NewAreaUnlocked : public UIPanelBase {
 public:
  Ref<Text> text_Title, text_Continue, text_AreaTitle, text_Des;
  Ref<Button> btn_close;
  Ref<Image> img_Scene;
  Ref<ImageSpritesContainer> spritesContainer;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;

  HAS_MEMBERS(UIPanel_NewAreaUnlocked)
};

}  // namespace tansy
