#include "game/economy/gifts/UIPanel_NovicePackage.h"

#include <utility>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/board/rules/MergeController.h"
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/profile/topbar/TopResourceManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/InternalShopData.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/assets/SystemHostEvent.h"

namespace tansy {

COMPONENT(UIPanel_NovicePackage)
DERIVED_MEMBERS_OF(UIPanel_NovicePackage, GiftPackagePanel, skeletalAnim, t_Discount, uINovicePackageItems)

namespace {

/// Returns whether the player can still take the free item, the third one in the shop's daily offer.
bool HasFreeThing() {
  constexpr size_t FreeThing = 2;
  const ShopSystem::Shelf& offer = ShopSystem::Instance().mainLineTaskPackDataList;
  return offer.size() > FreeThing && offer[FreeThing]->LeftToday() > 0;
}

/// Starts the tutorial about free items as soon as nothing covers the button of the shop.
Routine TeachFreeThings() {
  co_await Until([] { return UISystem::Instance().IsScreenFree(); });
  if (HasFreeThing() && UI_TutorManager::RunOnce("ShopFree")) *TopResourceManager::IsTutoringShopFree = true;
}

}  // namespace

void UIPanel_NovicePackage::OnInitUI() {
  UIPanelBase::OnInitUI();
  if (BgCloseBtn) BgCloseBtn->Clicked.Add(this, &UIPanel_NovicePackage::LeadToEnergy);
  TakeBy(btn_Buy, [this] { Buy(); });
}

Routine UIPanel_NovicePackage::OnShowUI() {
  RefreshData();
  // `m_GiftDefinition` is null if no pack is on offer any more. The last offer may have ended while the panel
  // was waiting to open.
  if (m_GiftDefinition)
    RefreshPackageUI();
  else
    UISystem::Instance().HideUI(this);
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_NovicePackage::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  // The panel is about to be destroyed, so another object has to run the routine.
  if (HasFreeThing() && !UI_TutorManager::HasHad("ShopFree"))
    Osprey::SystemHostEvent::Instance()->Start(TeachFreeThings());
}

void UIPanel_NovicePackage::RefreshPackageUI() {
  text_title->SetText(Texts::Get(m_GiftDefinition->GiftName));
  t_Discount->SetText(Format("-{0}%", m_GiftDefinition->Discount));
  skeletalAnim->Play(0, "ani_01", false, Delegate<>(this, [this] { skeletalAnim->Play(0, "idle", true); }));
  for (const Ref<UINovicePackageItem>& cell : uINovicePackageItems) cell->Object().SetActive(false);
  t_Discount->Object().SetActive(false);
  btn_Buy->Object().SetActive(false);
  Start(ShowOneAfterAnother());
}

Routine UIPanel_NovicePackage::ShowOneAfterAnother() {
  co_await Seconds(0.7f);
  const std::vector<MergeRewardItem> rewards = m_GiftDefinition->AllRewards();
  for (size_t i = 0; i < rewards.size() && i < uINovicePackageItems.size(); ++i) {
    uINovicePackageItems[i]->Object().SetActive(true);
    uINovicePackageItems[i]->SetData(rewards[i]);
  }
  co_await Seconds(0.5f);
  t_Discount->Object().SetActive(true);
  co_await Seconds(0.3f);
  btn_Buy->Object().SetActive(true);
  Open();
}

void UIPanel_NovicePackage::Buy() {
  if (IsOnOffer()) {
    Grant(Vec3(0));
    GiftPackageManager::Instance().BuyPushNextGiftPackage();
  }
  UISystem::Instance().HideUI(this);
}

void UIPanel_NovicePackage::LeadToEnergy() {
  const Ref<MergeController> board = *MergeController::CurrentController;
  if (board && std::exchange(board->NeedShowNoEnergy, false))
    UISystem::Instance().ShowUI(std::make_shared<InternalShopData>(TopResourceType::Energy));
}

}  // namespace tansy
