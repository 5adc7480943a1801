#pragma once

#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class ImageSpritesContainer;

/// A panel that celebrates an area of the town when all its tasks are finished.
class UIPanel_AreaFinished : public UIPanelBase {
 public:
  Ref<Text> text_Title, text_Continue, text_Scene, text_Finished;
  Ref<Button> btn_Close, btn_Continue;
  Ref<Image> img_Scene;
  Ref<ImageSpritesContainer> spritesContainer;

  /// Key of the saved id of the finished area that the panel hasn't celebrated yet. It is saved because the
  /// player may go to the board, and close the game there, before the panel has opened.
  static constexpr const char* WaitingKey = "SaveKey_AreaFinished_Waiting";
  /// Returns the id of the finished area that the panel hasn't celebrated yet; empty if there is none.
  static std::string WaitingArea();
  /// Raised when the panel has closed. `UIPanel_MainLineTaskTip` then checks whether the finished task has
  /// opened a new area.
  static inline RunState<Multicast<>> CheckNewArea;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnDeactivate() override;

  HAS_MEMBERS(UIPanel_AreaFinished)

 private:
  bool hasCome_ = false;
};

}  // namespace tansy
