#include "game/economy/messages/InAppMessageSystem.h"

#include "engine/web/WebRequest.h"
#include "game/economy/promotion/UIPanelData_CrossPromotion.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameLoader.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/assets/RemoteTextureSystem.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"

namespace tansy {

using Osprey::Common::RemoteTextureSystem;
using Osprey::InAppMessage::InAppMessagePackType;
using Osprey::InAppMessage::PackRef;
using Osprey::SaveData::SaveUtils;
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
  if (!pack || (start && !start->IsLoadingFinish) || UI_TutorManager::IsTutoring()) return false;
  // New players get no messages before the tutorial about their first story task. `IsTutoring` doesn't ensure
  // this, since it is false between two tutorials.
  if (!*UI_TutorManager::isTutorClose && !SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2))
    return false;
  const bool isPromotion = pack->packType == InAppMessagePackType::CrossPromotion;
  if (isPromotion && !std::exchange(pack->_hasCheckDownloadAsset, true)) FetchPictures(pack);
  UISystem& panels = UISystem::Instance();
  const Ref<UIPanel_LevelSelect> town = GameManager::Instance()->uIPanel_LevelSelect;
  // Don't request the panel before it can open. It would wait in the queue, and might then open over the
  // board instead of the town. Also don't show a message in a visit to the town in which an offer opens.
  if (panels.HasUI() || !panels.IsScreenFree() || (town && town->HasOffer())) return false;
  // If the message recommends a game, wait until the download of the game's pictures has ended.
  if (isPromotion && !pack->_hasTryDownloadAsset) return false;
  if (isPromotion)
    panels.AddToWaitShowList(std::make_shared<UIPanelData_CrossPromotion>(pack->id, UIShowLayer::Popup));
  else
    panels.AddToWaitShowList(
        std::make_shared<UIPanelDataBase>(Consts::UIPanel_InAppMessage, UIShowLayer::TopPopup));
  return true;
}

void InAppMessageSystem::FetchPictures(const PackRef& pack) {
  const auto& promotion = Activity_CrossPromotion::Instance();
  RemoteTextureSystem::DownloadTextureAsync(promotion.GetCrossPromoteIconUrl(pack->crossPromotion_packageID),
                                            nullptr);
  const std::string ground = promotion.GetCrossPromoteBgUrl(pack->crossPromotion_packageID);
  const std::function<void()> finish = [pack] { pack->_hasTryDownloadAsset = true; };
  Fetch(ground, finish, [ground, finish] {
    TimerSystem::Instance()->AddTimer(SecondsToNextTry, [ground, finish] { Fetch(ground, finish, finish); });
  });
}

}  // namespace tansy
