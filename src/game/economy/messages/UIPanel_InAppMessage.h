#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/tools/TapRest.h"
#include "sdk/online/messages/InAppMessagePackData.h"

namespace tansy {

/// A message of the makers: a few words, and what they send along. A gift can only be taken; what
/// costs something can be left.
class UIPanel_InAppMessage : public UIPanelBase {
 public:
  Ref<Text> t_Title, t_Body, t_Collect;
  /// Shows an envelope until the message's own picture has come.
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
  /// Also when the panel has closed meanwhile.
  static void Take(const PackRef& pack);

  PackRef pack_;
  bool isTaken_ = false;
  TapRest rest_;
};

}  // namespace tansy
