#pragma once

#include "engine/ui/controls/Button.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The button of one item of the top bar: it leads to the shop or to the player's level.
class TopResourceBar : public Component {
 public:
  TopResourceType openUIType = TopResourceType::NONE;
  /// The plus on it.
  Ref<SceneObject> addicon;

  /// The coins can't be tapped at all.
  void SetBtnAct(bool act);
  void OnBegin() override;

  HAS_MEMBERS(TopResourceBar)

 private:
  void OpenTopPopupPanel();

  Ref<Button> mButton_;
};

}  // namespace tansy
