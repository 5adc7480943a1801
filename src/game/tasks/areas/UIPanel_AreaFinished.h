#pragma once

#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class ImageSpritesContainer;

/// All tasks of an area are done.
class UIPanel_AreaFinished : public UIPanelBase {
 public:
  Ref<Text> text_Title, text_Continue, text_Scene, text_Finished;
  Ref<Button> btn_Close, btn_Continue;
  Ref<Image> img_Scene;
  Ref<ImageSpritesContainer> spritesContainer;

  /// Returns the id of a finished area that the player has not been shown yet, or an empty string. It is
  /// saved, so the panel also comes if the game was closed before the town could show it.
  static std::string WaitingArea();
  /// The panel has gone, so a new area may be presented.
  static inline RunState<Multicast<>> CheckNewArea;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnDeactivate() override;

  HAS_MEMBERS(UIPanel_AreaFinished)

 private:
  bool hasCome_ = false;
};

}  // namespace tansy
