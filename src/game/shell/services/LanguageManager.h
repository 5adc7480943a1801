#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/RunState.h"

namespace tansy {

/// The languages that the player can choose from, and the current language.
class LanguageManager {
 public:
  /// Text that a list of languages shows before a language is selected. Unused by this game.
  static constexpr const char* k_defaultLanguageShownInDropdown = "...";

  /// Called at the start of the game. Reads the texts, then calls `SelectStartupLanguage`.
  static void Initialize();
  /// Selects the language that the player has chosen earlier. If they haven't chosen one, selects the
  /// language of the device. If the game isn't translated into that language, selects English and saves this
  /// choice.
  static void SelectStartupLanguage();

  static std::string CurrentLangaugeCode();
  /// Selects the language with this code, such as "de". Does nothing if the game has no texts in this
  /// language.
  static void CurrentLangaugeCode(const std::string& code);
  /// Returns each language by its own name: "English", "Español", "Deutsch"...
  static std::vector<std::string> GetLanguageToDisplay();
  /// Selects a language by its name in `GetLanguageToDisplay`. Ignores any other name.
  static void SetNewLanguage(std::string name);
  static std::string GetCurrentLanguageName();

  static bool CurrentLanguageIsEnglish() { return CurrentLangaugeCode() == "en"; }
  /// Unused by this game.
  static bool IsAsiaLanguage();
  static int GetLanguageIndex(const std::string& language);
  /// Unused by this game.
  static std::string GetEnglish(const std::string& term);

  /// Returns the index of English among `Texts::Languages`; -1 before `TrySetEnglishIndex` has been called.
  /// Unused by this game.
  static int EnglishIndex() { return english_->value_or(-1); }
  static bool EnglishIndexSet() { return english_->has_value(); }
  /// Looks up `EnglishIndex`, unless this has already been done.
  static void TrySetEnglishIndex();

 private:
  static inline RunState<std::optional<int>> english_;
};

}  // namespace tansy
