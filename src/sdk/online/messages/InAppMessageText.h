#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "sdk/online/messages/InAppMessagePackData.h"

namespace tansy::Osprey::InAppMessage {

/// The parts of an action such as "app://TARGET?name=value&name=value".
struct ActionText {
  std::string target;
  /// The parameters as they stand in the text, including empty ones. Without a "?", there are none.
  std::vector<std::string> parameters;
};
/// Returns nullopt if the parameters come before the target.
std::optional<ActionText> ScanAction(const std::string& action);

/// Adds "name=value" to the values of an event. Does nothing if the name or the value is missing. The value
/// of "type" also becomes the event's type. Throws a DuplicateKeyError if the name exists already.
void AddEventValue(const std::string& parameter, std::string& type,
                   OrderedMap<std::string, std::string>& values);

/// Called with each parameter of an action that isn't known here, such as "foo=bar".
using ExtraParameter = std::function<void(const std::string& text, InAppMessagePackData& pack)>;

/// Reads a message from the phone: an object with an id, a title, a body, a picture and an action. Returns
/// nullptr if it can't be read.
PackRef ParseJsonToPackData(const std::string& json, const ExtraParameter& extra);

/// Reads the action of a message, such as "app://inappmessage?type=free&lt=3600&rewards=gems:5,coins:50". If
/// the action is invalid, the pack gets no type and is not valid either.
void ParseActionStr(InAppMessagePackData& pack, const std::string& action, const ExtraParameter& extra);

}  // namespace tansy::Osprey::InAppMessage
