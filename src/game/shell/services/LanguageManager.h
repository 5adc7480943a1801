#pragma once

#include <string>
#include <vector>

namespace tansy {

/// The languages that the player can choose from, and the choice.
class LanguageManager {
 public:
  /// The placeholder of the list.
  static constexpr const char* k_defaultLanguageShownInDropdown = "...";

  /// Takes up the language of the last time, else that of the device, else English.
  static void Initialize();
  static void SelectStartupLanguage();

  static std::string CurrentLangaugeCode();
  /// A code that the texts lack changes nothing.
  static void CurrentLangaugeCode(const std::string& code);
  /// Each in its own words: "English", "Español", "Deutsch"...
  static std::vector<std::string> GetLanguageToDisplay();
  /// By such a name; any other is ignored.
  static void SetNewLanguage(std::string name);
  static std::string GetCurrentLanguageName();

  static bool CurrentLanguageIsEnglish() { return CurrentLangaugeCode() == "en"; }
  static bool IsAsiaLanguage();
  static int GetLanguageIndex(const std::string& language);
  static std::string GetEnglish(const std::string& term);
};

}  // namespace tansy
