#pragma once

#include <string>

#include "base/DateTime.h"
#include "game/economy/gifts/GiftPackagePanel.h"

namespace tansy {

/// The base of the panels that show a gift pack and its remaining time. When the player takes the pack or its
/// time is over, the next pack is offered, and the panel closes after a short delay.
class TimedPackagePanel : public GiftPackagePanel {
 public:
  Ref<Text> text_des, text_countDown, text_discount;
  Ref<Node> rewardGrid;
  Ref<Button> btn_close;
  /// End of the offer by the server's clock.
  DateTime timeOffset;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void HideUI();
  virtual void RefreshPackageUI() = 0;
  /// Shows the name of the pack, and a description that is the same for all packs.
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
