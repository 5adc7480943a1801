#pragma once

#include <optional>
#include <string>

#include "sdk/online/messages/InAppMessageSystemBase.h"

namespace tansy::Osprey::InAppMessage2 {

/// A message with what its action says, as it stands there.
struct InAppMessageData {
  std::string id, catalog, title, body;
  /// An address on the web.
  std::string image;
  std::string action;
  std::string msgTarget, msgType;
  OrderedMap<std::string, std::string> msgContent;
};

/// Passes the makers' events on to who hears their types, and shows nothing itself. Hears the phone
/// from its first use on. An event that nobody hears yet waits, one of each type. Nobody in this
/// game hears any.
class InAppMessageEvent {
 public:
  using Handler = InAppMessage::InAppMessageSystemCore::EventHandler;

  static InAppMessageEvent& Instance() { return *instance_; }
  InAppMessageEvent();
  /// Called at once for an event that waits.
  void AddHandler(const std::string& type, Handler handler);

 private:
  void ParsePackData(const std::string& json);
  /// None when it can't be read.
  static std::optional<InAppMessageData> ParseJsonToPackData(const std::string& json);
  static void ParseActionStr(InAppMessageData& packData, const std::string& actionParams);

  OrderedMap<std::string, InAppMessageData> CacheMsgDict;
  InAppMessage::InAppMessageSystemCore::EventHandlers CacheEventDict;

  static inline RunState<InAppMessageEvent> instance_;
};

}  // namespace tansy::Osprey::InAppMessage2
