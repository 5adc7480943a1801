#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class ScrollView_CrossPromotionAD;

/// A panel with the makers' other games. Its close button appears after a few seconds.
class UIPanel_CrossPromotionAD : public UIPanelBase {
 public:
  Ref<ScrollView_CrossPromotionAD> scrollView;
  Ref<Button> btn_close;
  Ref<Text> txt_close;

  void OnInitUI() override;
  Routine OnShowUI() override;
  /// Tells the phone's services that the panel is gone, however it was closed.
  void OnDispose() override;

  HAS_MEMBERS(UIPanel_CrossPromotionAD)

 private:
  Routine CountDown();
};

}  // namespace tansy
