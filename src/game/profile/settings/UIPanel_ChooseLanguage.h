#pragma once

#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The panel with the languages of the game. Each language is shown by its own name, such as "Deutsch". A tap
/// changes the language of all visible texts immediately.
class UIPanel_ChooseLanguage : public UIPanelBase {
 public:
  Ref<Text> text_Title;
  /// The buttons, in the order of `languageList`. Buttons without a language are hidden.
  std::vector<Ref<Button>> btn_Language;
  Ref<Button> btn_Close;
  /// Name of the style for the chosen language (`img_btn_brown`) and for the other languages
  /// (`img_btn_green`).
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
