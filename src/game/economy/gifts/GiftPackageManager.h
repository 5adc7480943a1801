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

/// The gift packs that wait for their turn. They join as the player's level rises; the first one is
/// on offer until it is taken or its time is over. Every change is saved at once.
///
/// The time of an offer runs on the device's clock. Whoever shows it asks for `TimeLeft`, since most other
/// times are the server's.
class GiftPackageManager : public Singleton<GiftPackageManager> {
 public:
  /// Until then the first pack of the queue is on offer; `Min` when nothing has begun.
  DateTime PushGiftEndTime = DateTime::Min;
  std::vector<int32_t> GiftIndexList;
  /// A pack has shown itself in this run.
  bool isCheck = false;

  void ManagerInit() { LoadData(); }
  void LoadData();
  void SaveData() const;

  /// The packs of the level that was just reached join.
  void TryAddGiftByLevelUp();
  /// Of the first pack; below zero when its time is over.
  TimeSpan TimeLeft() const;
  /// Begins the time of the first pack when the last one's is over.
  void PushNextGiftData();
  /// Whether a pack is on offer. One whose time is over makes room first.
  bool GetIsPop();
  /// The first pack's time is over: what replaces it, or else the next one, has its turn.
  void TimeOutPushNextGiftPackage();
  /// The first pack was taken.
  void BuyPushNextGiftPackage();

  /// The panel of the first pack comes when the screen is free.
  void OpenGiftPackageView();
  /// Whether the pack for new players is on offer now.
  bool IsPushingNovice() const;
  /// Any pack is on offer.
  bool HasOffer() const { return !GiftIndexList.empty() && TimeLeft() >= TimeSpan(); }
  /// An offer has begun that has not shown itself yet.
  void SetIsNYOpen(bool isOpen);
  bool GetIsNYOpen() const;

  OrderedMap<std::string, std::string> GetSaveDataToFirestore() const;
  /// None leaves everything as it is.
  void SetSaveDataFromFirestore(const OrderedMap<std::string, std::string>* record);

 private:
  /// The pack on offer; none when nothing is.
  std::shared_ptr<const GiftPackageDefinition> Head() const;
  /// Takes the packs that this version can offer.
  void SetQueue(std::vector<int32_t> ids);
  void BeginNext();
};

}  // namespace tansy
