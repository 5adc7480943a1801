/*
 * Sends chat messages through the simulated device and checks which ones the chat keeps, in what
 * order, and when it calls its listener. The test listens to one chat and then adds, changes and
 * removes messages.
 */
#include "sdk/foundation/SdkTest.h"
#include "sdk/online/social/SocialServices.h"

namespace tansy {
namespace {

using Osprey::Chat::ChatMsgRef;
using Osprey::League::LeagueSystem;

class ChatTest : public Osprey::SdkTest {
 protected:
  void Hear(const std::string& what, const std::string& message) {
    device->Send(what, message);
    Run(0.1f);
  }
};

TEST_F(ChatTest, ChatKeepsItsMessagesInOrderOfTime) {
  Osprey::Chat::ChatSystem& chat = LeagueSystem::Instance()._ChatSystem;
  EXPECT_TRUE(chat.TotalChatModules->Empty());
  // Notes type and id together, so "textb" stands for the text message "b".
  chat.MessageCallBackEvent.Add(
      this, [this](const ChatMsgRef& message) { Note(message->msgType + message->messageID); });
  chat.InitSystem(Osprey::Chat::ChatSystem::LegacyAddress);
  chat.StartListenChat("7");
  Hear("onChatMessage",
       R"({"path": "chats/league/7", "type": "text", "messageID": "b", "sendDate": "2026-01-02T00:00:00Z"})");
  Hear("onChatMessage", R"({"type": "join", "messageID": "a", "sendDate": "2026-01-02T00:00:00Z"})");
  // This message belongs to chat 8, but the test listens to chat 7. The message before it has no
  // path and is accepted.
  Hear("onChatMessage",
       R"({"path": "chats/8", "type": "text", "messageID": "c", "sendDate": "2026-01-02T00:00:00Z"})");
  // Each of these must be ignored without an error: broken text, a wrong JSON type, an unknown
  // message type, a missing date and an id that isn't text.
  for (const char* none :
       {"oops", "[]", R"({"type": "image", "messageID": "d", "sendDate": "2026-01-02T00:00:00Z"})",
        R"({"type": "text", "messageID": "d"})", R"({"type": "text", "messageID": []})"})
    Hear("onChatMessage", none);
  ASSERT_EQ(chat.ChatMsg.ChatMessage_InOrder().size(), 2u);
  // Both messages have the same date, and "a" stands first although it came second. The later date
  // below moves it behind "b".
  EXPECT_EQ(chat.ChatMsg.ChatMessage_InOrder()[0]->messageID, "a");
  Hear("onChatMessageChanged", R"({"type": "join", "messageID": "a", "sendDate": "2026-01-03T00:00:00Z"})");
  EXPECT_EQ(chat.ChatMsg.ChatMessage_InOrder()[0]->messageID, "b");
  Hear("onChatMessageRemoved", R"({"type": "text", "messageID": "b"})");
  // The listener hears of additions, changes and removals alike, which makes four calls.
  EXPECT_EQ(happened, (std::vector<std::string>{"textb", "joina", "joina", "textb"}));
}

}  // namespace
}  // namespace tansy
