#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Members.h"
#include "base/OrderedMap.h"

namespace tansy {

namespace Osprey::Chat {

/// The player who has sent a message.
struct ChatMsgProfileCore {
  std::string speakerUID, speakerName, speakerAvatar;
  MEMBERS(ChatMsgProfileCore, speakerUID, speakerName, speakerAvatar)
};

/// A message in a chat room. Base class of the different kinds of messages, which have no additional fields.
struct ChatMsgBase : ChatMsgProfileCore {
  std::string messageID;
  /// The account to which a private message was sent.
  std::string ListenerUID;
  std::string msgType;
  /// When the message was sent; `DateTime::Min` if it has no time.
  DateTime sendDate;
  DERIVED_MEMBERS(ChatMsgBase, ChatMsgProfileCore, messageID, ListenerUID, msgType, sendDate)

 protected:
  explicit ChatMsgBase(std::string type) : msgType(std::move(type)) {}
};
using ChatMsgRef = std::shared_ptr<const ChatMsgBase>;

struct ChatMsg_Text : ChatMsgBase {
  ChatMsg_Text() : ChatMsgBase("text") {}
};
struct ChatMsg_Join : ChatMsgBase {
  ChatMsg_Join() : ChatMsgBase("join") {}
};
struct ChatMsg_Leave : ChatMsgBase {
  ChatMsg_Leave() : ChatMsgBase("leave") {}
};
struct ChatMsg_Helps : ChatMsgBase {
  ChatMsg_Helps() : ChatMsgBase("helps") {}
};

}  // namespace Osprey::Chat

struct ChatMsg_Share : Osprey::Chat::ChatMsgBase {
  ChatMsg_Share() : ChatMsgBase("share") {}
};

namespace Osprey::Chat {

/// The messages of a room, or of a private chat.
class ChatMsgData {
 public:
  /// Adds a message, or replaces the one with the same id. Returns false if the message has no id or no time.
  bool TryAddChatMessage(const ChatMsgRef& message);
  bool TryRemoveChatMessage(const ChatMsgRef& message);
  void ClearChatMessage();

  const OrderedMap<std::string, ChatMsgRef>& ChatMessageDict() const { return messages_; }
  /// Returns the messages, oldest first.
  const std::vector<ChatMsgRef>& ChatMessage_InOrder() const { return inOrder_; }
  const std::vector<ChatMsgRef>& ChatMessageList() const { return inOrder_; }

 private:
  void Sort();

  OrderedMap<std::string, ChatMsgRef> messages_;
  std::vector<ChatMsgRef> inOrder_;
};

}  // namespace Osprey::Chat

}  // namespace tansy
