#pragma once

#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/routines/Routine.h"
#include "sdk/online/social/chat/ChatMessages.h"

namespace tansy::Osprey::Chat {

/// Listens to a room of the phone's chat, and keeps its messages for the game to show. Can't send messages.
/// Listens until the module is destroyed, or another module listens to the same room. Unused by this game.
class ChatModuleBase : public Referable {
 public:
  virtual ~ChatModuleBase() = default;

  /// Clears the messages, and starts to listen unless the id or the address is empty.
  virtual void StartListenChat(const std::string& chatID, const std::string& url);
  /// Raised for each message that was added, changed or removed.
  Multicast<const ChatMsgRef&> MessageCallBackEvent;

  /// The modules that listen, by the paths of their rooms.
  static inline RunState<OrderedMap<std::string, Ref<ChatModuleBase>>> TotalChatModules;

 protected:
  virtual std::string _Path() const { return "chats/" + _listen_chat_id; }
  /// Returns nullptr if the kind of the message is unknown.
  virtual ChatMsgRef ParseOneChatMessage(const Json& jo) const;
  virtual void AddOneChatMessage(const ChatMsgRef& chatData) = 0;
  virtual void RemoveOneChatMessage(const ChatMsgRef& chatData) = 0;

  std::string _listen_chat_url, _listen_chat_id;

 private:
  using Take = void (ChatModuleBase::*)(const ChatMsgRef&);
  static void AddListener();
  static Routine ParseChatMessage(std::string text) {
    return Parse(text, &ChatModuleBase::AddOneChatMessage);
  }
  static Routine ParseChatMessageChanged(std::string text) { return ParseChatMessage(text); }
  static Routine ParseChatMessageRemoved(std::string text) {
    return Parse(text, &ChatModuleBase::RemoveOneChatMessage);
  }
  static Routine Parse(std::string text, Take take);
  static Ref<ChatModuleBase> ModuleFor(const Json& jo);

  static inline RunState<bool> hasAddListener;
};

/// A room in which everybody sees all messages.
class ChatModule_Public : public ChatModuleBase {
 public:
  ChatMsgData ChatMsg;

  void StartListenChat(const std::string& chatID, const std::string& url) override;

 protected:
  void AddOneChatMessage(const ChatMsgRef& chatData) override;
  void RemoveOneChatMessage(const ChatMsgRef& chatData) override;
};

/// The private chats of the player, each with one other player.
class ChatModule_Private : public ChatModuleBase {
 public:
  /// The messages by the account of the other player.
  OrderedMap<std::string, ChatMsgData> ChatMsgDic;

  void StartListenChat(const std::string& chatID, const std::string& url) override;

 protected:
  void AddOneChatMessage(const ChatMsgRef& chatData) override;
  void RemoveOneChatMessage(const ChatMsgRef& chatData) override;

 private:
  /// Returns the account of the other player, or an empty text if the message is between others.
  std::string PartnerIn(const ChatMsgBase& message) const;
};

/// The chat of a league.
class ChatSystem : public ChatModule_Public {
 public:
  /// The address of the database that keeps the chats of leagues in a folder of their own.
  static inline const std::string LegacyAddress = "https://league-chat.example.invalid";

  void InitSystem(const std::string& url) { _listen_chat_url = url; }
  using ChatModule_Public::StartListenChat;
  void StartListenChat(const std::string& chatID);
};

}  // namespace tansy::Osprey::Chat
