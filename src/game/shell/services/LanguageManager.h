#pragma once

#include <string>
#include <vector>

namespace tansy {

/// The languages that the player can choose from, and the current language.
class LanguageManager {
 public:
  /// Placeholder in the list of languages.
  static constexpr const char* k_defaultLanguageShownInDropdown = "...";

  /// Selects the saved language. If there is none, selects that of the device, or English if the game has no
  /// texts in it.
  static void Initialize();
  static void SelectStartupLanguage();

  static std::string CurrentLangaugeCode();
  /// Selects a language. Does nothing if there are no texts for the code.
  static void CurrentLangaugeCode(const std::string& code);
  /// Returns each language by its own name: "English", "Español", "Deutsch"...
  static std::vector<std::string> GetLanguageToDisplay();
  /// Selects a language by its name in `GetLanguageToDisplay`. Ignores any other name.
  static void SetNewLanguage(std::string name);
  static std::string GetCurrentLanguageName();

  static bool CurrentLanguageIsEnglish() { return CurrentLangaugeCode() == "en"; }
  static bool IsAsiaLanguage();
  static int GetLanguageIndex(const std::string& language);
  static std::string GetEnglish(const std::string& term);
};

}  // namespace tansy
