#pragma once

#include <optional>
#include <string>

#include "sdk/online/messages/InAppMessageSystemBase.h"

namespace tansy::Osprey::InAppMessage2 {

/// An in-app message from the developers. Its `action` is a text such as "app://TARGET?type=TYPE&name=value".
/// `msgTarget`, `msgType` and `msgContent` are the parts of that text.
struct InAppMessageData {
  std::string id, catalog, title, body;
  /// The URL of the picture that belongs to the message.
  std::string image;
  std::string action;
  std::string msgTarget, msgType;
  OrderedMap<std::string, std::string> msgContent;
};

/// Receives the events that the developers send as in-app messages, and passes each event to the handlers of
/// its type. Starts when it is first used. If a type has no handler yet, its first event is stored until a
/// handler is added. Unused by this game.
class InAppMessageEvent {
 public:
  using Handler = InAppMessage::InAppMessageSystemCore::EventHandler;

  static InAppMessageEvent& Instance() { return *instance_; }
  InAppMessageEvent();
  /// Adds a handler for a type of event. If an event of this type is waiting, calls the handler immediately.
  void AddHandler(const std::string& type, Handler handler);

 private:
  void ParsePackData(const std::string& json);
  /// Reads a message from JSON text. Returns nullopt if the text can't be read.
  static std::optional<InAppMessageData> ParseJsonToPackData(const std::string& json);
  static void ParseActionStr(InAppMessageData& packData, const std::string& actionParams);

  OrderedMap<std::string, InAppMessageData> CacheMsgDict;
  InAppMessage::InAppMessageSystemCore::EventHandlers CacheEventDict;

  static inline RunState<InAppMessageEvent> instance_;
};

}  // namespace tansy::Osprey::InAppMessage2
