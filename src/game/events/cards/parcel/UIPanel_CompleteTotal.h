#pragma once

#include "game/events/cards/parcel/CompletionPanel.h"

namespace tansy {

/// The panel with the reward for completing the album. Opens after the rewards of all groups are claimed.
class UIPanel_CompleteTotal : public CompletionPanel {
 public:
  Ref<Image> img_Book;

  Routine OnShowUI() override;
  void RefreshPanel();

  HAS_MEMBERS(UIPanel_CompleteTotal)

 private:
  void Claim() override;
};

}  // namespace tansy
