/*
 * Searches a running game for contradictions between its state in memory, its saved data and its
 * own rules, and describes each one in a text. FindContradictions passes one list through all
 * checks, and each check only appends to it, so one finding doesn't hide the next. Where memory
 * and store are compared, both sides are first turned into text, so they must be written in the
 * same form. The game must be loaded before, because its managers are used without null checks.
 */
#include "support/Contradictions.h"

#include <algorithm>
#include <map>
#include <set>

#include "base/Format.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

namespace {

using Osprey::SaveData::SaveUtils;
using Found = std::vector<std::string>;

/// If two texts differ, adds a part of each to `found`. Both parts begin shortly before the first difference.
void Compare(Found& found, std::string_view what, const std::string& present, const std::string& saved) {
  if (present == saved) return;
  // If one text is the beginning of the other, the place is the length of the shorter one. A
  // difference at 100 shows both texts from 60 on, and a difference at 10 shows them from the
  // start.
  const auto place = std::ranges::mismatch(present, saved).in1 - present.begin();
  const auto from = static_cast<size_t>(std::max<std::ptrdiff_t>(0, place - 40));
  found.push_back(Format("{0}: {1} | in the store: {2}", what, present.substr(from, 100),
                         saved.substr(std::min(from, saved.size()), 100)));
}

std::string TextOf(const CustomJSONObject& record) { return CustomJSON::Serialize(record, false); }

void CheckNumbers(Found& found) {
  const PlayerData& player = *GameManager::Instance()->playerData;
  const std::tuple<const char*, int32_t, const char*> numbers[] = {
      {"coins", Currencies::Coins(), Consts::SaveKey_Currency_Coins},
      {"gems", Currencies::Gems(), Consts::SaveKey_Currency_Gems},
      {"energy", Currencies::Energy(), Consts::SaveKey_Currency_Energy},
      {"experience", player.Experience, Consts::SaveKey_PlayerData_Exp},
  };
  for (const auto& [what, amount, key] : numbers) {
    Compare(found, what, std::to_string(amount), std::to_string(SaveUtils::GetInt(key)));
    // A negative amount is wrong even if the store agrees with it, so it is reported separately.
    // Five coins too few give "-5 coins".
    if (amount < 0) found.push_back(Format("{0} {1}", amount, what));
  }
}

/// Checks that each item is in exactly one place, knows its cell, and is in the collection book.
void CheckThings(Found& found, const MergeMapData& board) {
  // The items that a new board begins with may be missing in the collection book until the board closes, so
  // the book isn't checked for them.
  std::set<std::string> atFirst;
  // Names are collected here, not items. A later item with the same name as one of the first items
  // is therefore not checked against the book either.
  for (const auto& [cell, item] : MapDefinition::TotalDefinitionsDict->At(board.LevelName).itemDataDict)
    atFirst.insert(item->PrefabName);
  // Holds addresses, so two items of the same kind are no contradiction, but the same item in two
  // places is. Cells and bags share the set, which finds an item that is on the board and in a bag
  // at once.
  std::set<const MergeItemData*> seen;
  const auto check = [&](const MergeMapData::ItemRef& item) {
    if (!seen.insert(item.get()).second) found.push_back(item->PrefabName + " stands in two places");
    // The comparison relies on the order of the enum: states before Unlock mean that the book
    // doesn't have the item yet.
    if (item->IsFree() && !atFirst.contains(item->PrefabName) &&
        BookSaveSystem::StateOf(item->PrefabName) < MergeItemDiscoveryState::Unlock)
      found.push_back("The book doesn't know " + item->PrefabName);
  };
  for (const auto& [cell, item] : board.itemDataDict) {
    check(item);
    // The key in the dictionary, the position in the item and the grid must all agree. An item on
    // a cell that the grid doesn't have gets the same text.
    if (item->GridPos != cell || !board.gridDataDict.Has(cell))
      found.push_back(item->PrefabName + " is on another cell than it believes");
  }
  // Items in bags have no cell to compare, so they only go through the common check.
  for (const auto* const bag :
       {&board.storePackList, &board.containerPackList, &board.toolsPackList, &board.bubbleDataList})
    for (const MergeMapData::ItemRef& item : *bag) check(item);
  // Only this bag is checked for its size. A bag that is exactly full is fine.
  if (std::ssize(board.storePackList) > StoreManager::Instance().totalGridCount())
    found.push_back("The bag holds more than it can");
}

void CheckBoards(Found& found) {
  // Pairs the name of a part in the record of a board with the beginning of its key in the store.
  // The name of the board completes the key.
  const std::pair<const char*, const char*> parts[] = {
      {"mapData", Consts::SaveKey_LevelData_Prefix},
      {"storeData", Consts::SaveKey_LevelStorePackData_Prefix},
      {"containerData", Consts::SaveKey_LevelContainerPackData_Prefix},
      {"toolsStoreData", Consts::SaveKey_LevelToolsPackData_Prefix},
  };
  for (const auto& [name, board] : MergeLevelManager::Instance().totalMapDataDict) {
    // Comes before the test for saved data, so the items of unopened boards are checked too.
    CheckThings(found, *board);
    // A board is only saved after the player has opened it.
    if (!SaveUtils::HasKey(Consts::SaveKey_LevelData_Prefix + name)) continue;
    const CustomJSONObject present = board->ToCloud();
    // A part that was never saved counts as an empty list, so an empty bag without a key is no
    // difference.
    for (const auto& [part, key] : parts)
      Compare(found, part, TextOf(present[part]), SaveUtils::GetString(key + name, "[]"));
  }
  // Stands outside the loop because all boards share one reward box. If it was never saved, it
  // counts as empty.
  Compare(found, "The reward box", WriteRecord(RewardBoxManager::Instance().rewardItemDic).Text(),
          SaveUtils::GetString(Consts::SaveKey_RewardBox_Reward, "{}"));
}

void CheckStory(Found& found) {
  UserModel& user = *GameManager::Instance()->User;
  for (const std::string& id : user.GetTasks(TaskStatus::Finish)) {
    const TaskConfig::TaskRef task = TaskConfig::Current().GetItem(id);
    // A finished task must still meet the conditions that once made it active. Only tasks that
    // need all their conditions are checked, and tasks without conditions have nothing to check.
    if (task->activeType == ActiveType::And && !task->activeTaskArr.empty() &&
        !user.IsActive(task->activeTaskArr))
      found.push_back(id + " was finished before its time");
  }
  // Without a saved document there is nothing to compare. Otherwise only the tasks are compared,
  // not the rest of the document.
  if (const CustomJSONObject saved = UserModel::LoadSavedDocument())
    Compare(found, "The story", TextOf(user.SerializeToJson(UserDataSerializeType::Local)["tasks"]),
            TextOf(saved["tasks"]));
}

void CheckPass(Found& found) {
  const BattlePassSystem& pass = BattlePassSystem::Instance();
  if (!pass.IsOpen()) return;
  Compare(found, "The score of the pass", std::to_string(pass.totalScore),
          std::to_string(SaveUtils::GetInt(Consts::SaveKey_BattlePass_TotalExp)));
  for (const auto& [claims, key] :
       {std::pair(&pass.freeClaimedData, Consts::SaveKey_BattlePass_FreeClaimedData),
        std::pair(&pass.payClaimedData, Consts::SaveKey_BattlePass_PayClaimedData)}) {
    Compare(found, "The claims of the pass", WriteRecord(*claims).Text(), SaveUtils::GetString(key));
    // Stages count from 0, but the text counts from 1. At level 3, the stages 0 to 2 may be
    // claimed, and a claim of stage 3 is reported as "Stage 4".
    for (const auto& [stage, isClaimed] : *claims)
      if (isClaimed && stage >= pass.curBPLevel())
        found.push_back(Format("Stage {0} of the pass was claimed before it was reached", stage + 1));
  }
}

void CheckAlbum(Found& found) {
  const CollectCardSystem& album = CollectCardSystem::Instance();
  // Unless the activity has loaded successfully, there is no album to check.
  if (album.collectActivityState != ActivityModuleState::Success) return;
  // An album without saved data skips the comparison, but its pages are still checked below.
  if (Json saved = Json::Parse(CollectCardSystem::GetSaveDataToFirestore()); !saved.IsNull()) {
    Json present = WriteRecord<CollectCardRecord>(album);
    // Ignore the jokers. When the game loads the album, it drops old expired jokers from memory, but they
    // stay in the saved game until the album is saved again.
    for (Json* const record : {&present, &saved}) record->Remove("jokeyCard");
    Compare(found, "The album", present.Text(), saved.Text());
  }
  for (const auto& [name, page] : album.cardGroupDic)
    if (album.HasClaimed(name) && album.OwnedIn(page) < std::ssize(page.cardList))
      found.push_back("The page " + name + " has paid before it was full");
}

void CheckBook(Found& found) {
  for (const auto& [name, record] : *BookSaveSystem::prefabDataDict) {
    const bool isClaimed = record.state == MergeItemDiscoveryState::Discovered;
    const std::string saved = SaveUtils::GetString(Consts::SaveKey_BookMap_Prefix + name);
    // Looks for the state as a quoted word in the saved text instead of parsing it. The quotes
    // keep it from matching a part of a longer word. Any state other than Discovered is expected
    // as "unlock".
    if (saved.find(isClaimed ? "\"discovered\"" : "\"unlock\"") == saved.npos)
      found.push_back("The book has " + name + " otherwise than the store: " + saved);
  }
}

}  // namespace

// An empty result means that no check found anything. The texts stand in the order of the calls.
std::vector<std::string> FindContradictions() {
  Found found;
  CheckNumbers(found);
  CheckBoards(found);
  CheckStory(found);
  CheckPass(found);
  CheckAlbum(found);
  CheckBook(found);
  return found;
}

}  // namespace tansy
