#pragma once

#include <string>

#include "game/events/cards/parcel/CompletionPanel.h"

namespace tansy {

/// The panel with the reward for completing a group of the album.
class UIPanel_CompleteCardGroup : public CompletionPanel {
 public:
  Ref<Image> img_Group;
  Ref<Text> t_GroupName;
  std::string groupName;

  Routine OnShowUI() override;
  void RefreshPanel(const std::string& group);

  HAS_MEMBERS(UIPanel_CompleteCardGroup)

 private:
  void Claim() override;
};

}  // namespace tansy
