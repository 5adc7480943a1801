#pragma once

#include <cstdint>
#include <string>

#include "base/Converter.h"
#include "base/DateTime.h"
#include "sdk/foundation/core/RewardPack.h"

namespace tansy::Osprey::Mail {

/// A mail from the operators, which may contain a gift.
struct MailData {
  /// "system" if the mail was sent to all players; any other type is a personal mail.
  std::string type = "default";
  int64_t id = 0;
  /// When the mail was sent, in Unix milliseconds.
  int64_t record_time = 0;
  /// When the mail expires, in Unix milliseconds. If it is 0, the mail expires three days after
  /// `record_time`.
  int64_t expired_time = 0;
  bool is_read = false;
  bool is_delete = false;
  /// Determines the mail's picture: a gift box if this is empty or "gift", an envelope for any other value.
  std::string subtype;
  std::string title;
  std::string content;
  std::string link;
  bool received = false;
  RewardPacks::RewardPackContainer gift;
  /// Whether the data of the gift can't be read. The mail is then a notice without a gift. If the operators
  /// correct it after the player has claimed the mail, the player still gets the gift.
  bool isGiftUnreadable = false;
  /// If this is "version" or "update", the mail is only for the versions of the app that `para2` lists.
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
  /// Returns whether the mail has expired, according to the device's clock.
  bool IsExpired() const;
  bool CanBeClaimed() const { return !is_delete && !received && !IsExpired(); }
  /// Returns whether the mail was sent to all players and is meant for this version of the app.
  bool IsParaConform() const;
};

/// Reads and writes mails as JSON. When reading, numbers and bools may also be texts.
struct MailDataJsonConverter : Converter<MailDataJsonConverter, MailData> {
  /// Reads a mail. Throws a JsonError if `json` is not an object.
  static MailData ReadJson(const Json& json);
  static Json WriteJson(const MailData& mail);

  static MailData From(const Json& json) { return ReadJson(json); }
  static Json To(const MailData& mail) { return WriteJson(mail); }
};

}  // namespace tansy::Osprey::Mail
