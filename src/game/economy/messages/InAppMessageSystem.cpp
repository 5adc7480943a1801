/*
 * Decides when the current message may open and queues the panel that fits its type. A message
 * that recommends a game first passes through `FetchPictures`, and two flags on the pack connect
 * the steps: one records that the download was started, the other that waiting for the background
 * is over.
 */
#include "game/economy/messages/InAppMessageSystem.h"

#include "engine/web/WebRequest.h"
#include "game/economy/promotion/UIPanelData_CrossPromotion.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/manager/GameLoader.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/assets/RemoteTextureSystem.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"

namespace tansy {

using Osprey::Common::RemoteTextureSystem;
using Osprey::InAppMessage::InAppMessagePackType;
using Osprey::InAppMessage::PackRef;
using Osprey::Timer::TimerSystem;

namespace {

constexpr float SecondsToNextTry = 60;

/// Downloads an image. If the URL is invalid, calls `failed` immediately: `DownloadTextureAsync` would call
/// neither callback, and the message, which waits for one of them, would never appear.
void Fetch(const std::string& address, const std::function<void()>& done,
           const std::function<void()>& failed) {
  if (WebRequest::IsAddress(address))
    RemoteTextureSystem::DownloadTextureAsync(address, done, failed);
  else
    failed();
}

}  // namespace

bool InAppMessageSystem::TryShowPackUIAuto() {
  const PackRef pack = CurrentPackData();
  const Ref<GameLoader> start = *GameLoader::Instance;
  // A missing `GameLoader` doesn't block messages; only one that is still loading does.
  if (!pack || (start && !start->IsLoadingFinish) || UI_TutorManager::IsTutoring()) return false;
  const bool isPromotion = pack->packType == InAppMessagePackType::CrossPromotion;
  // Runs before the check for open panels, so that the pictures can load while the player is busy
  // elsewhere. `std::exchange` sets the flag at once, so later calls don't start the download
  // again.
  if (isPromotion && !std::exchange(pack->_hasCheckDownloadAsset, true)) FetchPictures(pack);
  UISystem& panels = UISystem::Instance();
  if (panels.HasUI()) return false;
  // If the message recommends a game, wait until the download of the game's pictures has ended.
  if (isPromotion && !pack->_hasTryDownloadAsset) return false;
  if (isPromotion)
    panels.AddToWaitShowList(std::make_shared<UIPanelData_CrossPromotion>(pack->id, UIShowLayer::Popup));
  else
    panels.AddToWaitShowList(
        std::make_shared<UIPanelDataBase>(Consts::UIPanel_InAppMessage, UIShowLayer::TopPopup));
  // True means that the panel was queued, not that it is already visible.
  return true;
}

void InAppMessageSystem::FetchPictures(const PackRef& pack) {
  const auto& promotion = Activity_CrossPromotion::Instance();
  // No callback: the message doesn't wait for the icon.
  RemoteTextureSystem::DownloadTextureAsync(promotion.GetCrossPromoteIconUrl(pack->crossPromotion_packageID),
                                            nullptr);
  const std::string ground = promotion.GetCrossPromoteBgUrl(pack->crossPromotion_packageID);
  // Holds the pack by value, since the download can end long after this function has returned.
  const std::function<void()> finish = [pack] { pack->_hasTryDownloadAsset = true; };
  Fetch(ground, finish, [ground, finish] {
    // The second try passes `finish` for both outcomes, so the message appears even without a
    // background. With an invalid URL, that happens after 60 seconds.
    TimerSystem::Instance()->AddTimer(SecondsToNextTry, [ground, finish] { Fetch(ground, finish, finish); });
  });
}

}  // namespace tansy
