/*
 * Fades the popup in while its sheet slides up, and gives the slides the apps from
 * `CrossPromotionSystem`. A tap on the background or on the close button plays the way out, and
 * the object is destroyed when the sheet has arrived below the edge.
 */
#include "sdk/online/promotion/resume/PloverUI_ResumePromotion.h"

#include "base/Guard.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "sdk/online/promotion/CrossPromotionSystem.h"
#include "sdk/online/promotion/resume/BottomScroll.h"

namespace tansy {

COMPONENT(PloverUI_ResumePromotion)
MEMBERS_OF(PloverUI_ResumePromotion, _tweenRectTran, _canvasGroup, btn_Bg, btn_close, bottomScroller)

void PloverUI_ResumePromotion::OnActivate() {
  // If the entrance fails, the popup is removed, so that it doesn't stay on the screen half set
  // up.
  if (!RunGuarded("The promotion's entrance", [this] { PlayEnterAnimation(); })) Object().Destroy();
}

void PloverUI_ResumePromotion::PlayEnterAnimation() {
  _canvasGroup->SetAlpha(0);
  Tween::Alpha(_canvasGroup, 1, 0.25f).Ease(Ease::OutQuad);
  _tweenRectTran->SetAnchoredPos({0, -TARGET_ANCHORPOS_Y});
  Tween::AnchoredY(_tweenRectTran, TARGET_ANCHORPOS_Y, 0.3f).Ease(Ease::OutQuad);
  for (const Ref<Button>& button : {btn_Bg, btn_close})
    button->Clicked.Add(this, &PloverUI_ResumePromotion::Close);
  std::vector<BottomScrollItem> items;
  for (AppInfo& app : CrossPromotionSystem::GetInstance()->GetShowResumePromotionAppInfo())
    items.push_back({std::move(app)});
  bottomScroller->SetData(std::move(items));
}

void PloverUI_ResumePromotion::Close() {
  // The buttons stop reacting at once, so a second tap can't start the way out again.
  _canvasGroup->SetInteractable(false);
  Tween::StopAll(_canvasGroup);
  Tween::Alpha(_canvasGroup, 0, 0.2f).Ease(Ease::InQuad).Delay(0.05f);
  Tween::StopAll(_tweenRectTran);
  // The fade ends after 0.05 + 0.2 = 0.25 seconds, at the same time as this movement, so the popup
  // is invisible when it is destroyed.
  Tween::AnchoredY(_tweenRectTran, -TARGET_ANCHORPOS_Y, 0.25f).Ease(Ease::OutQuad).OnComplete(this, [this] {
    Object().Destroy();
  });
}

}  // namespace tansy
