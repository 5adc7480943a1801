#pragma once

#include "game/economy/gifts/PushRewardItem.h"

namespace tansy {

/// A `PushRewardItem` that also shows the name of the item's merge chain. Its info button shows what the item
/// can produce. Unused by this game.
class UIPushPackageItem : public PushRewardItem {
 public:
  Ref<Text> text_kind;

  void OnBegin() override;
  void OnButtonInfoClicked();

  HAS_MEMBERS(UIPushPackageItem)

 protected:
  void SetTextKind(const MergeItemDefinition& thing) override;
};

}  // namespace tansy
