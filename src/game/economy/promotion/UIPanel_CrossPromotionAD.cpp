/*
 * Fills a carousel with the games that `CrossPromotionADSystem` provides and holds back the close
 * button for five seconds. The countdown starts only after the base class has finished showing the
 * panel, and the system is told about the end when the panel is disposed of.
 */
#include "game/economy/promotion/UIPanel_CrossPromotionAD.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "game/economy/promotion/CrossPromotionADSystem.h"
#include "game/economy/promotion/ScrollView_CrossPromotionAD.h"

namespace tansy {

COMPONENT(UIPanel_CrossPromotionAD)
DERIVED_MEMBERS_OF(UIPanel_CrossPromotionAD, UIPanelBase, scrollView, btn_close, txt_close)

void UIPanel_CrossPromotionAD::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_close);
}

Routine UIPanel_CrossPromotionAD::OnShowUI() {
  std::vector<ItemData_CrossPromotionAD> games;
  for (const auto& info : CrossPromotionADSystem::Instance().CrossPromotionADInfos)
    games.push_back({.Path = info.image, .Package = info.package_name});
  scrollView->UpdateData(std::move(games));
  // This must follow `UpdateData`, which creates the dots and resets the selection. With no games
  // the index is out of range and the call does nothing.
  scrollView->SelectCell(0);
  btn_close->Object().SetActive(false);
  txt_close->Object().SetActive(false);
  co_await UIPanelBase::OnShowUI();
  Start(CountDown());
}

Routine UIPanel_CrossPromotionAD::CountDown() {
  constexpr int seconds = 5;
  txt_close->Object().SetActive(true);
  // Shows 5, 4, 3, 2 and 1 for one second each, and ends before 0 is shown.
  for (int left = seconds; left > 0; --left) {
    txt_close->SetText(Format(Texts::Get("Obj/Desc/CloseAD"), left));
    co_await Seconds(1);
  }
  txt_close->Object().SetActive(false);
  btn_close->Object().SetActive(true);
  const Ref<Image> picture = btn_close->Get<Image>();
  // `From` makes 0 the starting value, so the button fades in.
  Tween::Alpha(Ref<Drawable>(picture), 0, 0.3f).From();
}

void UIPanel_CrossPromotionAD::OnDispose() { CrossPromotionADSystem::Instance().ShowFinish(); }

}  // namespace tansy
