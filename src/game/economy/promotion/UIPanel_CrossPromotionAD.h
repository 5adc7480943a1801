#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class ScrollView_CrossPromotionAD;

/// A panel with other games by the same studio. Its close button appears after a few seconds.
class UIPanel_CrossPromotionAD : public UIPanelBase {
 public:
  Ref<ScrollView_CrossPromotionAD> scrollView;
  Ref<Button> btn_close;
  Ref<Text> txt_close;

  void OnInitUI() override;
  Routine OnShowUI() override;
  /// Notifies the service SDK that the panel is closed, regardless of how it was closed.
  void OnDispose() override;

  HAS_MEMBERS(UIPanel_CrossPromotionAD)

 private:
  Routine CountDown();
};

}  // namespace tansy
