/*
 * Checks that the prompts can be closed, and that only the OK button runs the callback, a single
 * time.
 */
#include "game/shell/popups/UIPanel_LoginTip.h"
#include "game/shell/popups/UI_InfoText.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class UIPanel_LoginTipTest : public GameTest {};

TEST_F(UIPanel_LoginTipTest, OnlyTheOkButtonConfirmsAndOnlyOnce) {
  for (const char* way : {"Card/btn_Close", "Card/btn_ok"}) {
    UIPanel_LoginTip::Ask("Title", "Body", "OK", [this, way] { Note(way); });
    Run(1);
    const Ref<Button> button = Object(way)->Get<Button>();
    // Raises the event directly, so the second click arrives even though the first one already
    // closes the prompt. Both buttons share `happened`, which must contain one note at the end.
    for (int taps = 0; taps < 2; ++taps) button->Clicked.Raise();
    Run(1);
    EXPECT_FALSE(UISystem::Instance().HasUI()) << way;
  }
  EXPECT_EQ(happened, std::vector<std::string>{"Card/btn_ok"});
}

TEST_F(UIPanel_LoginTipTest, PromptsWithoutContentCanStillBeClosed) {
  Show<UIPanel_LoginTip>();
  Tap("btn_ok");
  Run(1);
  Show<UI_InfoText>();
  Tap("text_Des");
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI());
}

}  // namespace
}  // namespace tansy
