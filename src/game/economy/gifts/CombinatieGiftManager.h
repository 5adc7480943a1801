#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "game/economy/shop/PayPackDefinition.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// Three packs side by side, and a fourth that holds all of them, for some days that come again.
/// Whichever is taken, the offer is over for these days.
class CombinatieGiftManager : public Singleton<CombinatieGiftManager> {
 public:
  /// The days that the offer is there, and what it holds then.
  struct CombinatieGift {
    bool isOpen = false;
    int32_t openLv = 6;
    DateTime m_startTime, m_endTime;
    int32_t m_loopDay = 7;
    std::vector<MergeRewardItem> m_gift1Reward, m_gift2Reward, m_gift3Reward;
  };

  std::vector<CombinatieGift> combinatieGiftList;
  /// The one on show, chosen at the start; may be none.
  std::shared_ptr<const CombinatieGift> curCombinatieGift;
  /// The start of the days in which a pack was taken last, as text.
  std::string lastBuyGiftStartTime;
  /// The configuration was read without an error.
  bool isInit = false;
  PayPackDefinition::PackRef packDefinition1, packDefinition2, packDefinition3, packDefinitionAll;

  /// Once, at the start.
  void Init();
  void Load();
  void Save() const;
  void InitPayInfo();

  bool IsOpen() const;
  /// Seconds; below 0 when the days are over.
  int32_t GetLeftTime() const;
  /// Pack 1, 2 or 3, or 0 for all. Nothing happens unless the offer is open.
  void BuyGift(int32_t index, const std::function<void()>& successCB,
               const std::function<void()>& failedCB = nullptr);

  const std::vector<MergeRewardItem>& GiftList1() const { return RewardsOf(packDefinition1); }
  const std::vector<MergeRewardItem>& GiftList2() const { return RewardsOf(packDefinition2); }
  const std::vector<MergeRewardItem>& GiftList3() const { return RewardsOf(packDefinition3); }

 private:
  static const std::vector<MergeRewardItem>& RewardsOf(const PayPackDefinition::PackRef& pack);
};

}  // namespace tansy
