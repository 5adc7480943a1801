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

/// An offer of three packs, and a fourth pack that contains the rewards of all three. It is available for
/// some days, then again in the next period. When the player takes one of the packs, the offer ends until the
/// next period.
class CombinatieGiftManager : public Singleton<CombinatieGiftManager> {
 public:
  /// The period and the contents of an offer.
  struct CombinatieGift {
    bool isOpen = false;
    int32_t openLv = 6;
    DateTime m_startTime, m_endTime;
    int32_t m_loopDay = 7;
    std::vector<MergeRewardItem> m_gift1Reward, m_gift2Reward, m_gift3Reward;
  };

  std::vector<CombinatieGift> combinatieGiftList;
  /// The current offer, which is chosen once, at the start of the game; nullptr if there is none.
  std::shared_ptr<const CombinatieGift> curCombinatieGift;
  /// Start of the period in which the player last took a pack, as text.
  std::string lastBuyGiftStartTime;
  /// Whether the configuration was read without an error.
  bool isInit = false;
  PayPackDefinition::PackRef packDefinition1, packDefinition2, packDefinition3, packDefinitionAll;

  /// Called once, at the start of the game.
  void Init();
  void Load();
  void Save() const;
  void InitPayInfo();

  bool IsOpen() const;
  /// Returns the seconds until the offer ends: below 0 if it has ended, and 0 if there is no offer.
  int32_t GetLeftTime() const;
  /// Grants pack 1, 2 or 3. If `index` is 0, grants all three. Does nothing if the offer isn't open.
  /// `failedCB` is never called.
  void BuyGift(int32_t index, const std::function<void()>& successCB,
               const std::function<void()>& failedCB = nullptr);

  const std::vector<MergeRewardItem>& GiftList1() const { return RewardsOf(packDefinition1); }
  const std::vector<MergeRewardItem>& GiftList2() const { return RewardsOf(packDefinition2); }
  const std::vector<MergeRewardItem>& GiftList3() const { return RewardsOf(packDefinition3); }

 private:
  static const std::vector<MergeRewardItem>& RewardsOf(const PayPackDefinition::PackRef& pack);
};

}  // namespace tansy
