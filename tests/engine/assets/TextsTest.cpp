/*
 * Checks how terms, the keys of translated texts, are looked up, how a language is chosen, and how
 * a change of language reaches a text on the screen. The fixture supplies a list of languages, two
 * files of terms and a template whose text follows the term "Shop/Buy". The tests rely on English
 * being the current language at the start.
 */
#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/assets/LocalizedText.h"
#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::StartsWith;

class TextsTest : public ContentTest {
 protected:
  // The position in the list is the index of a language: German is 0 and the disabled Klingon is
  // 2.
  TextsTest()
      : ContentTest(
            {{"texts/languages.json", R"~([
                        {"name": "German", "code": "de"}, {"name": "English", "code": "en"}, {"name": "Klingon", "code": "tlh", "enabled": false},
                        {"name": "Chinese (Simplified)", "code": "zh-CN"}, {"name": "Chinese (Traditional)", "code": "zh-TW"}])~"},
             {"texts/shop.json",
              R"({"Shop/Buy": {"en": "Buy", "de": "Kaufen", "xx": "?"}, "Shop/Sell": "Sell", "Shop/Todo": {"en": ""}})"},
             {"texts/map.json", R"({"Map/Home": "Home"})"},
             {"templates/Sign.json", R"({"Text": "", "LocalizedText": "Shop/Buy"})"}}) {}
};

TEST_F(TextsTest, TermsAreReadInTheCurrentLanguageOrElseInEnglish) {
  EXPECT_EQ(Texts::Current().name, "English");
  EXPECT_THAT(Warnings(), ElementsAre("texts/shop.json, Shop/Buy: there is no language \"xx\""));
  ASSERT_TRUE(Texts::SetLanguage("de", Remember::No));
  // A term without a text gives the term itself, and an empty English text counts as none.
  const struct {
    const char *term, *german, *english;
  } cases[] = {{"Shop/Buy", "Kaufen", "Buy"},
               {"Shop/Sell", "Sell", "Sell"},
               {"Map/Home", "Home", "Home"},
               {"Shop/Todo", "Shop/Todo", "Shop/Todo"},
               {"Shop/Nothing", "Shop/Nothing", "Shop/Nothing"},
               {"", "", ""}};
  for (const auto& one : cases) {
    EXPECT_EQ(Texts::Get(one.term), one.german);
    EXPECT_EQ(Texts::English(one.term), one.english);
  }
  // `Get` and `English` both ask for these two terms, but each term is reported once. The empty
  // term isn't reported.
  EXPECT_THAT(Warnings(), ElementsAre(StartsWith("There is no text \"Shop/Todo\", which TextsTest.cpp:"),
                                      StartsWith("There is no text \"Shop/Nothing\"")));
  EXPECT_EQ(Texts::Find("Shop/Sell"), "Sell");
  for (const char* term : {"Shop/Todo", "Shop/Nothing", ""}) EXPECT_FALSE(Texts::Find(term)) << term;
  Assets::Instantiate("Sign")->Get<LocalizedText>()->SetTerm("Shop/Buuy");
  EXPECT_THAT(Warnings(), ElementsAre("There is no text \"Shop/Buuy\", which Sign asks for"));
}

TEST_F(TextsTest, LanguagesAreFoundByNameOrCode) {
  const std::pair<const char*, int> cases[] = {
      {"English", 1}, {"en", 1},      {"en-GB", 1}, {"English (Canada)", 1}, {"Chinese (Traditional)", 4},
      {"zh-TW", 4},   {"Chinese", 3}, {"zh", 3},    {"Klingon", -1},         {"tlh", -1},
      {"Chin", -1},   {"French", -1}, {"", -1}};
  // "en-GB" falls back to "en", and "Chinese" or "zh" finds the first Chinese entry, 3. "Chin"
  // finds nothing, so a part of a word isn't enough.
  for (const auto& [name, index] : cases) EXPECT_EQ(Texts::IndexOf(name), index) << name;
}

TEST_F(TextsTest, LanguageChangeRewritesTheScreenAndCanBeRemembered) {
  const Text& sign = *Assets::Instantiate("Sign")->Get<Text>();
  EXPECT_EQ(sign.GetText(), "Buy");
  Texts::Changed().Add(this, [&] { Note(sign.GetText()); });
  EXPECT_FALSE(Texts::SetLanguage("fr", Remember::Yes));
  EXPECT_FALSE(Texts::SetLanguage("tlh", Remember::Yes));
  EXPECT_TRUE(Texts::SetLanguage("de", Remember::Yes));
  EXPECT_TRUE(Texts::SetLanguage("de", Remember::Yes));
  EXPECT_TRUE(Texts::SetLanguage("zh-TW", Remember::No));
  // The refused languages and the second "de" cause no event. The text for "zh-TW" is "Buy"
  // because "Shop/Buy" has no Chinese translation, and English steps in.
  EXPECT_THAT(happened, ElementsAre("Kaufen", "Buy"));
  Texts::Refresh();
  EXPECT_EQ(Texts::Current().code, "zh-TW");
  Frame();
  Restart();
  // "zh-TW" was set with `Remember::No`, so "de" is what outlasts the restart.
  EXPECT_EQ(Texts::RememberedLanguage(), "de");
  EXPECT_EQ(Texts::Current().name, "German");
}

}  // namespace
}  // namespace tansy
