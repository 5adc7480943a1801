/*
 * Keeps one data object for each board layout, opens and closes boards, and answers questions
 * about the items on them. `InitManager` has to fill the dictionary first; afterwards callers pass
 * a board's name and `Find` looks it up. At most one board is open, in `CurrentMapData`, and
 * opening another one closes and saves it first. Loading the local save and restoring from the
 * cloud both replace items, so both run through `ShowAnewAfter`, which rebuilds the views on the
 * screen.
 */
#include "game/board/record/MergeLevelManager.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Numbers.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/BoardOnScreen.h"
#include "game/board/record/MapDefinition.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/SDKHelper.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::Timer::TimerSystem;

namespace {

// Drops the fraction, so 5.9 seconds give 5. A time in the past doesn't give a positive number.
int32_t SecondsUntil(const DateTime& time) { return Truncate((time - TimerSystem::UtcNow()).TotalSeconds()); }

/// Calls `change`, which replaces the items of the boards. If a board is on the screen, removes the views of
/// its old items before and creates views of the new ones afterwards.
template <class Change>
void ShowAnewAfter(const Change& change) {
  const Ref<BoardOnScreen> shown = *BoardOnScreen::Current;
  if (shown) shown->CleanMap();
  change();
  // Checked only after `change`, which can set `CurrentMapData` to null, as `InitManager` does if
  // the open board's name has no layout any more. The old views then stay removed and no new ones
  // are created.
  if (!shown || !MergeLevelManager::Instance().CurrentMapData) return;
  shown->ShowAnew();
  MergeLevelManager::Instance().BagsChanged.Raise();
}

}  // namespace

MergeLevelType MergeLevelManager::CurrentLevelType() const {
  return CurrentMapData ? CurrentMapData->LevelType : MergeLevelType::none;
}

void MergeLevelManager::InitManager() {
  ShowAnewAfter([this] {
    totalMapDataDict.Clear();
    for (const auto& [name, layout] : *MapDefinition::TotalDefinitionsDict) {
      const auto board = std::make_shared<MergeMapData>(layout);
      board->LoadLevelData();
      board->LoadLevelStorePackData();
      board->LoadLevelContainerPackData();
      board->LoadLevelToolsPackData();
      board->LoadBubbleData();
      totalMapDataDict.Set(name, board);
    }
    // `CurrentMapData` still holds the old object, which this pointer has kept alive since the
    // dictionary was cleared. Without the switch to the new object of the same name, play would
    // continue on a board that `Find` no longer returns.
    if (CurrentMapData) CurrentMapData = Find(CurrentMapData->LevelName);
  });
}

std::shared_ptr<MergeMapData> MergeLevelManager::Find(const std::string& levelName) const {
  const auto* const board = totalMapDataDict.Find(levelName);
  return board ? *board : nullptr;
}

// An unknown name returns false before anything is closed, so the open board stays as it is.
bool MergeLevelManager::ChangeMergeLevelByLevelType(const std::string& levelName) {
  const std::shared_ptr<MergeMapData> board = Find(levelName);
  if (!board) return false;
  // If the screen still shows another board, removes the views of that board's items before opening `board`.
  if (const Ref<BoardOnScreen> shown = *BoardOnScreen::Current; shown && board != CurrentMapData)
    shown->CleanMap();
  // Has to come after the comparison above, which needs the old `CurrentMapData`. If `board` is
  // the open board already, it is saved here and then opened again.
  CloseMapData();
  CurrentMapData = board;
  return true;
}

void MergeLevelManager::ShowMergePanelByLevelType(const std::string& levelName) {
  if (ChangeMergeLevelByLevelType(levelName))
    UISystem::Instance().ShowUI(Consts::UIPanel_Merge, UIShowLayer::Popup);
}

void MergeLevelManager::CloseMapData() {
  // Empties `CurrentMapData` first, while `closed` keeps the board alive until it has been saved.
  // A second call in a row finds nothing to close and returns.
  const std::shared_ptr<MergeMapData> closed = std::exchange(CurrentMapData, nullptr);
  if (!closed) return;
  closed->Save();
  TryNewDiscoveryItemByEnterNewDungeon();
  if (const Ref<Osprey::SDKHelper> sdk = Osprey::SDKHelper::Instance())
    RunGuarded("[TrackEngagementTime]", [&] { sdk->TrackEngagementTime(); });
}

// Works on a temporary board made from each layout and not on the loaded boards in
// `totalMapDataDict`.
void MergeLevelManager::TryNewDiscoveryItemByEnterNewDungeon() {
  for (const auto& [name, layout] : *MapDefinition::TotalDefinitionsDict)
    MergeMapData(layout).TryNewDiscoveryItemByEnterNewDungeon();
}

