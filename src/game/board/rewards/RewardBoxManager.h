#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// Items that the player owns but that aren't on the board yet. Each board has a queue, oldest first, which
/// is saved after every change. The board's screen takes the items out.
/// Card packs are hidden while no season of the card collection runs. Items that this version of the game
/// doesn't know are hidden until an update adds them.
class RewardBoxManager : public Singleton<RewardBoxManager> {
 public:
  using Queues = OrderedMap<std::string, std::vector<std::string>>;

  /// The queues by the board's level name. An item that was granted three times is listed three times.
  Queues rewardItemDic;

  /// The most items that one reward adds. Keeps a mail with a count of millions from filling the memory.
  static constexpr int32_t MostAtOnce = 1000;
  /// Adds the reward's items to the queue of the board. If `refresh` is true, the open board shows them
  /// immediately.
  void AddRewardItem(const std::string& levelName, const MergeRewardItem& rewardItem, bool refresh);
  /// While a batch exists, added rewards are neither saved nor shown. Both happen once, when the last batch
  /// is destroyed, so that a gift of thousands of items takes no longer than one of a few.
  class Batch {
   public:
    Batch() { ++Instance().batches_; }
    ~Batch();
    Batch(const Batch&) = delete;
  };
  /// Returns the reward with its count limited to `MostAtOnce`, and logs a warning if it was higher.
  static MergeRewardItem WithinLimit(MergeRewardItem reward);
  /// Whether the queue of the open board has an item to take out.
  bool HasItemNeedShow() const;
  /// Finds the next item and leaves it in the queue. Returns false if there is none.
  bool TrySpawnItem(const std::string& levelName, std::string& name) const;
  /// Removes one item from the queue. Returns false if the queue has none with this name.
  bool TryDestroyItemAndSaveData(const std::string& levelName, const std::string& itemName);
  int32_t GetLeftRewardNum(const std::string& levelName) const;
  /// Removes all card packs, since the packs of one season are worthless in the next.
  void ChearCollectCardItemOnChangeSeason();

  void SaveData();
  void LoadData();
  /// Replaces the queues with those from the cloud. nullopt changes nothing.
  void SetSaveDataFromFirestore(const std::optional<Queues>& queues);
  const Queues& GetSaveDataToFirestore() const { return rewardItemDic; }
  /// Does nothing, since the queued items belong to the player. Unused by this game.
  void ClearRewardBox() {}

 private:
  /// Returns the queue of the board without its hidden items.
  std::vector<std::string> Shown(const std::string& levelName) const;
  /// Saves the added rewards, and shows them if any of the calls asked for it.
  void EndAddition();

  int batches_ = 0;
  /// `hasAdded_`: whether rewards were added since the last save. `refreshes_`: whether the open board has to
  /// show them.
  bool hasAdded_ = false, refreshes_ = false;
};

}  // namespace tansy
