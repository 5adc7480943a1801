#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "sdk/online/messages/InAppMessagePackData.h"

namespace tansy::Osprey::InAppMessage {

/// The parts of an action: "app://TARGET?name=value&name=value".
struct ActionText {
  std::string target;
  /// As they stand, the empty ones too; none at all without a "?".
  std::vector<std::string> parameters;
};
/// None when the parameters come before the target.
std::optional<ActionText> ScanAction(const std::string& action);

/// Adds "name=value" to what an event tells; what lacks one of the two is left out. The value of
/// "type" is also its type. Raises a DuplicateKeyError for a name that is there already.
void AddEventValue(const std::string& parameter, std::string& type,
                   OrderedMap<std::string, std::string>& values);

/// Gets the parameters of an action that are none of the known ones: "foo=bar".
using ExtraParameter = std::function<void(const std::string& text, InAppMessagePackData& pack)>;

/// Reads a message as the phone's services deliver it: an object with id, title, body, picture and
/// an action. None when it can't be read.
PackRef ParseJsonToPackData(const std::string& json, const ExtraParameter& extra);

/// Reads what a message does: "app://inappmessage?type=free&lt=3600&rewards=gems:5,coins:50". An
/// action that makes no sense leaves a pack without a type, which is not valid.
void ParseActionStr(InAppMessagePackData& pack, const std::string& action, const ExtraParameter& extra);

}  // namespace tansy::Osprey::InAppMessage
