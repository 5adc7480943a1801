#pragma once

#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/routines/Routine.h"
#include "sdk/online/social/chat/ChatMessages.h"

namespace tansy::Osprey::Chat {

/// Listens to one room of the phone's chat and keeps its messages, for whoever shows them. Nothing here
/// sends one. A room is heard until its module is gone, or another one listens to it.
class ChatModuleBase : public Referable {
 public:
  virtual ~ChatModuleBase() = default;

  /// Forgets the messages, and listens unless id or address are empty.
  virtual void StartListenChat(const std::string& chatID, const std::string& url);
  /// With each message that came, changed or went.
  Multicast<const ChatMsgRef&> MessageCallBackEvent;

  /// Those that listen, by the paths of their rooms.
  static inline RunState<OrderedMap<std::string, Ref<ChatModuleBase>>> TotalChatModules;

 protected:
  virtual std::string _Path() const { return "chats/" + _listen_chat_id; }
  /// None for a message of an unknown kind.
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

/// A room in which everybody hears everything.
class ChatModule_Public : public ChatModuleBase {
 public:
  ChatMsgData ChatMsg;

  void StartListenChat(const std::string& chatID, const std::string& url) override;

 protected:
  void AddOneChatMessage(const ChatMsgRef& chatData) override;
  void RemoveOneChatMessage(const ChatMsgRef& chatData) override;
};

/// What the player and others say to each other, two at a time.
class ChatModule_Private : public ChatModuleBase {
 public:
  /// By the accounts of the others.
  OrderedMap<std::string, ChatMsgData> ChatMsgDic;

  void StartListenChat(const std::string& chatID, const std::string& url) override;

 protected:
  void AddOneChatMessage(const ChatMsgRef& chatData) override;
  void RemoveOneChatMessage(const ChatMsgRef& chatData) override;

 private:
  /// With whom the player talks in it; empty for a talk between others.
  std::string PartnerIn(const ChatMsgBase& message) const;
};

/// The chat of a league.
class ChatSystem : public ChatModule_Public {
 public:
  /// The database that keeps its leagues in a folder of their own.
  static inline const std::string LegacyAddress = "https://league-chat.example.invalid";

  void InitSystem(const std::string& url) { _listen_chat_url = url; }
  using ChatModule_Public::StartListenChat;
  void StartListenChat(const std::string& chatID);
};

}  // namespace tansy::Osprey::Chat
