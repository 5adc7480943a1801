#pragma once

#include "game/economy/gifts/PushRewardItem.h"

namespace tansy {

/// The same with the name of the thing's chain. Its button tells what can come out of the thing.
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
