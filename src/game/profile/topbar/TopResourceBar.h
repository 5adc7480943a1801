#pragma once

#include "engine/ui/controls/Button.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The button on a cell of the top bar, such as the cell for gems. It opens the shop, or the panel that shows
/// the player's level.
class TopResourceBar : public Component {
 public:
  TopResourceType openUIType = TopResourceType::NONE;
  /// The plus sign on the button.
  Ref<SceneObject> addicon;

  /// Enables or disables the button and shows or hides its plus sign. The button of the coins always stays
  /// disabled.
  void SetBtnAct(bool act);
  /// Opens the shop on the page that sells a resource, or switches to this page if the shop is already open.
  static void RefreshOrCreateShopPanel(TopResourceType page);
  void OnBegin() override;

  HAS_MEMBERS(TopResourceBar)

 private:
  void OpenTopPopupPanel();

  Ref<Button> mButton_;
};

}  // namespace tansy
