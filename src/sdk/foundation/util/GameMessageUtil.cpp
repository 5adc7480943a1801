#include "sdk/foundation/util/GameMessageUtil.h"

#include "base/Utf.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"

namespace tansy::Osprey {
inline namespace GameMessage {

void GameMessageUtil::Init() {
  if (!std::exchange(*hasAddListener, true))
    KestrelSdkListener::OnGameMessage->Add(&GameMessageUtil::OnGameMessage);
}

void GameMessageUtil::OnGameMessage(const std::string& message) {
  const size_t mark = message.find('|');
  if (mark == std::string::npos) return;
  const std::string data = message.substr(mark + 1);
  // A message may only open a web page, or an app's page in the app store.
  const std::string scheme = ToLower(data.substr(0, data.find("://")));
  const bool isOpenable = scheme == "https" || scheme == "http" || scheme == "market";
  if (message.substr(0, mark) == "promote" && isOpenable) KestrelSdk::Instance().OpenUrl(data);
}

}  // namespace GameMessage
}  // namespace tansy::Osprey
