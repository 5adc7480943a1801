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

/// The queue of gift packs. A pack is added when the player reaches the pack's `UnlockLevel`. The first pack
/// in the queue is on offer until the player takes it or its time is over. Every change is saved immediately.
///
/// The time at which an offer ends is measured by the device's clock, not by the server's clock like most
/// other times. Callers therefore use `TimeLeft`, which compares it with the right clock.
class GiftPackageManager : public Singleton<GiftPackageManager> {
 public:
  /// Time at which the offer of the first pack ends; `DateTime::Min` if no offer has started.
  DateTime PushGiftEndTime = DateTime::Min;
  /// Ids of the packs in the queue.
  std::vector<int32_t> GiftIndexList;

  void ManagerInit() { LoadData(); }
  void LoadData();
  void SaveData() const;

  /// Adds the packs whose `UnlockLevel` is the player's current level. Called when the player reaches a new
  /// level.
  void TryAddGiftByLevelUp();
  /// Returns the remaining time of the first pack; below zero if it is over.
  TimeSpan TimeLeft() const;
  /// Starts the offer of the first pack in the queue, unless an offer is still running.
  void PushNextGiftData();
  /// If the time of the first pack is over, offers the next one. Returns whether a pack is on offer.
  bool GetIsPop();
  /// Called when the time of the first pack is over. Replaces it with its `ReplaceBag` or, if there is none,
  /// removes it, so that the next pack in the queue is offered.
  void TimeOutPushNextGiftPackage();
  /// Called when the player has taken the first pack. Offers the next one.
  void BuyPushNextGiftPackage();

  /// Queues the panel of the first pack. The panel opens as soon as no other panel is open.
  void OpenGiftPackageView();
  /// Returns whether the pack for new players is on offer.
  bool IsPushingNovice() const;
  /// Returns whether any pack is on offer.
  bool HasOffer() const { return !GiftIndexList.empty() && TimeLeft() >= TimeSpan(); }
  /// Saves whether the panel of the current offer still has to open automatically. `isOpen` is true when a
  /// new offer starts, and false when the panel has opened.
  void SetIsNYOpen(bool isOpen);
  bool GetIsNYOpen() const;

  OrderedMap<std::string, std::string> GetSaveDataToFirestore() const;
  /// Replaces the queue with that of a cloud record. Does nothing if `record` is nullptr.
  void SetSaveDataFromFirestore(const OrderedMap<std::string, std::string>* record);

 private:
  /// Returns the first pack of the queue; nullptr if the queue is empty.
  std::shared_ptr<const GiftPackageDefinition> FirstPack() const;
  /// Replaces the queue. Removes packs that this version of the game can't offer.
  void SetQueue(std::vector<int32_t> ids);
  void BeginNext();
};

}  // namespace tansy
