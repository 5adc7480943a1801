#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "sdk/online/messages/InAppMessagePackData.h"

namespace tansy::Osprey::InAppMessage {

/// Receives in-app messages while the game runs, and shows them one after the other. There is one current
/// message, and up to five others wait. All of them are saved.
class InAppMessageSystemCore {
 public:
  using EventValues = OrderedMap<std::string, std::string>;
  using EventHandler = std::function<void(const EventValues&)>;
  /// The handlers of each event type.
  using EventHandlers = OrderedMap<std::string, std::vector<EventHandler>>;
  virtual ~InAppMessageSystemCore() = default;

  /// Starts to receive messages as soon as the server's time is known.
  void InitSystem();
  /// Returns the current message; nullptr if there is none.
  const PackRef& CurrentPackData() const { return currentPack_; }
  /// Called every second. Removes the current message if it has ended, and shows the next one.
  void TryRefreshCurrentPackData();

  /// Marks the message as shown if it is the current one. It then remains available for its `lifeTime`. If it
  /// announces a promotion or a series of gifts, that activity starts.
  void SetPackShow(const std::string& packID);
  /// Called when the player has closed a message. Has no effect, because `AnalyticsUtils` sends nothing about
  /// in-app messages.
  void SetPackHide(const std::string& packID);
  /// Called when the player has accepted a message. If it is the current message and `cleanPack` is true,
  /// removes it. `cost`, the price, has no effect.
  void SetPackCollect(const std::string& packID, int32_t cost, bool cleanPack);
  /// Removes the current message, and shows the next one.
  void CleanCurrentPack();
  /// Called after another saved game was restored, which removes all panels that wait to be shown. If the
  /// panel of the current message was one of them, it will be queued again.
  void ShowAgain();

  /// Calls all handlers of an event type, the newest first. Returns false if the type has no handlers.
  static bool Raise(const EventHandlers& handlers, const std::string& type, const EventValues& values);
  /// Simulates a message from the phone's service SDK.
  static void Debug_SendInAppMessage(const std::string& message);

  virtual std::string SaveKey_CurrentPack() const { return "Osprey_InAppMessage_CurrentPack"; }
  virtual std::string SaveKey_PackWaitList() const { return "Osprey_InAppMessage_WaitList"; }

 protected:
  /// Reads a parameter that the service SDK doesn't know, such as "foo=bar". A game overrides this function
  /// if its messages have parameters of their own.
  virtual void SetParseExtraParameter(const std::string& /*text*/, InAppMessagePackData& /*pack*/) {}
  /// Shows a panel for the current message. If it can't be shown now, returns false, and is called again a
  /// second later.
  virtual bool TryShowPackUIAuto() = 0;

  // Functions that save and load the messages. They use `SaveUtils`; a game can override them.
  virtual void SaveData_CurrentPack(const std::string& dataStr);
  virtual std::string LoadData_CurrentPack();
  virtual void DeleteData_CurrentPack();
  virtual void SaveData_PackWaitList(const std::string& dataStr);
  virtual std::string LoadData_PackWaitList();
  virtual void DeleteData_PackWaitList();

  const std::vector<PackRef>& PackDataWaitList() const { return waiting_; }
  EventHandlers EventDict;

 private:
  void LoadAndListen();
  /// Draws the rewards whose groups could not be read when their messages arrived.
  void DrawMissingRewards();
  void ParsePackData(const std::string& json);
  /// Adds the message to the waiting ones, unless it is already known or can't be shown in this game.
  void TryAddToPackDataList(const PackRef& pack);
  /// Returns whether the message can be shown in this game. The result is false if the message starts an
  /// activity that the game doesn't have, or whose configuration is invalid.
  static bool CanBegin(const InAppMessagePackData& pack);
  /// Returns whether the current message can't be shown now, because of the activity that it starts. The
  /// message is kept while that activity is still starting. It is removed if the activity can't run for this
  /// message, for example because it already runs for an earlier one.
  bool IsActivityHeldBack();
  bool IsCurrent(const std::string& packID) const {
    return isInitSuccess_ && currentPack_ && currentPack_->id == packID;
  }
  void CleanCurrentPackData();
  void LoadAllData();
  void SaveAllData();

  bool hasAddListener_ = false;
  bool isInitSuccess_ = false;
  PackRef currentPack_;
  /// The waiting messages, oldest first.
  std::vector<PackRef> waiting_;
};

/// Base class of a game's system that shows in-app messages.
template <class T>
class InAppMessageSystemBase : public InAppMessageSystemCore {
 public:
  static T& Instance() { return *instance_; }

 private:
  static inline RunState<T> instance_;
};

}  // namespace tansy::Osprey::InAppMessage
