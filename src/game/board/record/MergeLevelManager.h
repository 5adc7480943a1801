#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "game/board/record/MergeMapData.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// Every board, by its level name, and which of them is open.
class MergeLevelManager : public Singleton<MergeLevelManager> {
 public:
  static constexpr const char* MapName_Main = "MergeMapConfig";

  OrderedMap<std::string, std::shared_ptr<MergeMapData>> totalMapDataDict;
  /// None while no board is open.
  std::shared_ptr<MergeMapData> CurrentMapData;
  /// The bags of the open board hold something else, or more. Whatever shows them listens.
  Multicast<> BagsChanged;

  MergeLevelType CurrentLevelType() const;

  /// Makes the boards from their layouts and what is saved of them.
  void InitManager();
  /// None for a name that is no board.
  std::shared_ptr<MergeMapData> Find(const std::string& levelName) const;
  /// Closes the open board and opens this one.
  bool ChangeMergeLevelByLevelType(const std::string& levelName);
  void ShowMergePanelByLevelType(const std::string& levelName);
  /// Saves the open board, and then none is open.
  void CloseMapData();

  void TryNewDiscoveryItemByEnterNewDungeon();

  int32_t ReturnItemNumByPrefabName(const std::string& templateName, const std::string& levelName) const;
  int32_t ReturnItemNumByPrefabNameFromToolBag(const std::string& templateName,
                                               const std::string& levelName) const;
  /// Takes the items away that are there, and says where each of them was. With `unspwanItem`
  /// their views go too; with `onlyToolBag` the cells are left alone.
  std::vector<std::pair<std::string, Vec3>> RemoveDateFromMap(
      const std::string& levelName, const std::vector<MergeRewardItem>& removeDataList, bool unspwanItem,
      bool onlyToolBag);
  /// Seconds until the last container of the main board is charged again, and until the first
  /// box has opened; 0 when there is none.
  int32_t ReturnCurrentChargeOverTime() const;
  int32_t ReturnCurrentBoxOpenTime() const;

  /// All boards but their bubbles, as the cloud keeps them.
  CustomJSONObject GetSaveDataToFirestore() const;
  /// Puts what the cloud kept in the place of what is here.
  void SetSaveDataFromFirestore(const CustomJSONObject& boards);
};

}  // namespace tansy
