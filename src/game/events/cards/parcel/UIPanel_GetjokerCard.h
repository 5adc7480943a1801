#pragma once

#include <functional>
#include <string>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// Shows a joker that the player has just got. A tap opens `UIPanel_ChooseNow`, which leads to the choice of
/// the card that the joker becomes.
class UIPanel_GetjokerCard : public UIPanelBase {
 public:
  Ref<Button> btn_TapToChoose;
  Ref<SceneObject> commomCard, goldCard;
  Ref<Text> t_Fantastic, t_GetNew, t_TapToClaim;
  std::string cardName;
  std::function<void()> closePanelCB;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void InitPanel();
  void RefreshPanel(const std::string& joker, std::function<void()> closed);

  HAS_MEMBERS(UIPanel_GetjokerCard)
};

}  // namespace tansy
