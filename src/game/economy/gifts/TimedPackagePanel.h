#pragma once

#include <vector>

#include "base/DateTime.h"
#include "game/economy/gifts/GiftPackagePanel.h"
#include "game/economy/gifts/UINovicePackageItem.h"

namespace tansy {

/// A gift pack with a cell for each thing in it and the time that it stays. Taking it, or the end of
/// its time, makes room for the next pack.
class TimedPackagePanel : public GiftPackagePanel {
 public:
  /// The cell that the others are copies of.
  Ref<UINovicePackageItem> uINovicePackageItem;
  /// Gems have a cell of their own, which needs no icon.
  Ref<Text> text_des, text_countDown, text_gemNum, text_discount, text_discount_suffix;
  Ref<Node> rewardGrid;
  Ref<Button> btn_close;
  std::vector<Ref<UINovicePackageItem>> uINovicePackageItems;
  /// When the offer ends.
  DateTime timeOffset;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void HideUI();
  void RefreshPackageUI();
  void RefreshLanguageText();
  void SetTimeOffset();

  HAS_MEMBERS(TimedPackagePanel)

 protected:
  void OnSecond() override;

 private:
  void Buy();
  void ShowTimeLeft();
};

class UIPanel_DreamBagPackage : public TimedPackagePanel {
 public:
  HAS_MEMBERS(UIPanel_DreamBagPackage)
};
class UIPanel_DressUpPackage : public TimedPackagePanel {
 public:
  HAS_MEMBERS(UIPanel_DressUpPackage)
};
class UIPanel_GourmetPackage : public TimedPackagePanel {
 public:
  HAS_MEMBERS(UIPanel_GourmetPackage)
};

}  // namespace tansy
