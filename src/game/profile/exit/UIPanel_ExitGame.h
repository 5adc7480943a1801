#pragma once

#include <cstdint>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;
class UI_MoreGame_Banner;

/// Asks whether to quit, which saves everything first, here and in the cloud. Warns while the progress can't
/// be written. Each time it recommends another game of the house, if the makers list any.
class UIPanel_ExitGame : public UIPanelBase {
 public:
  Ref<Text> text_title, text_content, text_confirm, text_cancel;
  Ref<Button> btn_confirm, btn_cancel, btn_close;
  Ref<UI_MoreGame_Banner> moreGameBanner;
  /// The place of the game that shows in the makers' list.
  int32_t moreGameIndex = -1;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnFrame() override;

  HAS_MEMBERS(UIPanel_ExitGame)

 private:
  void ShowNextGame();
  void Quit();
  /// Ends the game once the cloud has answered, or has taken too long.
  static Routine SaveAndEnd();
};

}  // namespace tansy
