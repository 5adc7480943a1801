/*
 * Takes chat events from the service SDK to the module that listens to the room. Static handlers,
 * shared by all modules, start a routine that parses the text, finds the module in
 * `TotalChatModules` by path and calls its virtual add or remove method. That method updates the
 * stored messages and raises `MessageCallBackEvent` only if something was accepted.
 */
#include "sdk/online/social/chat/ChatModule.h"

#include "sdk/foundation/assets/SystemHostEvent.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/online/accounts/FirebaseSystem.h"

namespace tansy::Osprey::Chat {

// --- Listening ------------------------------------------------------------------------------

namespace {

// The parser is a template argument, so each event gets a plain function as its handler.
template <Routine (*Parse)(std::string)>
void StartParsing(const std::string& text) {
  if (!text.empty()) SystemHostEvent::Instance()->Start(Parse(text));
}

}  // namespace

void ChatModuleBase::StartListenChat(const std::string& chatID, const std::string& url) {
  // Set before the check, so an empty id also makes the add and remove methods ignore later
  // messages.
  _listen_chat_id = chatID;
  _listen_chat_url = url;
  if (chatID.empty() || url.empty()) return;
  // `_Path` uses the id stored above. Registering before the SDK call lets even the first message
  // find this module.
  TotalChatModules->Set(_Path(), this);
  AddListener();
  KestrelSdk::Instance().ClubListenChat(chatID, url);
}

void ChatModuleBase::AddListener() {
  // `exchange` sets the flag and returns its old value, so later calls don't add the shared
  // handlers again.
  if (std::exchange(*hasAddListener, true)) return;
  KestrelSdkListener::OnChatMessage->Add(&StartParsing<&ParseChatMessage>);
  KestrelSdkListener::OnChatMessageChanged->Add(&StartParsing<&ParseChatMessageChanged>);
  KestrelSdkListener::OnChatMessageRemoved->Add(&StartParsing<&ParseChatMessageRemoved>);
}

// Takes the text by value, because the routine continues in later frames, when the string of the
// event may be gone.
Routine ChatModuleBase::Parse(std::string text, Take take) {
  co_await NextFrame();
  co_await NextFrame();
  Ref<ChatModuleBase> module;
  ChatMsgRef message;
  try {
    const Json jo = Json::Parse(text);
    // The lookup follows the wait, so a module that has taken over the room meanwhile gets the
    // message.
    module = ModuleFor(jo);
    if (module) message = module->ParseOneChatMessage(jo);
  } catch (const JsonError&) {
    // The text comes from other players, so it is ignored if it can't be read.
  }
  // Runs outside the `try`, so a `JsonError` from a game's callback isn't swallowed. A message
  // exists only if a module was found.
  if (message) (module.Get()->*take)(message);
}

Ref<ChatModuleBase> ChatModuleBase::ModuleFor(const Json& jo) {
  // A message with the path "chats/test" goes to the module with the id "test". Without a path,
  // the first module that still exists gets it.
  const Json* const path = jo.Find("path");
  for (const auto& [room, module] : *TotalChatModules)
    if (module && (!path || path->ToText() == room)) return module;
  return {};
}

ChatMsgRef ChatModuleBase::ParseOneChatMessage(const Json& jo) const {
  const std::string type = jo["type"].ToText();
  const auto read = [&jo](auto message) -> ChatMsgRef {
    ReadContext context;
    // The kinds add no fields, so the member list of the base class serves them all.
    ReadMembers(static_cast<ChatMsgBase*>(message.get()), MembersOf<ChatMsgBase>(), jo, context);
    return message;
  };
  if (type == "text") return read(std::make_shared<ChatMsg_Text>());
  if (type == "join") return read(std::make_shared<ChatMsg_Join>());
  if (type == "leave") return read(std::make_shared<ChatMsg_Leave>());
  if (type == "helps") return read(std::make_shared<ChatMsg_Helps>());
  if (type == "share") return read(std::make_shared<ChatMsg_Share>());
  return nullptr;
}

// --- Public rooms ---------------------------------------------------------------------------

void ChatModule_Public::StartListenChat(const std::string& chatID, const std::string& url) {
  ChatMsg.ClearChatMessage();
  ChatModuleBase::StartListenChat(chatID, url);
}

void ChatModule_Public::AddOneChatMessage(const ChatMsgRef& chatData) {
  // Changed messages arrive here too, and replace the stored one with the same id.
  if (!_listen_chat_id.empty() && ChatMsg.TryAddChatMessage(chatData)) MessageCallBackEvent.Raise(chatData);
}

void ChatModule_Public::RemoveOneChatMessage(const ChatMsgRef& chatData) {
  if (!_listen_chat_id.empty() && ChatMsg.TryRemoveChatMessage(chatData))
    MessageCallBackEvent.Raise(chatData);
}

// --- Private chats --------------------------------------------------------------------------

void ChatModule_Private::StartListenChat(const std::string& chatID, const std::string& url) {
  ChatMsgDic.Clear();
  ChatModuleBase::StartListenChat(chatID, url);
}

std::string ChatModule_Private::PartnerIn(const ChatMsgBase& message) const {
  const std::string& player = FirebaseSystem::Instance().FirebaseID();
  if (_listen_chat_id.empty() || player.empty()) return "";
  // If the player is "A", a message from "A" to "B" and one from "B" to "A" both give "B". One
  // from "B" to "C" gives an empty string.
  if (message.speakerUID == player) return message.ListenerUID;
  return message.ListenerUID == player ? message.speakerUID : "";
}

void ChatModule_Private::AddOneChatMessage(const ChatMsgRef& chatData) {
  const std::string partner = PartnerIn(*chatData);
  if (partner.empty()) return;
  if (ChatMsgDic[partner].TryAddChatMessage(chatData)) MessageCallBackEvent.Raise(chatData);
}

void ChatModule_Private::RemoveOneChatMessage(const ChatMsgRef& chatData) {
  // `Find` is used instead of `[]` so that a removal doesn't create an empty chat.
  ChatMsgData* const talk = ChatMsgDic.Find(PartnerIn(*chatData));
  if (talk && talk->TryRemoveChatMessage(chatData)) MessageCallBackEvent.Raise(chatData);
}

// --- Leagues --------------------------------------------------------------------------------

void ChatSystem::StartListenChat(const std::string& chatID) {
  // At `LegacyAddress`, "42" becomes "league/42", while an id that already contains a slash stays
  // as it is. An empty id stays empty, so that the call still means listening to no room.
  const bool isInFolder =
      !chatID.empty() && _listen_chat_url == LegacyAddress && chatID.find('/') == std::string::npos;
  StartListenChat(isInFolder ? "league/" + chatID : chatID, _listen_chat_url);
}

}  // namespace tansy::Osprey::Chat
