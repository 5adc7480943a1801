#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Members.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The exchange stand of the side boards, which gives rewards for items on the main board. Nothing adds
/// entries to the stand. Unused by this game.
class ExchangeSystem : public Singleton<ExchangeSystem> {
 public:
  struct ExchangeData {
    std::string saveID;
    MergeRewardItem needItem;
    MergeRewardItem rewardItem;
    int32_t countLimit = 1;
    bool IsRewarad = false;
    MEMBERS(ExchangeData, saveID, needItem, rewardItem, countLimit, IsRewarad)
  };

  std::vector<ExchangeData> exchangeDatasList;
  /// The reward for completing all entries.
  MergeRewardItem rateRewardItem;
  DateTime refreshTime = DateTime::Min;
  int32_t refreshLoopTime = 0;

  void InitSystem();
  /// Returns whether the player has the items for at least one entry that isn't completed.
  bool IsHaveRedPoint() const;
  /// Returns whether the main board and its bags have enough of the needed item.
  static bool IsOnBoard(const MergeRewardItem& need);
  /// Grants the reward of an entry. The needed items stay on the board.
  void ExchangeItem(ExchangeData& entry);
  int32_t GetRewardCount() const;

  void SaveDungeon1FuncList() const;
  void SaveoverallProgressList() const;
  void SaveTime() const;

  Json GetSaveDataToFirestore() const;
  /// Replaces the state by the record from the cloud. Members that are missing in the record keep their
  /// values.
  void SetSaveDataFromFirestore(const Json& record);
};

}  // namespace tansy
