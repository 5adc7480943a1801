/*
 * Puts the name of an app on a button, and opens the app's promotion page when the button is
 * tapped.
 */
#include "sdk/online/promotion/resume/PloverUI_ResumePromotion_MiddleItem.h"

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "sdk/online/promotion/CrossPromotionSystem.h"

namespace tansy {

COMPONENT(PloverUI_ResumePromotion_MiddleItem)
MEMBERS_OF(PloverUI_ResumePromotion_MiddleItem, txt_Name, btn)

void PloverUI_ResumePromotion_MiddleItem::SetItem(const AppInfo& app) {
  // Removes the handler of an earlier app, so that a tap doesn't open the page twice.
  SetItem();
  appInfo = app;
  txt_Name->SetText(CrossPromotionSystem::Instance()->GetLocalizedText(app.nameKey));
  btn->Clicked.Add(this, [this] { CrossPromotionSystem::OpenPromotionUrl(appInfo); });
}

void PloverUI_ResumePromotion_MiddleItem::SetItem() {
  appInfo = {};
  txt_Name->SetText("");
  btn->Clicked.Clear();
}

}  // namespace tansy
