/*
 * Shows the order of calls a chat needs: set the URL, add the callback, then listen, so no message
 * is missed.
 */
#include "sdk/online/social/chat/Test_ChatSystem.h"

#include "base/Log.h"

namespace tansy::Osprey::Chat::Sample {

COMPONENT(Test_ChatSystem)

void Test_ChatSystem::OnBegin() {
  chatSystem.InitSystem("https://chat.example.invalid");
  chatSystem.MessageCallBackEvent.Add([](const ChatMsgRef&) { Log::Info("[Test_ChatSystem] A message."); });
  chatSystem.StartListenChat("test");
}

}  // namespace tansy::Osprey::Chat::Sample
