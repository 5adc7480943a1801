/*
 * Fills a recycled cell with the slide of an app, created from the template that the app names in
 * `resume_promotion.bottom`. If the next app uses the same template, the cell keeps its slide and
 * only sets the texts and the button again.
 */
#include "sdk/online/promotion/resume/PloverUI_ResumePromotion_BottomItemRoot.h"

#include "engine/assets/Assets.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "sdk/online/promotion/CrossPromotionSystem.h"

namespace tansy {

COMPONENT(PloverUI_ResumePromotion_BottomItem)
MEMBERS_OF(PloverUI_ResumePromotion_BottomItem, btn, txt_playNow, txt_desc)
COMPONENT(PloverUI_ResumePromotion_BottomItemRoot)

void PloverUI_ResumePromotion_BottomItemRoot::SetData(const AppInfo& app) {
  _appInfo = app;
  const std::string bottom = app.resume_promotion.bottom.value_or("");
  if (!gO || bottomInfo != bottom) {
    if (gO) gO->Destroy();
    bottomInfo = bottom;
    gO = Assets::Instantiate(CrossPromotionSystem::GetUIPath() + bottom, GetNode());
  }
  const auto slide = gO ? gO->Get<PloverUI_ResumePromotion_BottomItem>() : nullptr;
  if (!slide) return;
  // A slide that is kept still has the handler from the last `SetData`. Without this, a tap would
  // open the page more than once.
  slide->btn->Clicked.Clear();
  slide->btn->Clicked.Add(this, [this] { CrossPromotionSystem::OpenPromotionUrl(_appInfo); });
  const CrossPromotionSystem& texts = *CrossPromotionSystem::Instance();
  slide->txt_playNow->SetText(texts.GetLocalizedText("play_now"));
  slide->txt_desc->SetText(texts.GetLocalizedText(app.resume_promotion.bottom_desc_key));
}

}  // namespace tansy
