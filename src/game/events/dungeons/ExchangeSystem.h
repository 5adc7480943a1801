#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Members.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The exchange stand of the side boards: things of the board for rewards. Nobody fills it.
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
  /// For the stand as a whole.
  MergeRewardItem rateRewardItem;
  DateTime refreshTime = DateTime::Min;
  int32_t refreshLoopTime = 0;

  void InitSystem();
  /// The board has what some open entry asks for.
  bool IsHaveRedPoint() const;
  /// Whether the board has enough of it.
  static bool IsOnBoard(const MergeRewardItem& need);
  /// Pays the reward. What was asked for stays on the board.
  void ExchangeItem(ExchangeData& entry);
  int32_t GetRewardCount() const;

  void SaveDungeon1FuncList() const;
  void SaveoverallProgressList() const;
  void SaveTime() const;

  Json GetSaveDataToFirestore() const;
  /// A member that is missing or can't be read changes nothing.
  void SetSaveDataFromFirestore(const Json& record);
};

}  // namespace tansy
