#pragma once

#include "game/events/cards/parcel/CompletionPanel.h"

namespace tansy {

/// Every group of the album is full, and their rewards are taken.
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
