#pragma once

#include <string>

#include "engine/ui/controls/RecyclingView.h"
#include "sdk/online/promotion/CrossPromotionInfo.h"

namespace tansy {

class Button;
class Text;

/// The texts and the button of a slide in `BottomScroll`, which promotes an app. Each slide's template has
/// this component. Unused by this game.
class PloverUI_ResumePromotion_BottomItem : public Component {
 public:
  Ref<Button> btn;
  Ref<Text> txt_playNow, txt_desc;

  HAS_MEMBERS(PloverUI_ResumePromotion_BottomItem)
};

/// A cell of `BottomScroll`. Shows the slide of an app, which it creates from the app's template.
/// Unused by this game.
class PloverUI_ResumePromotion_BottomItemRoot : public RecyclingCell {
 public:
  void SetData(const AppInfo& app);

 private:
  AppInfo _appInfo;
  /// The slide that the cell shows.
  Ref<SceneObject> gO;
  /// The name of the slide's template.
  std::string bottomInfo;
};

}  // namespace tansy
