#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/OrderedMap.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

struct GiftPackageDefinition;

/// The queue of gift packs. Packs are added when the player reaches their level. The first pack is on offer
/// until the player takes it or its time is over. Every change is saved at once.
///
/// The end of an offer is measured with the device's clock, but most other times with the server's. Callers
/// therefore use `TimeLeft` instead of `PushGiftEndTime`.
class GiftPackageManager : public Singleton<GiftPackageManager> {
 public:
  /// When the offer of the first pack ends; `DateTime::Min` if no offer has begun.
  DateTime PushGiftEndTime = DateTime::Min;
  /// Ids of the packs in the queue.
  std::vector<int32_t> GiftIndexList;
  /// Whether a pack has opened by itself in this run.
  bool isCheck = false;

  void ManagerInit() { LoadData(); }
  void LoadData();
  void SaveData() const;

  /// Adds the packs of the player's current level. Called when the player reaches a new level.
  void TryAddGiftByLevelUp();
  /// Returns the remaining time of the first pack; below zero if it is over.
  TimeSpan TimeLeft() const;
  /// Starts the offer of the first pack, unless an offer is still running.
  void PushNextGiftData();
  /// Offers the next pack if the time of the first one is over. Returns whether a pack is on offer.
  bool GetIsPop();
  /// Called when the time of the first pack is over. Replaces it with the pack that its row names, or else
  /// offers the next pack in the queue.
  void TimeOutPushNextGiftPackage();
  /// Called when the player has taken the first pack. Offers the next one.
  void BuyPushNextGiftPackage();

  /// Opens the panel of the first pack when the screen is free.
  void OpenGiftPackageView();
  /// Returns whether the pack for new players is on offer.
  bool IsPushingNovice() const;
  /// Returns whether any pack is on offer.
  bool HasOffer() const { return !GiftIndexList.empty() && TimeLeft() >= TimeSpan(); }
  /// Saves whether the current offer is new, which means that it hasn't opened by itself yet.
  void SetIsNYOpen(bool isOpen);
  bool GetIsNYOpen() const;

  OrderedMap<std::string, std::string> GetSaveDataToFirestore() const;
  /// Does nothing if `record` is nullptr.
  void SetSaveDataFromFirestore(const OrderedMap<std::string, std::string>* record);

 private:
  /// Returns the first pack of the queue; nullptr if the queue is empty.
  std::shared_ptr<const GiftPackageDefinition> Head() const;
  /// Replaces the queue. Leaves out packs that this version of the game can't offer.
  void SetQueue(std::vector<int32_t> ids);
  void BeginNext();
};

}  // namespace tansy
