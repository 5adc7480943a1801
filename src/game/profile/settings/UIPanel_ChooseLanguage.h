#pragma once

#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The panel with the languages of the game. Each language is named in its own words. A tap changes all
/// visible texts at once.
class UIPanel_ChooseLanguage : public UIPanelBase {
 public:
  Ref<Text> text_Title;
  /// The buttons in the order of `languageList`. Surplus buttons are hidden.
  std::vector<Ref<Button>> btn_Language;
  Ref<Button> btn_Close;
  /// Names of the styles for the chosen button and for the other buttons.
  std::string img_btn_brown, img_btn_green;
  std::vector<std::string> languageList;

  void RefrshText();
  void SetButtonState();
  void SetLanguageUI(int index);
  void ChooseLanguageClick(int index);
  void CloseButtonClick();

  void OnCreate() override;

  HAS_MEMBERS(UIPanel_ChooseLanguage)
};

}  // namespace tansy
