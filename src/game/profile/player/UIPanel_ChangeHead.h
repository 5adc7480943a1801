#pragma once

#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// Lets the player choose a picture. The cross hands the choice to the settings; a tap beside the
/// panel drops it.
class UIPanel_ChangeHead : public UIPanelBase {
 public:
  Ref<Button> btn_Close;
  Ref<Text> titleText;
  /// Each shows a picture, whose name is the head's, and has a check mark.
  std::vector<Ref<Button>> allHeadIcon;
  /// The head in force, and the one that is chosen here.
  std::string saveHead, selectHead;

  void OnChooseHeadIcon(const std::string& name);

  void OnCreate() override { uiType = UIType::Tip; }
  void OnInitUI() override;

  HAS_MEMBERS(UIPanel_ChangeHead)

 private:
  void ShowCheckMarks();
  void Close();
};

}  // namespace tansy
