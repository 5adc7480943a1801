/*
 * Puts sample offers into the offer singletons when the gallery scene begins, then gives each
 * button below the component a handler that opens the panel it is named after. The offers have to
 * be prepared before the first tap, because a tap passes no offer data: it raises an SDK event or
 * asks `UISystem` for a panel. Two in-app messages are the exception, since their contents travel
 * with the event.
 */
#include "game/economy/online/OfferGallery.h"

#include "engine/files/Folders.h"
#include "engine/ui/controls/Button.h"
#include "game/economy/oneandone/OneAndOneGiftPack.h"
#include "game/economy/promotion/CrossPromotionADSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "sdk/online/activities/cyclegift2/Activity_CycleGift2.h"

namespace tansy {

using Osprey::KestrelSdkListener;
using Osprey::RemoteConfig::RemoteConfigSystem;
using Osprey::Timer::TimerSystem;

COMPONENT(OfferGallery)

namespace {

/// Makes all offers available, regardless of the date and the player's level.
void OpenOffers() {
  // One reading of the server's time serves for all periods, and each period is laid around it. A
  // gift pack, for example, started 24 hours ago and ends in 40 hours.
  const DateTime now = TimerSystem::ServerUtcNow();
  auto& offer = OneAndOneGiftPack::Instance();
  for (OneAndOneGiftConfig& config : offer.giftConfigList) {
    config.openLv = 0;
    config.startTime = now.AddDays(-1);
    config.endTime = now.AddHours(40);
  }
  // Has to follow the loop, so that the refresh sees the changed levels and dates.
  offer.RefreshActivity();

  // Only the three dates are replaced. All other settings of the cycle gift stay as the remote
  // configuration gives them.
  Json gifts = Json::Parse(RemoteConfigSystem::GetRemoteConfig_String("activity_cyclegift2"));
  for (const auto& [key, date] : {std::pair("notice", now.AddDays(-1)), std::pair("start", now.AddDays(-1)),
                                  std::pair("end", now.AddDays(2))})
    gifts.Set(key, date.IsoText());
  Activity_CycleGift2::Instance().InitActivity(gifts.Text());

  Activity_CrossPromotion::Instance().InitActivity(
      R"({"duration": 86400, "rewards": [{"name": "gems", "num": 20}], "texture_url": ")" + Folders::Data() +
      R"(/pictures/GameName", "app_info": [{"Android_ID": "brae.tansy.one", "name": "Tansy Brae", "bg": "en.png"}]})");
  auto& promotion = CrossPromotionADSystem::Instance();
  for (const char* package : {"brae.tansy.one", "brae.tansy.two", "brae.tansy.three"})
    promotion.CrossPromotionADInfos.push_back(
        {.image = Folders::Data() + "/pictures/GameName/en.png", .package_name = package});
  // Set last, when the list of promoted games is already filled.
  promotion.initSuccess = true;
}

void Open(const std::string& panel) {
  // Compares the button's name. Names without a special case go to `UISystem` unchanged, so a new
  // button needs no code if its panel can be shown without a request.
  if (panel == "UIPanel_CrossPromotionAD")
    KestrelSdkListener::OnCrossPromotionDisplayed->Raise();
  else if (panel == Consts::UIPanel_InAppMessage)
    KestrelSdkListener::OnInAppMessageDisplayed->Raise(
        R"({"id": "gallery", "title": "Thank you!", "body": "A hundred thousand kettles have boiled in Tansy Brae. This one is on us.",
            "action": "app://inappmessage?type=free&rewards=gems:5,coins:50,ToolBox_1:1"})");
  else if (panel == Consts::UIPanel_CrossPromotion)
    KestrelSdkListener::OnInAppMessageDisplayed->Raise(
        R"({"id": "gallery2", "action": "app://crosspromotion?package=brae.tansy.one"})");
  else
    UISystem::Instance().ShowUI(panel, UIShowLayer::TopPopup);
}

}  // namespace

void OfferGallery::OnBegin() {
  // If the scene was opened without the game's configuration, there are no offers to show.
  if (OneAndOneGiftPack::Instance().giftConfigList.empty()) return;
  OpenOffers();
  // The handler keeps its own copy of the name, because it runs long after this loop has ended.
  for (const Ref<Button>& button : Object().AllInChildren<Button>())
    button->Clicked.Add(button.Get(), [name = button->Name()] { Open(name); });
}

}  // namespace tansy
