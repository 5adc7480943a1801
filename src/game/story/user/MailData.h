#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Members.h"

namespace tansy::osprey::game {

/// A letter in the mailbox of an earlier game. For this game's mail, see `Osprey::Mail::MailData`.
/// Unused by this game.
struct MailData {
  enum EMailType : int32_t { LocalMail = -1, ZellMail, FriendRequest, ReceiveLive, AskForLive };
  static constexpr int testID = 1000;

  std::string ID;
  std::string FromUid;
  std::string FromFbId;
  std::string FromName;
  int64_t SendTime = 0;
  int32_t mailType = ZellMail;
  std::string title;
  /// The text of the letter, as a key for `Texts::Get`.
  std::string contentLangKey;
  std::string Attachment;
  int32_t AvatarId = 0;
  bool IsNew = true;
  std::vector<std::string> urlList;
  int64_t receiveTime = 0;

  MEMBERS(MailData, (ID, As("id")), (FromUid, As("fromUid")), (FromFbId, As("fromfbId")),
          (FromName, As("name")), (SendTime, As("sendTime")), (mailType, As("type")), title,
          (contentLangKey, As("content")), (Attachment, As("attachment")), (AvatarId, As("avatarId")),
          (IsNew, As("isNew")), urlList, receiveTime)

  bool IsLocalMail() const { return mailType == LocalMail; }
  bool HaveContent() const { return mailType == LocalMail || mailType == ZellMail; }
};

}  // namespace tansy::osprey::game
