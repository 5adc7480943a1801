/*
 * Messages from the native side are parsed after a delay, and their values are handed to the
 * handlers registered for their type. `CacheEventDict` holds the handlers, and `CacheMsgDict`
 * holds at most one message per type that arrived before a handler did. Both ways of delivery end
 * in `InAppMessageSystemCore::Raise`.
 */
#include "sdk/online/messages/InAppMessageEvent.h"

#include "base/Guard.h"
#include "engine/core/Engine.h"
#include "engine/text/RichText.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/online/messages/InAppMessageText.h"

namespace tansy::Osprey::InAppMessage2 {

using InAppMessage::InAppMessageSystemCore;

InAppMessageEvent::InAppMessageEvent() {
  constexpr double delay = 10;
  // The text is captured by value, because the delayed call runs after the event has ended.
  KestrelSdkListener::OnInAppMessageEvent->Add(
      this, [this](const std::string& json) { After(delay, [this, json] { ParsePackData(json); }); });
}

void InAppMessageEvent::AddHandler(const std::string& type, Handler handler) {
  CacheEventDict[type].push_back(std::move(handler));
  const InAppMessageData* const waiting = CacheMsgDict.Find(type);
  if (!waiting) return;
  // Copied, because `Remove` destroys what `waiting` points to. It is removed before it is raised,
  // so a handler that adds another handler of this type doesn't trigger it again.
  const InAppMessageData message = *waiting;
  CacheMsgDict.Remove(type);
  InAppMessageSystemCore::Raise(CacheEventDict, type, message.msgContent);
}

void InAppMessageEvent::ParsePackData(const std::string& json) {
  const std::optional<InAppMessageData> message = ParseJsonToPackData(json);
  if (!message || message->msgType.empty()) return;
  // `Raise` returns false if the type has no handlers. Further messages of a type that is already
  // waiting are dropped.
  if (!InAppMessageSystemCore::Raise(CacheEventDict, message->msgType, message->msgContent) &&
      !CacheMsgDict.Has(message->msgType))
    CacheMsgDict.Set(message->msgType, *message);
}

std::optional<InAppMessageData> InAppMessageEvent::ParseJsonToPackData(const std::string& text) {
  const Json json = InAppMessage::ReadMessage(text);
  if (json.IsNull()) return std::nullopt;
  InAppMessageData data{json["id"].ToText(), json["catalog"].ToText(), ShortText(json["title"].ToText()),
                        ShortText(json["body"].ToText())};
  if (const std::string image = json["image"].ToText(); image.starts_with("https://")) data.image = image;
  ParseActionStr(data, json["action"].ToText());
  return data;
}

void InAppMessageEvent::ParseActionStr(InAppMessageData& data, const std::string& action) {
  data.action = action;
  const std::optional<InAppMessage::ActionText> parts = InAppMessage::ScanAction(action);
  // Without parameters, `msgType` stays empty, and `ParsePackData` then ignores the message.
  if (!parts || parts->parameters.empty()) return;
  data.msgTarget = parts->target;
  RunGuarded("The action of a message", [&] {
    for (const std::string& parameter : parts->parameters)
      InAppMessage::AddEventValue(parameter, data.msgType, data.msgContent);
  });
}

}  // namespace tansy::Osprey::InAppMessage2