int32_t MergeLevelManager::ReturnItemNumByPrefabName(const std::string& templateName,
                                                     const std::string& levelName) const {
  const std::shared_ptr<MergeMapData> board = Find(levelName);
  return board ? board->CountItems(templateName) : 0;
}

// Looks only at the tool bag; items on the cells or in other bags don't count.
int32_t MergeLevelManager::ReturnItemNumByPrefabNameFromToolBag(const std::string& templateName,
                                                                const std::string& levelName) const {
  const std::shared_ptr<MergeMapData> board = Find(levelName);
  return board ? static_cast<int32_t>(
                     std::ranges::count(board->toolsPackList, templateName, &MergeItemData::PrefabName))
               : 0;
}

// Takes the items away one by one, with an event for each. If 3 are needed and 2 are found, the
// result has 2 entries and one error is logged. Nothing is put back, so a caller that needs all of
// them has to check beforehand or compare the size of the result.
std::vector<std::pair<std::string, Vec3>> MergeLevelManager::RemoveDateFromMap(
    const std::string& levelName, const std::vector<MergeRewardItem>& removeDataList, bool unspwanItem,
    bool onlyToolBag) {
  std::vector<std::pair<std::string, Vec3>> removed;
  const std::shared_ptr<MergeMapData> board = Find(levelName);
  if (!board) return removed;
  for (const MergeRewardItem& needed : removeDataList)
    for (int32_t i = 0; i < needed.num; ++i) {
      Vec3 position;
      if (board->DeleteItemInMapOrBag(needed.name, position, unspwanItem, onlyToolBag)) {
        removed.emplace_back(needed.name, position);
        EventManager::ExecuteEvent(EventActionConsts::MapEvent_TaskPrefabComplete, needed.name);
      } else {
        Log::Error("MergeLevelManager_RemoveDateFromMapOrBag_Error,prefabName:" + needed.name);
      }
    }
  return removed;
}

// Returns the seconds until the last container on the main board has finished its cooldown: with
// 40 and 90 seconds left, 90. Unset times are skipped, since `DateTime::Max` would win every
// comparison. `last` stays at `DateTime::Min` if no container qualifies, which gives 0.
int32_t MergeLevelManager::ReturnCurrentChargeOverTime() const {
  DateTime last = DateTime::Min;
  if (const std::shared_ptr<MergeMapData> board = Find(MapName_Main))
    for (const auto& [cell, item] : board->itemDataDict)
      if (item->Definition->CategoryType == MergeItemCategoryType::container && item->IsInCD() &&
          item->ChargeFinishDate != DateTime::Max)
        last = std::max(last, item->ChargeFinishDate);
  return last == DateTime::Min ? 0 : SecondsUntil(last);
}

// The counterpart for opening times takes the earliest end instead: with 40 and 90 seconds left,
// 40. Here `DateTime::Max` marks that nothing was found.
int32_t MergeLevelManager::ReturnCurrentBoxOpenTime() const {
  DateTime first = DateTime::Max;
  if (const std::shared_ptr<MergeMapData> board = Find(MapName_Main))
    for (const auto& [cell, item] : board->itemDataDict)
      if (item->Definition->CategoryType == MergeItemCategoryType::finiteContainer &&
          item->boxOpenDelayEndTime != DateTime::Min)
        first = std::min(first, item->boxOpenDelayEndTime);
  return first == DateTime::Max ? 0 : SecondsUntil(first);
}

// Covers every loaded board, open or not, under the names by which `SetSaveDataFromFirestore`
// finds them again.
CustomJSONObject MergeLevelManager::GetSaveDataToFirestore() const {
  CustomJSONObject boards = CustomJSONObject::CreateDict();
  for (const auto& [name, board] : totalMapDataDict) boards.Set(name, board->ToCloud());
  return boards;
}

// Data that isn't a dictionary changes nothing, not even the views. Boards that the data doesn't
// mention keep their items, and names without a loaded board are skipped. The existing board
// objects are refilled, so `CurrentMapData` remains valid, unlike in `InitManager`.
void MergeLevelManager::SetSaveDataFromFirestore(const CustomJSONObject& boards) {
  if (!boards.isDict()) return;
  ShowAnewAfter([&] {
    for (const auto& [name, parts] : boards.Entries())
      if (const std::shared_ptr<MergeMapData> board = Find(std::string(name))) board->FromCloud(parts);
  });
}

}  // namespace tansy
