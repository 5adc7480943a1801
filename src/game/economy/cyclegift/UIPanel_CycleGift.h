#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class UI_CycleGift_Card;

/// The ring of gifts: seven cards on a winding path, beginning with the pack whose turn it is.
/// Taking it moves the others one place on.
class UIPanel_CycleGift : public UIPanelBase {
 public:
  Ref<Text> tmp_title, t_LeftTime;
  Ref<Button> btn_close;
  std::vector<Ref<UI_CycleGift_Card>> cardItems;
  /// In the order of their places.
  std::vector<Ref<UI_CycleGift_Card>> CurrentItemList;

  /// There is a ring, and the player has its level.
  static bool IsOnOffer();

  /// A tap beside this panel does not close it.
  void OnInitUI() override;
  Routine OnShowUI() override;
  void RefreshCard();
  void ShowCardTween();

  HAS_MEMBERS(UIPanel_CycleGift)

 private:
  Routine ShowNextCardTween();
  /// Shows the pack that is so many places on from the one whose turn it is.
  void Fill(UI_CycleGift_Card& card, size_t place);
  /// Nothing can be taken while the cards move.
  void AllowTaps(bool on);
};

}  // namespace tansy
