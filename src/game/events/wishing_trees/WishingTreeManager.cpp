#include "game/events/wishing_trees/WishingTreeManager.h"

#include <algorithm>

#include "game/events/wishing_trees/WishingTreeDefinition.h"
#include "game/shell/names/Consts.h"
#include "game/shell/tools/ExtensionTool.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::Timer::TimerSystem;

namespace {

constexpr const char* SaveKey = Consts::SaveKey_WishingTreeData;

/// Returns the definition of the tree; an empty one if the tree is no longer in the table.
WishingTreeDefinition Find(const std::string& itemId) {
  for (const WishingTreeDefinition& tree : *WishingTreeDefinition::wishTreeItemList)
    if (tree.itemId == itemId) return tree;
  return {};
}

}  // namespace

void WishingTreeManager::TrySaveData(const WishingTreeDefinition& tree) {
  if (WishingTreeItemDic.Has(tree.itemId)) return;
  const DateTime now = TimerSystem::ServerUtcNow();
  WishingTreeItemDic.Add(tree.itemId, {tree.outputTime, now.AddSeconds(tree.matureTime)});
  curSaveDateTime = now;
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "RefreshEvent_ResetCheckActivityIcon");
  SaveData();
}

std::optional<WishTreeItemData> WishingTreeManager::ReturnWishTreeData(const std::string& itemId) const {
  const WishTreeItemData* data = WishingTreeItemDic.Find(itemId);
  return data ? std::optional(*data) : std::nullopt;
}

void WishingTreeManager::TryCollectResources(const WishingTreeDefinition& tree) {
  WishTreeItemData* data = WishingTreeItemDic.Find(tree.itemId);
  if (!data) return;
  curSaveDateTime = TimerSystem::ServerUtcNow();
  --data->leftOutputTimeToday;
  data->EndTime = curSaveDateTime.AddSeconds(tree.matureTime);
  SaveData();
}

void WishingTreeManager::TryRefreshDataTomorrow() {
  const DateTime now = TimerSystem::ServerUtcNow();
  if (curSaveDateTime > now) MendTimes(now);
  if (curSaveDateTime == DateTime::Min || ExtensionTool::IsDateToday(curSaveDateTime, now)) return;
  curSaveDateTime = now;
  for (auto& [itemId, data] : WishingTreeItemDic) data.leftOutputTimeToday = Find(itemId).outputTime;
  SaveData();
}

/// Corrects the saved times of all trees. Called if the time of the last change is in the future, which means
/// that the clock was wrong when it was saved. Limits the time until the next harvest to the normal duration.
/// The number of remaining harvests isn't changed.
void WishingTreeManager::MendTimes(const DateTime& now) {
  curSaveDateTime = now;
  for (auto& [itemId, data] : WishingTreeItemDic)
    data.EndTime = std::min(data.EndTime, now.AddSeconds(Find(itemId).matureTime));
  SaveData();
}

void WishingTreeManager::SaveData() const { SavedRecord::Save<WishTreeData>(SaveKey, *this); }
void WishingTreeManager::LoadData() { SavedRecord::Load<WishTreeData>(SaveKey, *this); }

}  // namespace tansy
