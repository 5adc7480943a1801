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
  /// The buttons for the languages, in the order of `languageList`. If there are more buttons than languages,
  /// the remaining buttons are hidden.
  std::vector<Ref<Button>> btn_Language;
  Ref<Button> btn_Close;
  /// Names of the button styles: `img_btn_brown` for the chosen language, `img_btn_green` for all other
  /// languages.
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
