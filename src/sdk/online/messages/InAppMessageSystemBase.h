#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "sdk/online/messages/InAppMessagePackData.h"

namespace tansy::Osprey::InAppMessage {

/// Receives the makers' messages while the game runs, and has them shown one after another. One
/// message is there at a time, up to five wait for it to go; both are saved.
class InAppMessageSystemCore {
 public:
  using EventValues = OrderedMap<std::string, std::string>;
  using EventHandler = std::function<void(const EventValues&)>;
  /// By the types that they hear.
  using EventHandlers = OrderedMap<std::string, std::vector<EventHandler>>;
  virtual ~InAppMessageSystemCore() = default;

  /// From here on messages are received.
  void InitSystem();
  /// None when there is no message.
  const PackRef& CurrentPackData() const { return currentPack_; }
  /// Every second: a message whose time is over goes, the next one comes, and is shown.
  void TryRefreshCurrentPackData();

  // Told by the panel that shows a message. Another one than the present is taken no notice of.
  void SetPackShow(const std::string& packID);
  void SetPackHide(const std::string& packID);
  void SetPackCollect(const std::string& packID, int32_t cost, bool cleanPack);
  void CleanCurrentPack();
  /// Notes that the player has taken the gift of a message, so that none of their phones offers it to this
  /// town again. This phone keeps the message: another town that is restored here may lack the gift.
  static void SetGiftTaken(const InAppMessagePackData& pack);
  /// The record of the taken gifts as it stands in the store; empty if there is none.
  static std::string GetSaveDataToFirestore();
  static void SetSaveDataFromFirestore(const std::string& record);
  /// Called after a restore, which drops the requests that wait for the screen: a message that nobody has
  /// seen yet asks for it again. Gifts that the restored town lacks are offered once more.
  void ShowAgain();

  /// Calls who hears this type, the last one first. False when nobody does.
  static bool Raise(const EventHandlers& handlers, const std::string& type, const EventValues& values);
  /// As if the phone had sent it.
  static void Debug_SendInAppMessage(const std::string& message);

  virtual std::string SaveKey_CurrentPack() const { return "Osprey_InAppMessage_CurrentPack"; }
  virtual std::string SaveKey_PackWaitList() const { return "Osprey_InAppMessage_WaitList"; }

 protected:
  /// A parameter of a message that only this game knows: "foo=bar".
  virtual void SetParseExtraParameter(const std::string& /*text*/, InAppMessagePackData& /*pack*/) {}
  /// Puts up a panel for the present message. Asked again a second later when it answers no.
  virtual bool TryShowPackUIAuto() = 0;

  // Where the messages are kept: in the store, unless a game has a better place.
  virtual void SaveData_CurrentPack(const std::string& dataStr);
  virtual std::string LoadData_CurrentPack();
  virtual void DeleteData_CurrentPack();
  virtual void SaveData_PackWaitList(const std::string& dataStr);
  virtual std::string LoadData_PackWaitList();
  virtual void DeleteData_PackWaitList();

  const std::vector<PackRef>& PackDataWaitList() const { return waiting_; }
  EventHandlers EventDict;

 private:
  void Begin();
  void ParsePackData(const std::string& json);
  bool CanBeAdded(const InAppMessagePackData& pack) const;
  void AddToWaitList(const PackRef& pack);
  /// Whether the activity that a message begins is one that can be.
  static bool CanBegin(const InAppMessagePackData& pack);
  /// Whether the activity that the present message begins is still to come up, or busy.
  bool IsActivityHeldBack();
  bool IsCurrent(const std::string& packID) const {
    return isInitSuccess_ && currentPack_ && currentPack_->id == packID;
  }
  void CleanCurrentPackData();
  /// Puts the messages back whose gifts were taken on this phone, but not by the present town.
  void BringBackGifts();
  void LoadAllData();
  void SaveAllData();

  bool hasAddListener_ = false;
  bool isInitSuccess_ = false;
  PackRef currentPack_;
  /// The oldest first.
  std::vector<PackRef> waiting_;
};

/// A game derives one class from it, which shows the messages.
template <class T>
class InAppMessageSystemBase : public InAppMessageSystemCore {
 public:
  static T& Instance() { return *instance_; }

 private:
  static inline RunState<T> instance_;
};

}  // namespace tansy::Osprey::InAppMessage
