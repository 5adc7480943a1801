#pragma once

#include <functional>
#include <string>

#include "sdk/online/messages/InAppMessagePackData.h"

namespace tansy::Osprey::InAppMessage {

/// Gets the parameters of an action that are none of the known ones: "foo=bar".
using ExtraParameter = std::function<void(const std::string& text, InAppMessagePackData& pack)>;

/// Reads a message as the phone's services deliver it: an object with id, title, body, picture and
/// an action. None when it can't be read.
PackRef ParseJsonToPackData(const std::string& json, const ExtraParameter& extra);

/// Reads what a message does: "app://inappmessage?type=free&lt=3600&rewards=gems:5,coins:50". An
/// action that makes no sense leaves a pack without a type, which is not valid.
void ParseActionStr(InAppMessagePackData& pack, const std::string& action, const ExtraParameter& extra);

}  // namespace tansy::Osprey::InAppMessage
