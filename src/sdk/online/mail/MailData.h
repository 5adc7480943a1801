#pragma once

#include <cstdint>
#include <string>

#include "base/DateTime.h"
#include "sdk/foundation/core/RewardPack.h"

namespace tansy::Osprey::Mail {

/// A letter of the operators, which may bring something.
struct MailData {
  std::string type = "default";
  int64_t id = 0;
  /// Unix milliseconds. Without an end, a mail ends after three days.
  int64_t record_time = 0;
  int64_t expired_time = 0;
  bool is_read = false;
  bool is_delete = false;
  /// How it looks: a gift, unless it names something else.
  std::string subtype;
  std::string title;
  std::string content;
  std::string link;
  bool received = false;
  RewardPacks::RewardPackContainer gift;
  std::string para1;
  std::string para2;

  std::string ID() const { return std::to_string(id); }
  DateTime CreateTime() const { return DateTime::FromUnixMilliseconds(record_time); }
};

}  // namespace tansy::Osprey::Mail
