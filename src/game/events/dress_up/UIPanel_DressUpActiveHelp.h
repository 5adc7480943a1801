#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The explanation of the dress-up event.
class UIPanel_DressUpActiveHelp : public UIPanelBase {
 public:
  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_DressUpActiveHelp)

 private:
  Ref<Text> t_Title;
  std::vector<Ref<Text>> t_ItemNames;
  Ref<Button> btn_Close;
  Ref<Text> t_ContinueBtn;
};

/// The explanation of the dress-up event at Christmas. It only differs from the base class by its template.
class UIPanel_DressUpActiveHelp_Christmas : public UIPanel_DressUpActiveHelp {
 public:
  HAS_MEMBERS(UIPanel_DressUpActiveHelp_Christmas)
};

}  // namespace tansy
