#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/board/rules/UIMergeBase.h"

namespace tansy {

class UI_NewDailyTask;

/// The board's screen, a part of the core interface that stays for the whole run.
class UIPanel_Merge : public UIMergeBase {
 public:
  Ref<Button> btn_Close;
  /// The reward box: items fly there.
  Ref<Button> btn_spawn;
  /// How many items wait in the reward box.
  Ref<Text> t_LeftSpawn;
  Ref<Button> btn_OpenStore;
  /// Shows the goals of the day; points of the pass fly there.
  Ref<UI_NewDailyTask> uI_NewDailyTask;

  void OnInitUI() override;
  Routine OnShowUI() override;
  /// Saves and closes the board.
  Routine OnHideUI() override;
  void RefreshRewardBox() override;
  /// The next item of the reward box flies to a free cell.
  void TryMoveItemToMapByClick();
  void F_OpenStoreViewClick();

  HAS_MEMBERS(UIPanel_Merge)

 private:
  /// The player may have risen a level in town.
  Routine OpenReachedBoxes();
};

}  // namespace tansy
