#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class ScrollView_CrossPromotionAD;

/// The other games of the house. The cross comes after a few seconds.
class UIPanel_CrossPromotionAD : public UIPanelBase {
 public:
  Ref<ScrollView_CrossPromotionAD> scrollView;
  Ref<Button> btn_close;
  Ref<Text> txt_close;

  void OnInitUI() override;
  Routine OnShowUI() override;
  /// Whichever way the panel went, the phone's services hear of it once.
  void OnDispose() override;

  HAS_MEMBERS(UIPanel_CrossPromotionAD)

 private:
  Routine CountDown();
};

}  // namespace tansy
