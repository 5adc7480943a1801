#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/tools/TapRest.h"
#include "sdk/online/messages/InAppMessagePackData.h"

namespace tansy {

/// A panel with a message of the makers and its rewards. The player always gets a gift, but can decline an
/// offer that costs something.
class UIPanel_InAppMessage : public UIPanelBase {
 public:
  Ref<Text> t_Title, t_Body, t_Collect;
  /// Shows an envelope until the message's own picture is loaded.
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
  /// Grants the rewards. Static, because the panel may have closed during a video.
  static void Take(const PackRef& pack);

  PackRef pack_;
  bool isTaken_ = false;
  TapRest rest_;
};

}  // namespace tansy
