#pragma once

#include <string>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// Reminds the player that they have an unused joker, and shows the time until it expires. A joker becomes a
/// card that the player chooses.
class UIPanel_ChooseNow : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_Confirm;
  Ref<Text> t_LeftTime;
  Ref<SceneObject> commomCard, goldCard;
  Ref<Text> t_Desc, t_ChooseNow;
  std::string jokeyCardName;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void InitPanel();
  void RefreshPanel(const std::string& joker);
  void UpdateEverySecond();

  HAS_MEMBERS(UIPanel_ChooseNow)
};

}  // namespace tansy
