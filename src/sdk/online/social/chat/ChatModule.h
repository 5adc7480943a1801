#pragma once

#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/routines/Routine.h"
#include "sdk/online/social/chat/ChatMessages.h"

namespace tansy::Osprey::Chat {

/// Receives the messages of a chat room from the phone's service SDK, and stores them for the game to show.
/// Can't send messages. Stops when it is destroyed, or when another module listens to the same room.
/// Unused by this game.
class ChatModuleBase : public Referable {
 public:
  virtual ~ChatModuleBase() = default;

  /// Removes all messages, and starts to listen to the room `chatID` of the chat database at `url`. If one of
  /// the two is empty, listens to no room.
  virtual void StartListenChat(const std::string& chatID, const std::string& url);
  /// Raised when a message was added, changed or removed.
  Multicast<const ChatMsgRef&> MessageCallBackEvent;

  /// All modules that are listening, by the paths of their rooms.
  static inline RunState<OrderedMap<std::string, Ref<ChatModuleBase>>> TotalChatModules;

 protected:
  virtual std::string _Path() const { return "chats/" + _listen_chat_id; }
  /// Reads a message. Returns nullptr if its kind is unknown.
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

/// A chat room in which all players see all messages.
class ChatModule_Public : public ChatModuleBase {
 public:
  ChatMsgData ChatMsg;

  void StartListenChat(const std::string& chatID, const std::string& url) override;

 protected:
  void AddOneChatMessage(const ChatMsgRef& chatData) override;
  void RemoveOneChatMessage(const ChatMsgRef& chatData) override;
};

/// The player's private chats. Each is with one other player.
class ChatModule_Private : public ChatModuleBase {
 public:
  /// The messages of each chat, by the account of the other player.
  OrderedMap<std::string, ChatMsgData> ChatMsgDic;

  void StartListenChat(const std::string& chatID, const std::string& url) override;

 protected:
  void AddOneChatMessage(const ChatMsgRef& chatData) override;
  void RemoveOneChatMessage(const ChatMsgRef& chatData) override;

 private:
  /// Returns the account of the other player, or an empty string if the message was neither sent nor received
  /// by the player.
  std::string PartnerIn(const ChatMsgBase& message) const;
};

/// The chat of a league, which is a group of players.
class ChatSystem : public ChatModule_Public {
 public:
  /// The URL of the database whose folder "league" contains the chats of leagues.
  static inline const std::string LegacyAddress = "https://league-chat.example.invalid";

  void InitSystem(const std::string& url) { _listen_chat_url = url; }
  using ChatModule_Public::StartListenChat;
  void StartListenChat(const std::string& chatID);
};

}  // namespace tansy::Osprey::Chat
