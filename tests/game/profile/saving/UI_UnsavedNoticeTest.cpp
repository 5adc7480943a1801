/*
 * Tests the warning that appears while the progress can't be written. A simulated full disk makes
 * one save fail, after which both the notice and the text of the exit panel must change. Once the
 * disk has space again, both must return to normal by themselves.
 */
#include <optional>

#include "engine/play/TextCheck.h"
#include "engine/ui/Text.h"
#include "game/profile/exit/UIPanel_ExitGame.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/FullDisk.h"
#include "support/GameTest.h"

namespace tansy {

using UI_UnsavedNoticeTest = GameTest;

TEST_F(UI_UnsavedNoticeTest, WarnsUntilSavingWorksAgain) {
  const Ref<SceneObject> notice = Object("UI_UnsavedNotice/Plate");
  const Ref<UIPanel_ExitGame> panel = Show<UIPanel_ExitGame>();
  const std::string asAlways = panel->text_content->GetText();
  EXPECT_FALSE(notice->ActiveInScene());

  ExpectError("The progress can't be written");
  std::optional<FullDisk> disk(std::in_place);
  Osprey::SaveData::SaveUtils::SetInt("steps", 1);
  Run(0.1f);
  // The disk has space again, but the next attempt to save is still to come, so the warning is
  // visible for the checks below.
  disk.reset();
  EXPECT_TRUE(notice->ActiveInScene());
  EXPECT_NE(panel->text_content->GetText(), asAlways);
  for (const Ref<SceneObject>& branch : {notice, Ref<SceneObject>(panel->Object())})
    for (const std::string& problem : TextCheck::FindProblemsInAllLanguages(*branch))
      ADD_FAILURE() << problem;

  // Nothing is saved explicitly here, so the game itself must try again within about a second.
  Run(1.1f);
  EXPECT_FALSE(notice->ActiveInScene());
  EXPECT_EQ(panel->text_content->GetText(), asAlways);
}

}  // namespace tansy
