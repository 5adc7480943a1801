#pragma once

#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The panel on which the player chooses a portrait. The close button applies the choice. A tap outside the
/// panel discards it.
class UIPanel_ChangeHead : public UIPanelBase {
 public:
  Ref<Button> btn_Close;
  Ref<Text> titleText;
  /// The buttons for the portraits. Each button shows a portrait, and a check mark if it is selected. The
  /// name of the button's sprite is the name of the portrait.
  std::vector<Ref<Button>> allHeadIcon;
  /// Name of the player's current portrait (`saveHead`) and of the portrait that is selected on this panel
  /// (`selectHead`).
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
