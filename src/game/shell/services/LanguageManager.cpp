/*
 * Selects the language of the game's texts and translates between the names that players see and
 * the language codes that `Texts` uses. `Initialize` reads the texts and then picks the startup
 * language. Later choices go from `SetNewLanguage` through the name table to the setter
 * `CurrentLangaugeCode`, which saves them. The current language itself is held by `Texts`; only
 * the looked-up index of English is kept here.
 */
#include "game/shell/services/LanguageManager.h"

#include <algorithm>
#include <array>
#include <utility>

#include "base/Log.h"
#include "engine/assets/Texts.h"
#include "engine/core/App.h"
#include "game/shell/time/MyTimer.h"

namespace tansy {

namespace {

struct Language {
  std::string_view name;
  std::string_view code;
};
// `GetLanguageToDisplay` returns the names in this order. The codes are compared exactly with
// those of `Texts`, so "pt" would not match "pt-BR".
constexpr std::array LocalizedLanguageNameToCode = {
    Language{"English", "en"},  Language{"Español", "es"},     Language{"Deutsch", "de"},
    Language{"Français", "fr"}, Language{"Italiano", "it"},    Language{"Português", "pt-BR"},
    Language{"한국어", "ko"},   Language{"日本語", "ja"},      Language{"Русский", "ru"},
    Language{"中文", "zh-CN"},  Language{"繁體中文", "zh-TW"},
};

/// Returns the name under which `Texts` lists a language, such as "Portuguese (Brazil)" for "Portuguese".
/// `language` is the name that the device reports.
std::string NameInTexts(const std::string& language) {
  if (language == "ChineseSimplified") return "Chinese (Simplified)";
  if (language == "ChineseTraditional") return "Chinese (Traditional)";
  return language == "Portuguese" ? "Portuguese (Brazil)" : language;
}

}  // namespace

void LanguageManager::Initialize() {
  // Must come first, because the startup selection looks languages up in the list of `Texts`.
  Texts::Refresh();
  SelectStartupLanguage();
}

void LanguageManager::SelectStartupLanguage() {
  const auto choose = [](const std::string& language, Remember remember) {
    const int index = language.empty() ? -1 : Texts::IndexOf(language);
    // A negative index means that the language wasn't found. It is checked before the cast, since
    // -1 as `size_t` would become a huge index.
    return index >= 0 && Texts::SetLanguage(Texts::Languages()[static_cast<size_t>(index)].code, remember);
  };
  // Select the saved language or, if there is none, the language of the device. Don't save the device's
  // language, so that the game follows when the player changes the language of the device.
  if (choose(Texts::RememberedLanguage(), Remember::Yes) ||
      choose(NameInTexts(App::SystemLanguage()), Remember::No))
    return;
  Texts::SetLanguage("en", Remember::Yes);
}

std::string LanguageManager::CurrentLangaugeCode() { return Texts::Current().code; }
void LanguageManager::CurrentLangaugeCode(const std::string& code) {
  // Choosing the language that is already current also saves nothing, so a language taken from the
  // device continues to follow the device.
  if (code != CurrentLangaugeCode()) Texts::SetLanguage(code, Remember::Yes);
}

std::vector<std::string> LanguageManager::GetLanguageToDisplay() {
  std::vector<std::string> names;
  for (const Language& language : LocalizedLanguageNameToCode) names.emplace_back(language.name);
  return names;
}

void LanguageManager::SetNewLanguage(std::string name) {
  // Names are compared exactly, so a trailing carriage return would prevent a match: "Deutsch\r"
  // has to become "Deutsch".
  std::erase(name, '\r');
  for (const Language& language : LocalizedLanguageNameToCode) {
    if (language.name != name) continue;
    CurrentLangaugeCode(std::string(language.code));
    // Comes after the language change, so that the countdown texts are refreshed for the new
    // language.
    MyTimer::RefreshCountDownTextCache();
    return;
  }
}

std::string LanguageManager::GetCurrentLanguageName() {
  const std::string code = CurrentLangaugeCode();
  for (const Language& language : LocalizedLanguageNameToCode)
    if (language.code == code) return std::string(language.name);
  Log::Error("Could not find current language in LocalizedLanguageNameToCode dictionary for language code: " +
             code);
  // Callers still get a text to show if the table lacks the current language: its code.
  return code;
}

bool LanguageManager::IsAsiaLanguage() {
  constexpr std::array<std::string_view, 4> codes = {"zh-CN", "zh-TW", "ja", "ko"};
  return std::find(codes.begin(), codes.end(), CurrentLangaugeCode()) != codes.end();
}

int LanguageManager::GetLanguageIndex(const std::string& language) { return Texts::IndexOf(language); }

void LanguageManager::TrySetEnglishIndex() {
  // The result is stored even if English isn't found. The optional then holds -1 and counts as
  // set, so the lookup isn't repeated.
  if (!EnglishIndexSet()) *english_ = GetLanguageIndex("English");
}

std::string LanguageManager::GetEnglish(const std::string& term) {
  TrySetEnglishIndex();
  return Texts::English(term);
}

}  // namespace tansy
