#pragma once

#include <string>

#include "engine/ui/controls/RecyclingView.h"
#include "sdk/online/promotion/CrossPromotionInfo.h"

namespace tansy {

class Button;
class Text;

/// A component of every slide's template. Unused by this game.
class PloverUI_ResumePromotion_BottomItem : public Component {
 public:
  Ref<Button> btn;
  Ref<Text> txt_playNow, txt_desc;

  HAS_MEMBERS(PloverUI_ResumePromotion_BottomItem)
};

/// A cell of the carousel. Its slide is created from the template that the app names. Unused by this game.
class PloverUI_ResumePromotion_BottomItemRoot : public RecyclingCell {
 public:
  void SetData(const AppInfo& app);

 private:
  AppInfo _appInfo;
  /// The slide, and the name of its template.
  Ref<SceneObject> gO;
  std::string bottomInfo;
};

}  // namespace tansy
