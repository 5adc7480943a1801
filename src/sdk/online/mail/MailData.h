#pragma once

#include <cstdint>
#include <string>

#include "base/Converter.h"
#include "base/DateTime.h"
#include "sdk/foundation/core/RewardPack.h"

namespace tansy::Osprey::Mail {

/// A letter of the operators, which may bring something.
struct MailData {
  /// "system" for one of the system's; any other is the player's own.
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
  /// Such a mail doesn't show: nobody is to claim it for nothing before the operators have mended it.
  bool isGiftUnreadable = false;
  /// With "version" or "update", only for the versions of the app that `para2` lists.
  std::string para1;
  std::string para2;

  std::string ID() const { return std::to_string(id); }
  bool IsSystem() const { return type == "system"; }
  DateTime CreateTime() const { return DateTime::FromUnixMilliseconds(record_time); }
  bool IsDelete() const { return is_delete; }
  void SetRead() { is_read = true; }
  void SetDelete() { is_delete = true; }
  bool IsReceived() const { return received; }
  void SetReceive() { is_read = received = true; }
  DateTime EndTime() const;
  /// Whether the mail has ended by the device's clock.
  bool IsExpired() const;
  bool CanBeClaimed() const { return !is_delete && !received && !isGiftUnreadable && !IsExpired(); }
  /// Whether a mail to everybody is meant for this version of the app.
  bool IsParaConform() const;
};

/// The one form of mails in all their sources. Reading takes numbers and texts alike.
struct MailDataJsonConverter : Converter<MailDataJsonConverter, MailData> {
  /// Raises a JsonError for what is no object.
  static MailData ReadJson(const Json& json);
  static Json WriteJson(const MailData& mail);

  static MailData From(const Json& json) { return ReadJson(json); }
  static Json To(const MailData& mail) { return WriteJson(mail); }
};

}  // namespace tansy::Osprey::Mail
