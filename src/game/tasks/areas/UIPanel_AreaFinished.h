#pragma once

#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class ImageSpritesContainer;

/// A panel that celebrates an area whose tasks are all finished.
class UIPanel_AreaFinished : public UIPanelBase {
 public:
  Ref<Text> text_Title, text_Continue, text_Scene, text_Finished;
  Ref<Button> btn_Close, btn_Continue;
  Ref<Image> img_Scene;
  Ref<ImageSpritesContainer> spritesContainer;

  /// Returns the id of a finished area for which the panel still has to open, or an empty string. The id is
  /// saved, so that the panel also opens if the game was closed in the meantime.
  static std::string WaitingArea();
  /// Raised when the panel has closed, so that a new area can be presented.
  static inline RunState<Multicast<>> CheckNewArea;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnDeactivate() override;

  HAS_MEMBERS(UIPanel_AreaFinished)

 private:
  bool hasCome_ = false;
};

}  // namespace tansy
