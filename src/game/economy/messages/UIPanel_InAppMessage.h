#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/tools/TapRest.h"
#include "sdk/online/messages/InAppMessagePackData.h"

namespace tansy {

/// A panel with a message from the developers and its rewards. Rewards without a price are always granted.
/// The player can decline rewards that cost something.
class UIPanel_InAppMessage : public UIPanelBase {
 public:
  Ref<Text> t_Title, t_Body, t_Collect;
  /// The image of the message. Shows an envelope until it is loaded.
  Ref<Image> img_Picture;
  Ref<Node> trans_Rewards;
  Ref<Button> btn_Close, btn_Collect;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;

  HAS_MEMBERS(UIPanel_InAppMessage)

 private:
  using PackRef = Osprey::InAppMessage::PackRef;
  void Fill();
  void LoadPicture();
  void Collect();
  /// Grants the rewards. Static, because the panel may be closed while the player watches a video.
  static void GrantRewards(const PackRef& pack);

  PackRef pack_;
  bool isTaken_ = false;
  TapRest rest_;
};

}  // namespace tansy
