#pragma once

#include <string>

#include "base/DateTime.h"
#include "game/economy/gifts/GiftPackagePanel.h"

namespace tansy {

/// A gift pack with the time that it stays. Taking it, or the end of its time, makes room for the next
/// one, and the panel leaves a moment later.
class TimedPackagePanel : public GiftPackagePanel {
 public:
  Ref<Text> text_countDown, text_discount;
  Ref<Node> rewardGrid;
  Ref<Button> btn_close;
  /// When the offer ends.
  DateTime timeOffset;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void HideUI();
  virtual void RefreshPackageUI() = 0;
  void RefreshLanguageText();
  void SetTimeOffset();

  HAS_MEMBERS(TimedPackagePanel)

 protected:
  void OnSecond() override;
  virtual DateTime EndOfOffer() const;
  virtual Wording TimeLeft() const;
  virtual void TimeOut();
  virtual void Buy();

 private:
  void ShowTimeLeft();
};

}  // namespace tansy
