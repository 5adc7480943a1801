#pragma once

#include <cstdint>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;
class UI_MoreGame_Banner;

/// The panel that asks the player whether to quit the game. Before the game quits, it saves the progress on
/// the device and in the cloud. If saving isn't possible, the text of the panel warns the player. Each time
/// the panel opens, it recommends another game by the same studio, if there are any.
class UIPanel_ExitGame : public UIPanelBase {
 public:
  Ref<Text> text_title, text_content, text_confirm, text_cancel;
  Ref<Button> btn_confirm, btn_cancel, btn_close;
  Ref<UI_MoreGame_Banner> moreGameBanner;
  /// Index of the recommended game in the list of the studio's games; -1 if none was recommended yet.
  int32_t moreGameIndex = -1;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnFrame() override;

  HAS_MEMBERS(UIPanel_ExitGame)

 private:
  void ShowNextGame();
  void Quit();
  /// Saves everything, then quits the game. Waits for the upload, but not longer than two seconds.
  static Routine SaveAndEnd();
};

}  // namespace tansy
