#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class UI_CycleGift_Card;

/// The panel of the cycle gifts, a series of packs that starts again after the last. It shows seven cards
/// along a winding path, beginning with the current pack. When the player takes this pack, the other cards
/// move one place forward.
class UIPanel_CycleGift : public UIPanelBase {
 public:
  Ref<Text> tmp_title, t_LeftTime;
  Ref<Button> btn_close;
  std::vector<Ref<UI_CycleGift_Card>> cardItems;
  /// The cards of `cardItems` in their present order along the path, beginning with the current pack.
  std::vector<Ref<UI_CycleGift_Card>> CurrentItemList;

  /// Returns whether the gifts are available and the player has reached the required level.
  static bool IsOnOffer();

  /// Skips `UIPanelBase::OnInitUI`, so that a tap outside the panel doesn't close it.
  void OnInitUI() override;
  Routine OnShowUI() override;
  void RefreshCard();
  /// Called when the player has taken the current pack. Moves the cards one place forward.
  void ShowCardTween();

  HAS_MEMBERS(UIPanel_CycleGift)

 private:
  Routine ShowNextCardTween();
  /// Fills `card` with the current pack if `place` is 0, with the next pack if it is 1, and so on.
  void Fill(UI_CycleGift_Card& card, size_t place);
  /// Enables or disables the buttons of all cards. They are disabled while the cards move.
  void AllowTaps(bool on);
};

}  // namespace tansy
