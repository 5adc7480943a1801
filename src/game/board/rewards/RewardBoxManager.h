#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The reward box: items that the player owns but that aren't on the board yet. Each board has a queue of
/// such items, oldest first, which is saved after every change. `UIPanel_Merge` moves the items to the board.
/// Card packs are hidden while no season of the card collection runs. Items that this version of the game
/// doesn't know are hidden until an update adds them.
class RewardBoxManager : public Singleton<RewardBoxManager> {
 public:
  using Queues = OrderedMap<std::string, std::vector<std::string>>;

  /// The queue of each board, by the board's level name. An item that the player got three times is listed
  /// three times.
  Queues rewardItemDic;

  /// The most items that a single reward can add. Without this limit, a mail with a wrong count of millions
  /// would fill the memory.
  static constexpr int32_t MostAtOnce = 1000;
  /// Adds the reward's items to the end of the board's queue. If `refresh` is true, the reward box on the
  /// open board is updated immediately.
  void AddRewardItem(const std::string& levelName, const MergeRewardItem& rewardItem, bool refresh);
  /// Delays saving: while a `Batch` exists, added rewards are neither saved nor shown. Both happen once, when
  /// the last `Batch` is destroyed, so that a gift of thousands of items doesn't cause thousands of saves.
  class Batch {
   public:
    Batch() { ++Instance().batches_; }
    ~Batch();
    Batch(const Batch&) = delete;
  };
  /// Returns the reward with its count limited to `MostAtOnce`, and logs a warning if it was higher.
  static MergeRewardItem WithinLimit(MergeRewardItem reward);
  /// Whether the reward box of the open board contains an item that isn't hidden.
  bool HasItemNeedShow() const;
  /// Sets `name` to the next item that comes out of the board's queue, without removing it. Returns false if
  /// there is none.
  bool TrySpawnItem(const std::string& levelName, std::string& name) const;
  /// Removes one item with this name from the board's queue, and saves. Returns false if the queue contains
  /// none.
  bool TryDestroyItemAndSaveData(const std::string& levelName, const std::string& itemName);
  int32_t GetLeftRewardNum(const std::string& levelName) const;
  /// Removes all card packs from the queues when a season of the card collection ends, since they are
  /// worthless in the next season.
  void ChearCollectCardItemOnChangeSeason();

  void SaveData();
  void LoadData();
  /// Replaces the queues of all boards with those from the cloud. Does nothing for nullopt.
  void SetSaveDataFromFirestore(const std::optional<Queues>& queues);
  const Queues& GetSaveDataToFirestore() const { return rewardItemDic; }
  /// Does nothing: the items in the reward box belong to the player and must not be removed.
  /// Unused by this game.
  void ClearRewardBox() {}

 private:
  /// Returns the items in the board's queue that aren't hidden at the moment.
  std::vector<std::string> VisibleItems(const std::string& levelName) const;
  /// Saves the rewards that were added since the last save. If `AddRewardItem` was called with `refresh` for
  /// any of them, also updates the reward box on the open board.
  void EndAddition();

  int batches_ = 0;
  /// `hasAdded_`: whether rewards were added since the last save. `refreshes_`: whether the reward box on the
  /// open board has to be updated because of them.
  bool hasAdded_ = false, refreshes_ = false;
};

}  // namespace tansy
