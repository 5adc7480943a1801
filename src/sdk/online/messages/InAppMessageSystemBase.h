#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "sdk/online/messages/InAppMessagePackData.h"

namespace tansy::Osprey::InAppMessage {

/// Receives in-app messages while the game runs, and shows them one after another. There is one current
/// message, and up to five others wait. All of them are saved.
class InAppMessageSystemCore {
 public:
  using EventValues = OrderedMap<std::string, std::string>;
  using EventHandler = std::function<void(const EventValues&)>;
  /// The handlers of each event type.
  using EventHandlers = OrderedMap<std::string, std::vector<EventHandler>>;
  virtual ~InAppMessageSystemCore() = default;

  /// Starts to receive messages, as soon as the server's time is known.
  void InitSystem();
  /// nullptr if there is no message.
  const PackRef& CurrentPackData() const { return currentPack_; }
  /// Called every second. Removes the current message if it has ended, and shows the next one.
  void TryRefreshCurrentPackData();

  // Called by the panel that shows a message. `SetPackShow` and `SetPackCollect` ignore all messages but the
  // current one.
  void SetPackShow(const std::string& packID);
  void SetPackHide(const std::string& packID);
  void SetPackCollect(const std::string& packID, int32_t cost, bool cleanPack);
  void CleanCurrentPack();
  /// Notes that the player has taken the gift of a message, so that none of their phones offers it to this
  /// town again. This phone keeps the message: another town that is restored here may lack the gift.
  static void SetGiftTaken(const InAppMessagePackData& pack);
  /// Returns the saved record of the taken gifts, or an empty text if there is none.
  static std::string GetSaveDataToFirestore();
  static void SetSaveDataFromFirestore(const std::string& record);
  /// Called after a restore, which removes all panels that wait to be shown. If the player hasn't seen the
  /// current message yet, it is shown again. Gifts that the restored town lacks are offered once more.
  void ShowAgain();

  /// Calls all handlers of the event type, the last one first. Returns false if there are none.
  static bool Raise(const EventHandlers& handlers, const std::string& type, const EventValues& values);
  /// Handles a message as if the phone had sent it.
  static void Debug_SendInAppMessage(const std::string& message);

  virtual std::string SaveKey_CurrentPack() const { return "Osprey_InAppMessage_CurrentPack"; }
  virtual std::string SaveKey_PackWaitList() const { return "Osprey_InAppMessage_WaitList"; }

 protected:
  /// Reads a parameter that only this game knows, such as "foo=bar".
  virtual void SetParseExtraParameter(const std::string& /*text*/, InAppMessagePackData& /*pack*/) {}
  /// Shows a panel for the current message. If it returns false, it is called again a second later.
  virtual bool TryShowPackUIAuto() = 0;

  // Messages are saved in the store, unless a game overrides these functions.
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
  /// Returns whether the game runs the activity that the message starts. True for a message that starts none.
  static bool CanBegin(const InAppMessagePackData& pack);
  /// Returns whether the activity that the current message starts can't start now. In that case, also removes
  /// the message, unless the activity is still starting.
  bool IsActivityHeldBack();
  bool IsCurrent(const std::string& packID) const {
    return isInitSuccess_ && currentPack_ && currentPack_->id == packID;
  }
  void CleanCurrentPackData();
  /// Lets those messages wait again whose gifts were taken on this phone, but not by the current town.
  void BringBackGifts();
  void LoadAllData();
  void SaveAllData();

  bool hasAddListener_ = false;
  bool isInitSuccess_ = false;
  PackRef currentPack_;
  /// The waiting messages, oldest first.
  std::vector<PackRef> waiting_;
};

/// The base of the class that shows a game's messages.
template <class T>
class InAppMessageSystemBase : public InAppMessageSystemCore {
 public:
  static T& Instance() { return *instance_; }

 private:
  static inline RunState<T> instance_;
};

}  // namespace tansy::Osprey::InAppMessage
