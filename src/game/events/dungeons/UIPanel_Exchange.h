#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class ScrollView;
class Slider;
class UI_Exchange_Item;

/// The panel of the exchange stand, in which the player gets rewards for having certain items on the board.
/// Unused by this game.
class UIPanel_Exchange : public UIPanelBase {
 public:
  Ref<Text> text_title, text_des, text_countDown, text_progress;
  Ref<Button> btn_Close;
  Ref<Node> progressGift, Container;
  Ref<Slider> slider;
  Ref<ScrollView> m_ScrollView;
  std::vector<Ref<UI_Exchange_Item>> uI_Exchange_Items;

  void OnInitUI() override;
  Routine OnShowUI() override;
  /// Updates the progress towards the reward for completing all entries.
  void RefreshTop();
  void RefreshItems();

  HAS_MEMBERS(UIPanel_Exchange)

 private:
  void CountDown();

  IconSlot gift_;
};

}  // namespace tansy
