#pragma once

#include "engine/core/ReferenceFields.h"
#include "sdk/online/promotion/CrossPromotionInfo.h"

namespace tansy {

class Button;
class Text;

/// A button with the name of an app. A tap opens the app's page. Unused by this game.
class PloverUI_ResumePromotion_MiddleItem : public Component {
 public:
  Ref<Text> txt_Name;
  Ref<Button> btn;

  void SetItem(const AppInfo& app);
  /// Removes the app from the button. The button then has no name, and a tap does nothing.
  void SetItem();

  HAS_MEMBERS(PloverUI_ResumePromotion_MiddleItem)

 private:
  AppInfo appInfo;
};

}  // namespace tansy
