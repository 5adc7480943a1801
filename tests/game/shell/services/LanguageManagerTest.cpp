/*
 * Checks how a language is chosen by the player or taken from the device, and what is kept for the
 * next start. After each start the tests call Initialize before they read the code of the
 * language.
 */
#include <cstdlib>
#include <optional>

#include "engine/assets/Texts.h"
#include "engine/files/Folders.h"
#include "game/shell/services/LanguageManager.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using LanguageManagerTest = EngineTest;

TEST_F(LanguageManagerTest, EveryLanguageOfTheListCanBeChosen) {
  for (const std::string& name : LanguageManager::GetLanguageToDisplay()) {
    LanguageManager::SetNewLanguage(name);
    EXPECT_EQ(LanguageManager::GetCurrentLanguageName(), name);
  }
}

TEST_F(LanguageManagerTest, ChosenLanguageIsKeptAfterARestart) {
  LanguageManager::Initialize();
  EXPECT_EQ(LanguageManager::CurrentLangaugeCode(), "en");
  // The line ending must not prevent the match. The unknown names and the unknown code that follow
  // must not replace this choice.
  LanguageManager::SetNewLanguage("Deutsch\r");
  for (const char* const unknown : {"...", "German", ""}) LanguageManager::SetNewLanguage(unknown);
  LanguageManager::CurrentLangaugeCode("tlh");
  Restart();
  LanguageManager::Initialize();
  EXPECT_EQ(LanguageManager::CurrentLangaugeCode(), "de");
}

TEST_F(LanguageManagerTest, OnlyEnglishInPlaceOfAMissingLanguageIsRemembered) {
  const char* const before = std::getenv("LC_ALL");
  // Copies the text, because setenv can make the pointer from getenv invalid.
  const std::optional<std::string> locale = before ? std::optional<std::string>(before) : std::nullopt;
  const std::string content = Folders::Data();
  constexpr struct {
    const char *device, *code, *remembered;
  } starts[] = {{"de_DE", "de", ""}, {"ca_ES", "en", "en"}, {"de_DE", "en", "en"}};
  // The starts share one persistent folder, so their order matters. German is available and
  // nothing is remembered. Catalan is replaced by English, which is remembered, so the third start
  // stays English on a German device.
  for (const auto& [device, code, remembered] : starts) {
    setenv("LC_ALL", device, 1);
    Engine::Quit();
    Engine::Start({.contentFolder = content, .persistentFolder = PersistentFolder(), .simulated = false});
    LanguageManager::Initialize();
    EXPECT_EQ(LanguageManager::CurrentLangaugeCode(), code);
    EXPECT_EQ(Texts::RememberedLanguage(), remembered);
  }
  // Restores the variable for later tests in the same process.
  locale ? setenv("LC_ALL", locale->c_str(), 1) : unsetenv("LC_ALL");
}

}  // namespace
}  // namespace tansy
