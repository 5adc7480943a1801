#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/controls/TextInput.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The panel on which the player enters their name. It opens from the settings, and when the player taps the
/// town's signboard, which shows their name.
class UIPanel_ChangeName : public UIPanelBase {
 public:
  Ref<Text> text_Title;
  Ref<TextInput> inputPlayerName;
  /// Shows the name while the player types it.
  Ref<Text> text_ShowInputName;
  Ref<Text> text_showNewName;
  Ref<Button> btn_Fix;
  Ref<Text> text_Fix;
  Ref<Button> btn_Close;
  Ref<Text> text_des;

  void OKBtnClock();

  void OnCreate() override { uiType = UIType::Tip; }
  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_ChangeName)
};

}  // namespace tansy
