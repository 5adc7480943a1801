#pragma once

#include "engine/core/ReferenceFields.h"
#include "sdk/online/promotion/CrossPromotionInfo.h"

namespace tansy {

class Button;
class Text;

/// A button with the name of an app, which leads there. No template of this game has one.
class PloverUI_ResumePromotion_MiddleItem : public Component {
 public:
  Ref<Text> txt_Name;
  Ref<Button> btn;

  void SetItem(const AppInfo& app);
  /// Without a name, and leading nowhere.
  void SetItem();

  HAS_MEMBERS(PloverUI_ResumePromotion_MiddleItem)

 private:
  AppInfo appInfo;
};

}  // namespace tansy
