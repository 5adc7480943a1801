#pragma once

#include <optional>
#include <string>

#include "sdk/online/messages/InAppMessageSystemBase.h"

namespace tansy::Osprey::InAppMessage2 {

/// An in-app message, and the parts of its action.
struct InAppMessageData {
  std::string id, catalog, title, body;
  /// An address on the web.
  std::string image;
  std::string action;
  std::string msgTarget, msgType;
  OrderedMap<std::string, std::string> msgContent;
};

/// Passes the events that the developers send to handlers, by their types. Listens to the phone from its
/// first use on. If a type has no handler yet, its first event waits for one. Unused by this game.
class InAppMessageEvent {
 public:
  using Handler = InAppMessage::InAppMessageSystemCore::EventHandler;

  static InAppMessageEvent& Instance() { return *instance_; }
  InAppMessageEvent();
  /// If an event of this type is waiting, calls the handler at once.
  void AddHandler(const std::string& type, Handler handler);

 private:
  void ParsePackData(const std::string& json);
  /// Returns nullopt if the message can't be read.
  static std::optional<InAppMessageData> ParseJsonToPackData(const std::string& json);
  static void ParseActionStr(InAppMessageData& packData, const std::string& actionParams);

  OrderedMap<std::string, InAppMessageData> CacheMsgDict;
  InAppMessage::InAppMessageSystemCore::EventHandlers CacheEventDict;

  static inline RunState<InAppMessageEvent> instance_;
};

}  // namespace tansy::Osprey::InAppMessage2
