#include <gmock/gmock.h>
#include <regex>

#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "game/board/player/PlayerData.h"
#include "game/map/TownTest.h"

namespace tansy {
namespace {

using ::testing::IsEmpty;
using ::testing::Not;

class LanguageChangeTest : public TownTest {
 protected:
  /// Returns the visible texts that contain two Latin letters in a row, which no Russian text does. Ignores
  /// tags.
  static std::vector<std::string> EnglishTexts() {
    static const std::regex marks("<[^>]*>"), english("[A-Za-z]{2}");
    std::vector<std::string> found;
    for (const Ref<Text>& text : Scene::FindAll<Text>())
      if (std::regex_search(std::regex_replace(text->GetText(), marks, ""), english))
        found.push_back(text->Object().Path() + ": " + text->GetText());
    return found;
  }
};

/// The game starts in English and is then switched to Russian. No English word may be left, wherever a text
/// comes from.
TEST_F(LanguageChangeTest, AllTextsChangeWithTheLanguage) {
  PlayerData::SetPlayerName("7");
  const auto change = [this](const std::string& place) {
    SCOPED_TRACE(place);
    Run(1);
    EXPECT_THAT(EnglishTexts(), Not(IsEmpty()));
    Texts::SetLanguage("ru", Remember::No);
    EXPECT_THAT(EnglishTexts(), IsEmpty());
    Texts::SetLanguage("en", Remember::No);
  };
  change("town");
  for (const char* panel : {"UIPanel_AllTask", "UIPanel_MainLineTaskTip", "UIPanel_NewDailyTask",
                            "UI_InternalShop", "UIPanel_PiggyBank", "UIPanel_Store", "UIPanel_Merge"}) {
    UISystem::Instance().ShowUI(panel, UIShowLayer::Popup);
    change(panel);
    UISystem::Instance().HideUI(panel);
  }
}

}  // namespace
}  // namespace tansy
