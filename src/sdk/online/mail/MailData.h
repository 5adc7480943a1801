#pragma once

#include <cstdint>
#include <string>

#include "base/Converter.h"
#include "base/DateTime.h"
#include "sdk/foundation/core/RewardPack.h"

namespace tansy::Osprey::Mail {

/// A mail from the operators, which may contain a gift.
struct MailData {
  /// "system" for a copy of a mail to all players; any other type is a personal mail.
  std::string type = "default";
  int64_t id = 0;
  /// In Unix milliseconds. Without `expired_time`, the mail expires three days after `record_time`.
  int64_t record_time = 0;
  int64_t expired_time = 0;
  bool is_read = false;
  bool is_delete = false;
  /// What the mail looks like. An empty text or "gift" is a gift.
  std::string subtype;
  std::string title;
  std::string content;
  std::string link;
  bool received = false;
  RewardPacks::RewardPackContainer gift;
  /// A mail whose gift can't be read is hidden, so that the player doesn't claim it in vain before the
  /// operators have repaired it.
  bool isGiftUnreadable = false;
  /// With "version" or "update", the mail is only for the app versions that `para2` lists.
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
  /// Returns whether the mail has expired by the device's clock.
  bool IsExpired() const;
  bool CanBeClaimed() const { return !is_delete && !received && !isGiftUnreadable && !IsExpired(); }
  /// Returns whether this is a mail to all players that is meant for this version of the app.
  bool IsParaConform() const;
};

/// Reads and writes mails in the form that all their sources share. Numbers and flags may also be written as
/// texts.
struct MailDataJsonConverter : Converter<MailDataJsonConverter, MailData> {
  /// Throws a JsonError if `json` is not an object.
  static MailData ReadJson(const Json& json);
  static Json WriteJson(const MailData& mail);

  static MailData From(const Json& json) { return ReadJson(json); }
  static Json To(const MailData& mail) { return WriteJson(mail); }
};

}  // namespace tansy::Osprey::Mail
