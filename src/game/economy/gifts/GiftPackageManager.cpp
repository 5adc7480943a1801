#include "game/economy/gifts/GiftPackageManager.h"

#include <algorithm>

#include "base/Guard.h"
#include "base/Members.h"
#include "game/board/player/PlayerData.h"
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

constexpr const char* SaveKey = Consts::SaveKey_GiftPackage;
constexpr const char* SaveKey_IsNew = "GiftIsNYOpen";

struct SaveGiftPackageData {
  std::vector<int32_t> GiftIndexList;
  std::string PushGiftEndTime;
  MEMBERS(SaveGiftPackageData, GiftIndexList, PushGiftEndTime)
};

/// Returns a request for the panel that shows packs of this type; nullptr if there is no such panel.
std::shared_ptr<UIPanelDataBase> PanelOf(GiftPackageType type) {
  const auto panel = [](const char* name, UIShowLayer layer) {
    return std::make_shared<UIPanelDataBase>(name, layer);
  };
  switch (type) {
    case GiftPackageType::NovicePackage:
    case GiftPackageType::Novice2Package:
    case GiftPackageType::Novice3Package:
      return panel(Consts::UIPanel_NovicePackage, UIShowLayer::TopPopup);
    case GiftPackageType::DressUpPackage:
      return panel(Consts::UIPanel_DressUpPackage, UIShowLayer::Popup);
    case GiftPackageType::GourmetPackage:
      return panel(Consts::UIPanel_GourmetPackage, UIShowLayer::Popup);
    case GiftPackageType::DreamBagPackage:
      return panel(Consts::UIPanel_DreamBagPackage, UIShowLayer::Popup);
    default:
      return nullptr;
  }
}

}  // namespace

// --- The queue -------------------------------------------------------------------------------

std::shared_ptr<const GiftPackageDefinition> GiftPackageManager::FirstPack() const {
  return GiftIndexList.empty() ? nullptr : GiftPackageDefinition::Find(GiftIndexList.front());
}

void GiftPackageManager::SetQueue(std::vector<int32_t> ids) {
  const int32_t first = ids.empty() ? 0 : ids.front();
  std::erase_if(ids, [](int32_t id) {
    const auto pack = GiftPackageDefinition::Find(id);
    return !pack || !pack->CanBeOffered();
  });
  GiftIndexList = std::move(ids);
  const auto pack = FirstPack();
  if (!pack) return;
  // If the first pack of `ids` was removed above, another pack is first now. Start the offer of this pack
  // with its full duration.
  if (pack->GiftId != first) {
    PushGiftEndTime = DateTime::Min;
    return PushNextGiftData();
  }
  // Limits the remaining time to the pack's `DisappearTime`. The saved end of the offer may be too late if
  // the clock was wrong when the end was saved.
  PushGiftEndTime = std::min(PushGiftEndTime, TimerSystem::UtcNow().AddSeconds(pack->DisappearTime));
}

void GiftPackageManager::TryAddGiftByLevelUp() {
  const int32_t level = GameManager::Instance()->playerData->CurrentExpLevel;
  for (const auto& [id, pack] : *GiftPackageDefinition::GiftDefinitionsDict)
    if (pack->UnlockLevel == level && pack->CanBeOffered() && std::ranges::count(GiftIndexList, id) == 0)
      GiftIndexList.push_back(id);
  PushNextGiftData();
  SaveData();
}

TimeSpan GiftPackageManager::TimeLeft() const { return PushGiftEndTime - TimerSystem::UtcNow(); }

void GiftPackageManager::PushNextGiftData() {
  const auto pack = FirstPack();
  if (!pack || TimeLeft() >= TimeSpan()) return;
  PushGiftEndTime = TimerSystem::UtcNow().AddSeconds(pack->DisappearTime);
  SetIsNYOpen(true);
}

bool GiftPackageManager::GetIsPop() {
  if (!GiftIndexList.empty() && TimeLeft() < TimeSpan()) TimeOutPushNextGiftPackage();
  return !GiftIndexList.empty();
}

void GiftPackageManager::TimeOutPushNextGiftPackage() {
  const auto pack = FirstPack();
  if (!pack) return;
  const auto next = GiftPackageDefinition::Find(pack->ReplaceBag);
  if (next && next->CanBeOffered())
    GiftIndexList.front() = next->GiftId;
  else
    GiftIndexList.erase(GiftIndexList.begin());
  BeginNext();
}

void GiftPackageManager::BuyPushNextGiftPackage() {
  if (GiftIndexList.empty()) return;
  GiftIndexList.erase(GiftIndexList.begin());
  BeginNext();
}

void GiftPackageManager::BeginNext() {
  // Reset the end of the previous offer, so that the next pack gets its full duration. If the player has
  // taken the previous pack, its end is usually still in the future.
  PushGiftEndTime = DateTime::Min;
  PushNextGiftData();
  SaveData();
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "RefreshEvent_ResetCheckActivityIcon");
}

// --- Panels ------------------------------------------------------------------------------------

void GiftPackageManager::OpenGiftPackageView() {
  const auto pack = FirstPack();
  if (!pack) return;
  if (const auto request = PanelOf(pack->GiftType))
    UISystem::Instance().AddToWaitShowList(request);
  else
    PushNextGiftData();
}

bool GiftPackageManager::IsPushingNovice() const {
  const auto pack = FirstPack();
  return pack && pack->GiftType == GiftPackageType::NovicePackage && TimeLeft() > TimeSpan();
}

void GiftPackageManager::SetIsNYOpen(bool isOpen) { SaveUtils::SetBool(SaveKey_IsNew, isOpen); }
bool GiftPackageManager::GetIsNYOpen() const { return SaveUtils::GetBool(SaveKey_IsNew, true); }

// --- Saving ------------------------------------------------------------------------------------

void GiftPackageManager::LoadData() {
  SaveGiftPackageData saved;
  if (!SavedRecord::Load(SaveKey, saved)) return;
  PushGiftEndTime = DateTime::Min;
  DateTime::TryParse(saved.PushGiftEndTime, ZoneIfNone::Utc, PushGiftEndTime);
  SetQueue(std::move(saved.GiftIndexList));
  SaveData();
}

void GiftPackageManager::SaveData() const {
  SavedRecord::Save(SaveKey, SaveGiftPackageData{GiftIndexList, PushGiftEndTime.GeneralText()});
}

OrderedMap<std::string, std::string> GiftPackageManager::GetSaveDataToFirestore() const {
  return {{"indexList", WriteRecord(GiftIndexList).Text()}, {"endTime", PushGiftEndTime.GeneralText()}};
}

void GiftPackageManager::SetSaveDataFromFirestore(const OrderedMap<std::string, std::string>* record) {
  if (!record) return;
  if (const std::string* const end = record->Find("endTime"))
    DateTime::TryParse(*end, ZoneIfNone::Utc, PushGiftEndTime);
  if (const std::string* const ids = record->Find("indexList"))
    RunGuarded("The gift packs of the cloud's record",
               [&] { SetQueue(ReadRecord<std::vector<int32_t>>(Json::Parse(*ids))); });
  // Always save, even if the queue is empty. Otherwise, the next start of the game would load the previous
  // queue.
  SaveData();
}

}  // namespace tansy
