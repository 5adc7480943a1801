/*
 * Checks the helper that sits beside a Text: how it takes its key from the written text, matches
 * keys by prefix, fills in placeholders and shrinks the letters to a height. The tests share one
 * object with both components, which has already run for a frame.
 */
#include "game/widgets/legacy/UITextLanguage.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

class UITextLanguageTest : public EngineTest {
 protected:
  UITextLanguageTest() {
    text_->SetText("Old chest");
    text_->SetFontSize(40);
    Frame();
  }

  Ref<SceneObject> object_ = Scene::Create("words");
  Ref<Text> text_ = object_->Add<Text>();
  Ref<UITextLanguage> language_ = object_->Add<UITextLanguage>();
};

TEST_F(UITextLanguageTest, TheTextStaysAsItWasWritten) {
  EXPECT_EQ(language_->langKey, "Old chest");
  language_->SetLangKeyTail("_2");
  EXPECT_EQ(language_->textStr(), "Old chest");
}

TEST_F(UITextLanguageTest, KeysAreKnownByTheirBeginnings) {
  EXPECT_FALSE(language_->KeyMatchCheck("Obj/Chest"));
  language_->checkStartKeys = {"Task/", "Obj/"};
  EXPECT_TRUE(language_->KeyMatchCheck("Obj/Chest"));
  // "Obj/" occurs in this key, but not at its beginning.
  EXPECT_FALSE(language_->KeyMatchCheck("My/Obj/Chest"));
  EXPECT_FALSE(language_->KeyMatchCheck(""));
}

TEST_F(UITextLanguageTest, PlacesAreFilledWithWideLetters) {
  // Spaces at the beginning are dropped and the one at the end is kept. The mark in angle brackets
  // turns into a row of wide letters.
  EXPECT_EQ(language_->FormateString("  <C4>a "), "脚脚脚脚脚脚脚a ");
  EXPECT_EQ(language_->FormateString(""), "");
  EXPECT_EQ(language_->FormateString("  "), "");
}

TEST_F(UITextLanguageTest, LettersShrinkUntilTheTextFits) {
  const float height = text_->PreferredHeight();
  // The limit equals the present height, so the size must stay at 40.
  language_->CheckRectSize("as it is", height);
  EXPECT_EQ(text_->FontSize(), 40);
  EXPECT_EQ(language_->maxHeight, height);

  language_->CheckRectSize("smaller", height / 2);
  EXPECT_LE(text_->PreferredHeight(), height / 2);
  EXPECT_GT(text_->FontSize(), 10);
  // The longest text is kept, not the latest: "as it is" has 8 letters and spaces, "smaller" only
  // 7.
  EXPECT_EQ(language_->longestContent, "as it is");
}

}  // namespace
}  // namespace tansy
