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
  /// The parameters, exactly as they stand in the text, including empty ones. Empty if the text has no "?".
  std::vector<std::string> parameters;
};
/// Splits an action into its parts. Returns nullopt if the parameters come before the target.
std::optional<ActionText> ScanAction(const std::string& action);

/// Reads a parameter like "name=value" and adds it to the values of an event. Does nothing if the name or the
/// value is missing. The value of the parameter "type" is also stored in `type`. Throws a DuplicateKeyError
/// if the name exists already.
void AddEventValue(const std::string& parameter, std::string& type,
                   OrderedMap<std::string, std::string>& values);

/// Parses a message of the SDK: an object with `id`, `catalog`, `title`, `body`, `image` and `action`.
/// Returns null if the text is not an object, or if one of these members is null.
Json ReadMessage(const std::string& text);

/// Called with each parameter that the service SDK doesn't know, such as "foo=bar" in a message's action.
using ExtraParameter = std::function<void(const std::string& text, InAppMessagePackData& pack)>;

/// Reads a message of the SDK. Returns nullptr if it can't be read.
PackRef ParseJsonToPackData(const std::string& json, const ExtraParameter& extra);

/// Reads the action of a message, such as "app://inappmessage?type=free&lt=3600&rewards=gems:5,coins:50". If
/// the action is invalid, the message gets no type, which makes it invalid, too.
void ParseActionStr(InAppMessagePackData& pack, const std::string& action, const ExtraParameter& extra);

/// Replaces each reward that names a group in the remote configuration with a random member of the group. A
/// reward whose group can't be read stays as it is, and can be drawn later.
void DrawGroupRewards(InAppMessagePackData& pack);

}  // namespace tansy::Osprey::InAppMessage
