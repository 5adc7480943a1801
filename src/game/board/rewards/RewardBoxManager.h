#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// Items that the player owns but that have no place on the board yet: one queue for each
/// board, the oldest first, saved after every change. The board screen takes them out.
/// Card packs wait unseen while no season of the card collection runs, and things that this
/// version doesn't know until one does.
class RewardBoxManager : public Singleton<RewardBoxManager> {
 public:
  using Queues = OrderedMap<std::string, std::vector<std::string>>;

  /// By the board's level name. An item that was granted three times stands there three times.
  Queues rewardItemDic;

  /// Nobody needs more of one thing at once, and a letter with millions would fill all memory.
  static constexpr int32_t MostAtOnce = 1000;
  /// With `refresh` an open board shows it at once.
  void AddRewardItem(const std::string& levelName, const MergeRewardItem& rewardItem, bool refresh);
  /// While any of these lives, added rewards are neither saved nor shown. Both happen once when the last one
  /// ends, so that a gift of thousands of things takes no longer than one of a few.
  class Batch {
   public:
    Batch() { ++Instance().batches_; }
    ~Batch();
    Batch(const Batch&) = delete;
  };
  /// Things beyond the limit are left out, which the log tells.
  static MergeRewardItem WithinLimit(MergeRewardItem reward);
  /// Whether the open board has anything to take out.
  bool HasItemNeedShow() const;
  /// The item that comes next, which stays in the queue.
  bool TrySpawnItem(const std::string& levelName, std::string& name) const;
  /// Takes one out. False when none of that name waits any more.
  bool TryDestroyItemAndSaveData(const std::string& levelName, const std::string& itemName);
  int32_t GetLeftRewardNum(const std::string& levelName) const;
  /// The packs of a season are worth nothing in the next one.
  void ChearCollectCardItemOnChangeSeason();

  void SaveData();
  void LoadData();
  /// None when the cloud's record has no queues, which changes nothing.
  void SetSaveDataFromFirestore(const std::optional<Queues>& queues);
  const Queues& GetSaveDataToFirestore() const { return rewardItemDic; }
  /// What waits belongs to the player: there is nothing to clear.
  void ClearRewardBox() {}

 private:
  std::vector<std::string> Shown(const std::string& levelName) const;
  /// Saves what was added, and shows it if it was to show at once.
  void EndAddition();

  int batches_ = 0;
  /// What was added since the last save, if anything, and whether it is to show at once.
  bool hasAdded_ = false, refreshes_ = false;
};

}  // namespace tansy
