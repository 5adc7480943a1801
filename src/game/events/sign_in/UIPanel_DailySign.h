#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class DailyItem;

/// The sign-in calendar, with the current day's reward to claim. Unused while the event is switched off.
class UIPanel_DailySign : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_Claim, btn_Claimed;
  Ref<Text> t_Claim, t_Claimed, t_Title;
  std::vector<Ref<DailyItem>> dailyItems;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void Refresh();
  void Claim();

  HAS_MEMBERS(UIPanel_DailySign)
};

}  // namespace tansy
