#pragma once

#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The languages of the game, each in its own words. A tap changes everything on the screen at once.
class UIPanel_ChooseLanguage : public UIPanelBase {
 public:
  Ref<Text> text_Title;
  /// In the order of `languageList`.
  std::vector<Ref<Button>> btn_Language;
  Ref<Button> btn_Close;
  /// The styles of the chosen button and of the others.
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
