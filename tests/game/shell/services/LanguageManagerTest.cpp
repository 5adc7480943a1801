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
  LanguageManager::SetNewLanguage("Deutsch\r");
  for (const char* const unknown : {"...", "German", ""}) LanguageManager::SetNewLanguage(unknown);
  LanguageManager::CurrentLangaugeCode("tlh");
  Restart();
  LanguageManager::Initialize();
  EXPECT_EQ(LanguageManager::CurrentLangaugeCode(), "de");
}

}  // namespace
}  // namespace tansy
