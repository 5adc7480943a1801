#pragma once

#include <cstdint>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;
class UI_MoreGame_Banner;

/// The panel that asks the player whether to quit the game. Before quitting, it saves the progress on the
/// device and in the cloud. While the progress can't be saved, its text warns the player. Each time it opens,
/// it recommends another game of the same makers, if they list any.
class UIPanel_ExitGame : public UIPanelBase {
 public:
  Ref<Text> text_title, text_content, text_confirm, text_cancel;
  Ref<Button> btn_confirm, btn_cancel, btn_close;
  Ref<UI_MoreGame_Banner> moreGameBanner;
  /// Index of the recommended game in the makers' list; -1 if none was recommended yet.
  int32_t moreGameIndex = -1;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnFrame() override;

  HAS_MEMBERS(UIPanel_ExitGame)

 private:
  void ShowNextGame();
  void Quit();
  /// Saves everything, and quits when the upload has ended, but after two seconds at most.
  static Routine SaveAndEnd();
};

}  // namespace tansy
